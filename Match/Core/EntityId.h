#pragma once
#include "Types/Hash.h"

namespace Gameplay {

// Identifies an entity across all contexts of a match. Components refer to other entities by this id; looking up
// a destroyed entity returns null.
struct EntityId {
    uint32_t value = 0;

    static const EntityId None;

    bool IsValid() const { return value != 0; }
    friend bool operator==(EntityId, EntityId) = default;
    uint32_t Hash() const { return HashNumber(value); }
};
inline const EntityId EntityId::None{};

// Generates the ids. The contexts of a match share one generator.
class EntityIdFactory {
public:
    EntityId Create() { return {++_last}; }

private:
    uint32_t _last = 0;
};

} // namespace Gameplay

using ::Gameplay::EntityId;
using ::Gameplay::EntityIdFactory;
