#include "Core/Components/Entities.h"
#include "Core/MatchSystem.h"
#include "Scene/SceneObject.h"

namespace Gameplay::ECS::Systems {

namespace {

// Destroys the objects of the HUD's entities that go.
struct DeleteHUDGameObjectSystem final : System {
    explicit DeleteHUDGameObjectSystem(Contexts& contexts)
        : _deleted(contexts.hUD.GetGroup<AllOf<GameObjectComponent, ToDeleteComponent>>()) {}

    void Execute() override {
        for (const HUDEntity entity : _deleted)
            if (const auto& object = entity.Get<GameObjectComponent>().go) object->Destroy();
    }

private:
    const HUDGroup _deleted;
};
const MatchSystem<DeleteHUDGameObjectSystem> deleteHUDGameObjectSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
