#include "Core/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/HUD.h"
#include "Core/Components/Player.h"
#include "Core/Components/Singleton.h"
#include "Core/IGameplayWindowProvider.h"
#include "Core/Lifetime/EntityObjects.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Hero/Controls/DeskControls.h"
#include "Scene/SceneObject.h"
#include "Settings/PersistentSettings.h"

namespace Gameplay::ECS::Systems {

namespace {

// Creates the HUD of the room from its template.
struct SpawnHUDSystem final : System {
    explicit SpawnHUDSystem(Contexts& contexts) : _contexts(contexts) {}

    void Initialize() override {
        const HUDEntity hud = _contexts.hUD.GetUniqueEntity<HUDComponent>();
        if (!hud || hud.Has<HUDInitializedComponent>()) return;
        hud.Set<HUDInitializedComponent>(true);
        SceneObject& object =
            InstantiatePrefab(_contexts.singleton.services().gameplayCommonRef->gameplayHUDPrefabPath);
        hud.Add<GameObjectComponent>(&object);
        // Canvases are drawn in pixels of the screen, so the HUD needs no camera but the player's.
        hud.Add<WindowsCamera>(GetActiveCharacter(_contexts.game).Get<CameraComponent>().camera);
        InitControls(hud, object);
        _contexts.game.Set<DeathHudInvisibilityComponent>(true);
    }

private:
    void InitControls(HUDEntity hud, SceneObject& object) const {
        const auto& services = _contexts.singleton.services();
        const auto found = object.GetComponentsInChildren<DeskControls>();
        if (found.empty())
            throw InvalidDataException(
                "The template " + services.gameplayCommonRef->gameplayHUDPrefabPath + " has no DeskControls");
        DeskControls& controls = *found.front();
        const auto settings = services.Resolve<Kvd::Ibo::UI::Root::IPersistentSettings>();
        controls.joystick->Init(services.gameplayCommonRef, settings->sensitivity());
        controls.pad->Init(services.gameplayCommonRef, settings->sensitivity());
        controls.isPlaying = [match = _contexts.singleton.uniqueEntity(), &services] {
            return match.Has<MatchStarted>() && !match.Has<GameplayFinishedComponent>() &&
                   !match.Has<PausedComponent>() && services.windowProvider->GetDialogsCount() == 0;
        };
        hud.Add<DualTouchControlsComponent>(controls.joystick, controls.pad);
    }

    Contexts& _contexts;
};
const MatchSystem<SpawnHUDSystem> spawnHUDSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
