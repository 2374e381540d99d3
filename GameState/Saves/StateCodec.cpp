#include "Saves/StateCodec.h"

#include "Current/GameState.h"
#include "Json/Converters.h"
#include "Reference/EntityRefConverter.h"
#include "Saves/StateMender.h"
#include "Versions/FormerVersions.h"

namespace Kvd::Meta::Rules {

using namespace GameStateConversionSystem;
using namespace JSON;

namespace {

JSONOptions Options(const std::shared_ptr<const IReference>& reference) {
    return {.converters = {std::make_shared<DateTimeUtcAsUnixTimeMillisecondsConverter>(),
                std::make_shared<DecimalConverter>(), std::make_shared<EntityRefConverter>(reference)},
        .ignoreUnknownIVars = true};
}

} // namespace

StateCodec::StateCodec(std::shared_ptr<const IReference> reference)
    : _reference(std::move(reference)), _codec(Options(_reference)) {}

std::string StateCodec::Encode(const GameState& state) {
    std::string json = _codec.Encode(state);
    if (state.setAside.IsEmpty()) return json;
    Node root = Node::Parse(json); // which puts fractions in quotes; they are read with and without
    for (const auto& [table, rows] : state.setAside)
        for (const auto& [id, row] : rows.Members()) root[table]["items"].Members().Add(id, row.Clone());
    return root.ToJson();
}

std::shared_ptr<GameState> StateCodec::Decode(std::string_view json) {
    Node root = Node::Parse(json);
    const Node* version = root.Members().Find("version");
    const bool isFormer = version && version->Is<String>() && Conversion::FormerVersions().Contains(version->Text());
    if (isFormer) root = Conversion::Convert(std::move(root));
    const auto state = std::make_shared<GameState>();
    state->setAside = StateMender(*_reference, isFormer).Mend(root);
    _codec.Decode(root.ToJson(), TypeOf<GameState>(), state.get());
    state->version = GameState::Version;
    return state;
}

} // namespace Kvd::Meta::Rules
