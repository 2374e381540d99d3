#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/HUD.h"
#include "Core/Components/Player.h"
#include "Core/Components/Singleton.h"
#include "Core/IGameplayWindowProvider.h"
#include "Core/Lifetime/EntityObjects.h"
#include "Core/MatchState.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/ServiceLocator.h"
#include "Hero/Controls/DeskControls.h"
#include "Hud/Elements/HUDMain.h"
#include "Hud/Feedback/BossHUD.h"
#include "Hud/Feedback/DamageLabelsView.h"
#include "Hud/Feedback/HitEffects.h"
#include "Hud/Map/MinimapView.h"
#include "Hud/Tutorial/HUDTutorial.h"
#include "Hud/Weapons/CrosshairsView.h"
#include "Hud/Weapons/HUDWeaponButtons.h"
#include "Quality/QelQualitySettings.h"
#include "Records/Maps.h"
#include "Settings/PersistentSettings.h"

namespace Gameplay::ECS::Systems {

namespace {

// Creates the HUD of the room from its template.
struct SpawnHUDSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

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
        AddPlayerDisplays(hud, object);
        AddFightDisplays(hud, object);
        if (GetCurrentMapRef(_contexts.singleton)->mapOptions == MapOptions::Tutorial) AddTutorialHints(object);
        _contexts.game.Set<DeathHudInvisibilityComponent>(true);
    }

private:
    // Returns the first such component; throws when the template has none.
    template<class T> T* Find(const SceneObject& object) const {
        const auto found = object.GetComponentsInChildren<T>(true);
        if (found.empty())
            throw InvalidDataException("The template " +
                                       _contexts.singleton.services().gameplayCommonRef->gameplayHUDPrefabPath +
                                       " has no " + String(FullName<T>()));
        return found.front();
    }

    void AddPlayerDisplays(HUDEntity hud, SceneObject& object) const {
        const auto& services = _contexts.singleton.services();
        const auto localization = services.Resolve<ILocalization>();
        const HUDMain& main = *Find<HUDMain>(object);
        const auto& health = GetActiveCharacter(_contexts.game).Get<HealthComponent>();
        main.hpSlider->Reset(health.health / health.maxHealth);
        hud.Add<HpElementsComponent>(main.hpLabel, main.hpSlider, Find<HitBloodView>(object), -1);
        const auto& skills = _contexts.singleton.options().skills;
        List<Handle<SkillButton>> buttons;
        for (SkillButton* button : object.GetComponentsInChildren<SkillButton>(true)) {
            button->Init(buttons.Count() < skills.Count() ? skills[buttons.Count()] : Ref<SkillRef>());
            buttons.Add(button);
        }
        hud.Add<SkillButtonsComponent>(std::move(buttons));
        hud.Add<ReloadButtonComponent>(Find<HUDWeaponAmmoElement>(*main.reloadButton));
        hud.Add<WeaponButtonsComponent>(Find<HUDWeaponButtons>(object));
        const auto ammoFull = Find<HUD::HUDAmmoFull>(object);
        ammoFull->label->text(
            localization->GetStringSafe(LocalizedStringId(services.gameplayCommonRef->ammoFullString)));
        hud.Add<HUDAmmoFullComponent>(ammoFull);
        const auto mastery = Find<HUD::HUDMastery>(object);
        mastery->Init(localization, _contexts.singleton.runData());
        hud.Add<MasteryElementsComponent>(mastery, -1);
        hud.Add<AbilitiesIconsComponent>(Find<AbilitiesIcons>(object));
        hud.Add<ElementsToHideDuringAbilityDialogComponent>(Find<HUDElementsList>(object));
    }

    void AddFightDisplays(HUDEntity hud, SceneObject& object) const {
        const auto& services = _contexts.singleton.services();
        const GameplayCommonRef& common = *services.gameplayCommonRef;
        HUDMain* main = Find<HUDMain>(object);
        const auto spawn = [&](const String& path) -> SceneObject& {
            return InstantiatePrefab(path, main->worldRoot.Get());
        };
        hud.Add<HudRootsComponent>(main);
        hud.Add<TakeContainerRootComponent>(main->offersRoot);
        hud.Add<WeaponDropTooltipRootComponent>(main->offersRoot);
        hud.Add<WeaponDropCenterButtonContainerRootComponent>(main->offersRoot);
        hud.Add<DashEffectComponent>(main->dashEffect);
        hud.Add<HUDVFXViewComponent>(Find<HUDVFXView>(object));
        hud.Add<BottomHitEffectComponent>(Find<BottomHitEffectContainerView>(object));
        hud.Add<DamageTypeLabelComponent>(Find<DamageTypeLabel>(object));
        hud.Add<EnragedPlateComponent>(Find<EnragedPlateView>(object));
        hud.Add<EnragedTimerComponent>(Find<EnragedTimerView>(object));
        List<Handle<BossHUDContainers>> bossGroups;
        for (BossHUDContainers* group : object.GetComponentsInChildren<BossHUDContainers>(true)) bossGroups.Add(group);
        hud.Add<BossHpElementsComponent>(std::move(bossGroups));

        const auto labels = Find<DamageLabelsView>(spawn(common.damageLabelsPath));
        labels->Init(hud.Get<WindowsCamera>().Camera,
            services.Resolve<::Common::QualitySettings::QelQualitySettings>()->currentPreset()->damageLabelsCount);
        hud.Add<GameplayDamageLabelsComponent>(labels);
        const auto arcs = Find<HitIndicatorsView>(spawn(common.hitIndicatorPath));
        arcs->Init(common.nonPlayerCharactersCountLimit);
        hud.Add<HitsIndicatorViewComponent>(arcs);
        hud.Add<CrosshairsComponent>(Find<CrosshairsView>(spawn(common.crosshairsPath)));
        hud.Add<MinimapViewComponent>(Find<MinimapView>(InstantiatePrefab(common.minimapPath, main->extrasRoot.Get())));
    }

    void AddTutorialHints(SceneObject& object) const {
        const auto& services = _contexts.singleton.services();
        auto* hints =
            Find<Tmp::HUD::HUDTutorial>(InstantiatePrefab(services.gameplayCommonRef->hudTutorialPath, &object));
        _contexts.hUD.CreateEntity().Add<HUDTutorialComponent>(hints);
        hints->Init(*services.Resolve<ILocalization>());
        hints->UpdateTutorialStep(GameplayTutorialCommonStep::TUTORIAL_START);
    }

    void InitControls(HUDEntity hud, SceneObject& object) const {
        const auto& services = _contexts.singleton.services();
        DeskControls& controls = *Find<DeskControls>(object);
        const auto settings = services.Resolve<Kvd::Ibo::UI::Root::IPersistentSettings>();
        controls.joystick->Init(services.gameplayCommonRef, settings->sensitivity());
        controls.pad->Init(services.gameplayCommonRef, settings->sensitivity());
        controls.isPlaying = [match = _contexts.singleton.uniqueEntity(), &services] {
            return match.Has<MatchStarted>() && !match.Has<GameplayFinishedComponent>() &&
                   !match.Has<PausedComponent>() && services.windowProvider->GetDialogsCount() == 0;
        };
        hud.Add<DualTouchControlsComponent>(controls.joystick, controls.pad);
    }
};
const MatchSystem<SpawnHUDSystem> spawnHUDSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
