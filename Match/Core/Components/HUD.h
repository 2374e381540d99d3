#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Engine {
class Label;
}

FORWARD(Gameplay::HUD, AbilitiesIcons)
FORWARD(Gameplay::HUD, BossHUDContainers)
FORWARD(Gameplay::HUD, HUDElementsList)
FORWARD(Gameplay::HUD, BottomHitEffectContainerView)
FORWARD(Gameplay::HUD, CrosshairsView)
FORWARD(Gameplay::HUD, DamageLabelsView)
FORWARD(Gameplay::HUD, DamageTypeLabel)
FORWARD(Gameplay::HUD, TimedFade)
FORWARD(Gameplay::HUD, EnragedPlateView)
FORWARD(Gameplay::HUD, EnragedTimerView)
FORWARD(Gameplay::Tmp::HUD, IEquippedWeaponFanfareView)
FORWARD(Gameplay::Tmp::HUD, IHUDAmmoFull)
FORWARD(Gameplay::HUD, IHUDButton)
FORWARD(Gameplay::HUD, IHUDChargeInfo)
FORWARD(Gameplay::HUD, IHUDMastery)
FORWARD(Gameplay::HUD, HUDWeaponAmmoElement)
FORWARD(Gameplay::Tmp::HUD, IHUDTutorial)
FORWARD(Gameplay::HUD, HUDVFXView)
FORWARD(Gameplay::Tmp::HUD, IHUDWeaponAmmo)
FORWARD(Gameplay::HUD, HUDWeaponButtons)
FORWARD(Gameplay::HUD, HealthSlider)
FORWARD(Gameplay::HUD, HitBloodView)
FORWARD(Gameplay::HUD, HitIndicatorsView)
FORWARD(Gameplay::HUD, HUDMain)
FORWARD(Gameplay::HUD, MinimapView)
FORWARD(Gameplay, IOutOfAmmoDialogViewModel)
FORWARD(Gameplay, SelectAbilityDialogResult)
FORWARD(Gameplay::HUD, SkillButton)
FORWARD(Kvd::Qel::Gameplay, TouchJoystick)
FORWARD(Kvd::Qel::Gameplay, TouchPad)

// Components of the HUD. They cache the values shown last, so that unchanged texts are not rebuilt.

namespace Gameplay::ECS::Components {

// Marks the HUD entity, which has most of these components.
struct HUDComponent {
    static constexpr bool IsUnique = true;
};

// Marks a HUD whose widgets have been created.
struct HUDInitializedComponent {};

struct CurrentCharacterComponent {
    static constexpr bool IsUnique = true;

    EntityId entityId; // in the Game context
};

struct AbilitiesIconsComponent {
    Handle<::AbilitiesIcons> AbilitiesIcons;
    int32_t AbilitiesCount = 0; // as shown last
};

struct AllAmmoLabelsComponent {
    Handle<Label> label;
    List<int32_t> amounts;
};

struct AmmoLabelComponent {
    Handle<Label> label;
    int32_t current = 0; // as shown last, like total
    std::optional<int32_t> total;
};

struct BossHpElementsComponent {
    struct ElementData {
        EntityId bossCharacterId;
        int32_t containerIndex = 0, index = 0;
        String labelText;
        int32_t value = 0;
    };

