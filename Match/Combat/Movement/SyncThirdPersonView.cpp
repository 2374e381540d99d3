#include "Core/Components/CharacterViews.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/MatchSystem.h"
#include "Core/Views/IThirdPersonView.h"
#include "Scene/SceneObject.h"

namespace Gameplay::ECS::Systems {

namespace {

// Moves the view of each living bot to its character.
class SyncThirdPersonView final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity character : _characters) {
            const SceneObject* body = character.Get<TransformComponent>().transform.Get();
            const IThirdPersonView* view = character.Get<ThirdPersonViewComponent>().view.Get();
            if (!body || !view) continue;
            view->rootGameObject().transform.position(body->transform.position());
            view->rootGameObject().transform.rotation(body->transform.rotation());
        }
    }

private:
    const GameGroup _characters =
        _contexts.game
            .GetGroup<AllOf<CharacterComponent, TransformComponent, ThirdPersonViewComponent>, NoneOf<DeadComponent>>();
};
const MatchSystem<SyncThirdPersonView> syncThirdPersonView;

} // namespace

} // namespace Gameplay::ECS::Systems
