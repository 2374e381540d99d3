#include "Core/Components/Entities.h"
#include "Core/MatchSystem.h"
#include "Scene/SceneObject.h"

namespace Gameplay::ECS::Systems {

namespace {

// Destroys the objects of the HUD's entities that go.
struct DeleteHUDGameObjectSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const HUDEntity entity : _deleted)
            if (const auto& object = entity.Get<GameObjectComponent>().go) object->Destroy();
    }

private:
    const HUDGroup _deleted = _contexts.hUD.GetGroup<AllOf<GameObjectComponent, ToDeleteComponent>>();
};
const MatchSystem<DeleteHUDGameObjectSystem> deleteHUDGameObjectSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
