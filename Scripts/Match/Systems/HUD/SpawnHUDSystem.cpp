/*
 * Instantiates the HUD template when the match is initialized and ties the new object and its
 * camera to the unique HUD entity. The template's path comes from the common gameplay record.
 */
#include "Match/Components/Entities.h"
#include "Match/Components/HUD.h"
#include "Match/Components/Player.h"
#include "Match/MatchSystem.h"
#include "Match/ServiceLocator.h"
#include "Render/Camera.h"
#include "Scene/Instantiate.h"

namespace Gameplay::ECS::Systems {

namespace {

// Makes the HUD of the room from its template.
struct SpawnHUDSystem final : System {
    explicit SpawnHUDSystem(Contexts& contexts) : _contexts(contexts) {}

    void Initialize() override {
        const HUDEntity hud = _contexts.hUD.GetUniqueEntity<HUDComponent>();
        // The flag makes this a one-time step: a second call finds it set and creates no second
        // object.
        if (!hud || hud.Has<HUDInitializedComponent>()) return;
        hud.Set<HUDInitializedComponent>(true);
        SceneObject& object = Instantiate(Application::Get().GetTemplates().Get(
            _contexts.singleton.services().gameplayCommonRef->gameplayHUDPrefabPath));
        hud.Add<GameObjectComponent>(&object);
        const auto cameras = object.GetComponentsInChildren<Camera>();
        // Needed before front(), which is undefined for an empty vector. If there are several
        // cameras, the first one found is used.
        if (cameras.empty()) throw InvalidDataException("The HUD has no camera.");
        hud.Add<WindowsCamera>(cameras.front());
        // Set on the game context itself, not on the HUD entity.
        _contexts.game.Set<DeathHudInvisibilityComponent>(true);
    }

private:
    Contexts& _contexts;
};
const MatchSystem<SpawnHUDSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
