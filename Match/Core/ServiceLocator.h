#pragma once
#include "Core/RunData/GameConfig.h"
#include "Core/RunData/ICalculatedData.h"
#include "Mathematics/RandomHelper.h"
#include "Records/GameplayConfig.h"
#include "Reference/Reference.h"

namespace Engine {
class NavMesh;
}

namespace Gameplay::ECS::Components {

// What the systems of a match need of the world around it.
struct ServiceLocatorComponent {
    Ref<GameplayCommonRef> gameplayCommonRef;
    std::shared_ptr<IReference> reference;
    std::shared_ptr<IRandomHelper> random;
    std::shared_ptr<ICalculatedData> calculatedData;
    GameConfig config;
    std::shared_ptr<const NavMesh> navMesh; // the ground of the level; none where nobody walks
};

} // namespace Gameplay::ECS::Components
