#include "Core/Components/Entities.h"
#include "Core/Components/HUD.h"
#include "Core/Components/Player.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Render/Camera.h"
#include "Scene/Instantiate.h"

namespace Gameplay::ECS::Systems {

namespace {

// Makes the HUD of the room from its template.
struct SpawnHUDSystem final : System {
    explicit SpawnHUDSystem(Contexts& contexts) : _contexts(contexts) {}

    void Initialize() override {
        const HUDEntity hud = _contexts.hUD.GetUniqueEntity<HUDComponent>();
        if (!hud || hud.Has<HUDInitializedComponent>()) return;
        hud.Set<HUDInitializedComponent>(true);
        SceneObject& object = Instantiate(Application::Get().GetTemplates().Get(
            _contexts.singleton.services().gameplayCommonRef->gameplayHUDPrefabPath));
        hud.Add<GameObjectComponent>(&object);
        const auto cameras = object.GetComponentsInChildren<Camera>();
        if (cameras.empty()) throw InvalidDataException("The HUD has no camera.");
        hud.Add<WindowsCamera>(cameras.front());
        _contexts.game.Set<DeathHudInvisibilityComponent>(true);
    }

private:
    Contexts& _contexts;
};
const MatchSystem<SpawnHUDSystem> spawnHUDSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
