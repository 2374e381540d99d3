#pragma once
#include "Records/GameplayConfig.h"

namespace Gameplay::ECS::Components {

// What the systems of a match need of the world around it.
struct ServiceLocatorComponent {
    Ref<GameplayCommonRef> gameplayCommonRef;
};

} // namespace Gameplay::ECS::Components
