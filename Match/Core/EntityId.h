#pragma once
#include "Types/Hash.h"

namespace Gameplay {

// Names an entity in the whole match, whatever its context. Components refer to other entities by it: whoever looks one
// up finds none when it is gone.
struct EntityId {
    uint32_t value = 0;

    static const EntityId None;

    bool IsValid() const { return value != 0; }
    friend bool operator==(EntityId, EntityId) = default;
    uint32_t Hash() const { return HashNumber(value); }
};
inline const EntityId EntityId::None{};

// One for each match; its contexts share it.
class EntityIdFactory {
public:
    EntityId Create() { return {++_last}; }

private:
    uint32_t _last = 0;
};

} // namespace Gameplay

using ::Gameplay::EntityId;
using ::Gameplay::EntityIdFactory;
