#include "Ecs/EntityIndex.h"

namespace Engine {

void EntityIndex::ThrowTaken(const String& key) {
    throw EntityException("Another entity already has the key" + (key == nullptr ? String() : " " + key) + ".",
        "Give each entity a key of its own.");
}

} // namespace Engine