    List<Handle<BossHUDContainers>> bossHUDContainers;
    List<ElementData> elementsData; // one for each bar in use
};

struct BottomHitEffectComponent {
    Handle<BottomHitEffectContainerView> view;
};

struct CrosshairsComponent {
    Handle<CrosshairsView> view;
};

struct DamageTypeLabelComponent {
    Handle<DamageTypeLabel> label;
    String value;
};

struct DashButtonComponent {
    Handle<IHUDButton> dashButton;
    Handle<IHUDChargeInfo> chargeInfo;
};

struct DashEffectComponent {
    Handle<TimedFade> view;
};

struct DualTouchControlsComponent {
    Handle<TouchJoystick> moveJoystick;
    Handle<TouchPad> touchPad;
};

struct ElementsToHideDuringAbilityDialogComponent {
    Handle<HUDElementsList> Elements;
};

struct EnragedPlateComponent {
    Handle<EnragedPlateView> view;
};

struct EnragedTimerComponent {
    Handle<EnragedTimerView> view;
};

struct EquippedWeaponFanfareViewComponent {
    Handle<IEquippedWeaponFanfareView> view;
};

struct FireButtonsComponent {
    List<Handle<IHUDButton>> buttons;
};

struct GameplayDamageLabelsComponent {
    Handle<DamageLabelsView> view;
};

struct GrenadeButtonComponent {
    Handle<IHUDButton> grenadeButton;
    Handle<IHUDChargeInfo> chargeInfo;
};

struct HitsIndicatorViewComponent {
    Handle<HitIndicatorsView> view;
};

struct HpElementsComponent {
    Handle<Label> label;
    Handle<HealthSlider> slider;
    Handle<HitBloodView> hitBlood;
    int32_t value = 0; // as shown last
};

struct HUDAmmoFullComponent {
    Handle<IHUDAmmoFull> ammoFull;
};

struct HudRootsComponent {
    Handle<HUDMain> hudRoots;
};

struct HUDTutorialComponent {
    Handle<IHUDTutorial> hudTutorial;
};

struct HUDVFXViewComponent {
    Handle<HUDVFXView> view;
};

struct HUDWeaponAmmoComponent {
    Handle<IHUDWeaponAmmo> weaponAmmo;
};

struct MasteryElementsComponent {
    Handle<IHUDMastery> mastery;
    int64_t value = 0; // as shown last
};

struct MasteryLabelComponent {
    Handle<Label> label;
    int32_t value = 0;
};

struct ModalDialogComponent {};

struct OutOfAmmoDialogComponent {
    std::shared_ptr<IOutOfAmmoDialogViewModel> value;
    std::shared_ptr<CancellationSource> cts;
};

// One passive effect that is shown now.
struct PassiveHUDVFXComponent {
    PassiveHUDVFXType effect{};
};

struct PauseButtonComponent {
    Handle<IHUDButton> pauseButton;
};

struct ReloadButtonComponent {
    Handle<HUDWeaponAmmoElement> button;
};

struct SelectAbilityDialogComponent {
    std::optional<Async<SelectAbilityDialogResult>> dialogTask;
};

// The ability dialog has closed, so the next one may open.
struct SelectAbilityDialogFinished {};

struct SkillButtonsComponent {
    List<Handle<SkillButton>> skillButtons;
};

struct StageIntroDialogComponent {
    std::optional<Async<>> dialogTask;
};

struct WeaponButtonsComponent {
    Handle<HUDWeaponButtons> weaponButtons;
    std::array<std::pair<int32_t, std::optional<int32_t>>, 3> slotsAmmo{}; // clip and stock, as shown last
    std::array<bool, 3> slotsTooltips{};
};

// The camera of the HUD.
struct WindowsCamera {
    Handle<::Camera> Camera;
};

} // namespace Gameplay::ECS::Components

namespace Kvd::Features::Gameplay::Minimap::Runtime::Components {

struct MinimapViewComponent {
    Handle<MinimapView> view;
};

} // namespace Kvd::Features::Gameplay::Minimap::Runtime::Components

namespace Kvd::Features::Gameplay::SubscriptionGarageSlot::Components {

struct SubscriptionGarageSlotDialogComponent {
    std::optional<Async<>> dialogTask;
    EntityId weaponDropEntityId; // none when a chest has requested it
};

} // namespace Kvd::Features::Gameplay::SubscriptionGarageSlot::Components

namespace Kvd::Features::Gameplay::WeaponDropTooltip::Runtime::Components {

struct TakeContainerRootComponent {
    Handle<SceneObject> root;
};

struct WeaponDropCenterButtonContainerRootComponent {
    Handle<SceneObject> root;
};

struct WeaponDropTooltipRootComponent {
    Handle<SceneObject> root;
};

} // namespace Kvd::Features::Gameplay::WeaponDropTooltip::Runtime::Components
