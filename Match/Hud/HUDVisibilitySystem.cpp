#include "Core/Components/Entities.h"
#include "Core/Components/HUD.h"
#include "Core/Components/Player.h"
#include "Core/MatchSystem.h"
#include "Scene/SceneObject.h"

namespace Gameplay::ECS::Systems {

namespace {

// Hides the HUD, and with it the controls, while any entity asks for that.
class HUDVisibilitySystem final : public ReactiveSystem<GameContext> {
public:
    explicit HUDVisibilitySystem(Contexts& contexts)
        : ReactiveSystem({contexts.game.GetGroup<AllOf<HudInvisibilityRequestedComponent>>().AddedOrRemoved()}),
          _contexts(contexts) {}

private:
    bool Filter(GameEntity) override { return true; }

    void React(const std::vector<GameEntity>&) override {
        const HUDEntity hud = _contexts.hUD.GetUniqueEntity<HUDComponent>();
        if (!hud.Has<GameObjectComponent>()) return;
        hud.Get<GameObjectComponent>().go->activeSelf(
            _contexts.game.GetGroup<AllOf<HudInvisibilityRequestedComponent>>().IsEmpty());
    }

    Contexts& _contexts;
};
const MatchSystem<HUDVisibilitySystem> hudVisibilitySystem;

} // namespace

} // namespace Gameplay::ECS::Systems
