#pragma once
#include "Current/Forward.h"
#include "Json/JSONCodec.h"
#include "Reference/Reference.h"

namespace Kvd::Meta::Rules {

// The saved state as a JSON text, and back from the text of any version, without the members that are gone. What the
// player has of records that are gone from the static data is not lost: its rows stay in the text, and are there again
// when the records are.
class StateCodec {
public:
    explicit StateCodec(std::shared_ptr<const IReference> reference);

    std::string Encode(const GameState& state);
    std::shared_ptr<GameState> Decode(std::string_view json);

private:
    std::shared_ptr<const IReference> _reference;
    JSON::JSONCodec _codec;
};

} // namespace Kvd::Meta::Rules

using Kvd::Meta::Rules::StateCodec;
