#pragma once
#include "Core/Forward.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

FORWARD(Gameplay::Tmp::HUD, AbilitiesIcons)
FORWARD(Gameplay::Tmp::HUD, BossHUDContainers)
FORWARD(Gameplay::Tmp::HUD, HUDElementsList)
FORWARD(Gameplay::Tmp::HUD, IBottomHitEffectContainerView)
FORWARD(Gameplay::Tmp::HUD, ICrosshairsView)
FORWARD(Gameplay::Tmp::HUD, IDamageLabelsView)
FORWARD(Gameplay::Tmp::HUD, IDamageTypeLabel)
FORWARD(Gameplay::Tmp::HUD, IDashEffectView)
FORWARD(Gameplay::Tmp::HUD, IEnragedPlateView)
FORWARD(Gameplay::Tmp::HUD, IEnragedTimerView)
FORWARD(Gameplay::Tmp::HUD, IEquippedWeaponFanfareView)
FORWARD(Gameplay::Tmp::HUD, IHUDAmmoFull)
FORWARD(Gameplay::HUD, IHUDButton)
FORWARD(Gameplay::HUD, IHUDChargeInfo)
FORWARD(Gameplay::HUD, IHUDLabel)
FORWARD(Gameplay::HUD, IHUDMastery)
FORWARD(Gameplay::HUD, IHUDReloadButton)
FORWARD(Gameplay::Tmp::HUD, IHUDTutorial)
FORWARD(Gameplay::HUD, IHUDVFXView)
FORWARD(Gameplay::Tmp::HUD, IHUDWeaponAmmo)
FORWARD(Gameplay::Tmp::HUD, IHUDWeaponButtons)
FORWARD(Gameplay::Tmp::HUD, IHealthSlider)
FORWARD(Gameplay::Tmp::HUD, IHitBlood)
FORWARD(Gameplay::Tmp::HUD, IHitIndicatorsView)
FORWARD(Gameplay::Tmp::HUD, IHudRoots)
FORWARD(Gameplay, IMinimapView)
FORWARD(Gameplay, IOutOfAmmoDialogViewModel)
FORWARD(Gameplay, SelectAbilityDialogResult)
FORWARD(Gameplay::HUD, SkillButton)
FORWARD(Kvd::Qel::Gameplay, TouchJoystick)
FORWARD(Kvd::Qel::Gameplay, TouchPad)

// The parts of the HUD. Values that were shown last spare its texts a change.

namespace Gameplay::ECS::Components {

// The entity that has most of these.
struct HUDComponent {
    static constexpr bool IsUnique = true;
};

// Its parts have been made.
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
    Handle<IHUDLabel> label;
    List<int32_t> amounts;
};

struct AmmoLabelComponent {
    Handle<IHUDLabel> label;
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
    Handle<IBottomHitEffectContainerView> view;
};

struct CrosshairsComponent {
    Handle<ICrosshairsView> view;
};

struct DamageTypeLabelComponent {
    Handle<IDamageTypeLabel> label;
    String value;
};

struct DashButtonComponent {
    Handle<IHUDButton> dashButton;
    Handle<IHUDChargeInfo> chargeInfo;
};

struct DashEffectComponent {
    Handle<IDashEffectView> view;
};

struct DualTouchControlsComponent {
    Handle<TouchJoystick> moveJoystick;
    Handle<TouchPad> touchPad;
};

struct ElementsToHideDuringAbilityDialogComponent {
    Handle<HUDElementsList> Elements;
};

struct EnragedPlateComponent {
    Handle<IEnragedPlateView> view;
};

struct EnragedTimerComponent {
    Handle<IEnragedTimerView> view;
};

struct EquippedWeaponFanfareViewComponent {
    Handle<IEquippedWeaponFanfareView> view;
};

struct FireButtonsComponent {
    List<Handle<IHUDButton>> buttons;
};

struct GameplayDamageLabelsComponent {
    Handle<IDamageLabelsView> view;
};

struct GrenadeButtonComponent {
    Handle<IHUDButton> grenadeButton;
    Handle<IHUDChargeInfo> chargeInfo;
};

struct HitsIndicatorViewComponent {
    Handle<IHitIndicatorsView> view;
};

struct HpElementsComponent {
    Handle<IHUDLabel> label;
    Handle<IHealthSlider> slider;
    Handle<IHitBlood> hitBlood;
    int32_t value = 0; // as shown last
};

struct HUDAmmoFullComponent {
    Handle<IHUDAmmoFull> ammoFull;
};

struct HudRootsComponent {
    Handle<IHudRoots> hudRoots;
};

struct HUDTutorialComponent {
    Handle<IHUDTutorial> hudTutorial;
};

struct HUDVFXViewComponent {
    Handle<IHUDVFXView> view;
};

struct HUDWeaponAmmoComponent {
    Handle<IHUDWeaponAmmo> weaponAmmo;
};

struct MasteryElementsComponent {
    Handle<IHUDMastery> mastery;
    int64_t value = 0; // as shown last
};

struct MasteryLabelComponent {
    Handle<IHUDLabel> label;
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
    Handle<IHUDReloadButton> button;
};

struct SelectAbilityDialogComponent {
    std::optional<Async<SelectAbilityDialogResult>> dialogTask;
};

// Somebody may open the next one.
struct SelectAbilityDialogFinished {};

struct SkillButtonsComponent {
    List<Handle<SkillButton>> skillButtons;
};

struct StageIntroDialogComponent {
    std::optional<Async<>> dialogTask;
};

struct WeaponButtonsComponent {
    Handle<IHUDWeaponButtons> weaponButtons;
    std::array<std::pair<int32_t, std::optional<int32_t>>, 3> slotsAmmo{}; // clip and stock, as shown last
    std::array<bool, 3> slotsTooltips{};
};

// Of the HUD itself.
struct WindowsCamera {
    Handle<::Camera> Camera;
};

} // namespace Gameplay::ECS::Components

namespace Kvd::Features::Gameplay::Minimap::Runtime::Components {

struct MinimapViewComponent {
    Handle<IMinimapView> view;
};

} // namespace Kvd::Features::Gameplay::Minimap::Runtime::Components

namespace Kvd::Features::Gameplay::SubscriptionGarageSlot::Components {

struct SubscriptionGarageSlotDialogComponent {
    std::optional<Async<>> dialogTask;
    EntityId weaponDropEntityId; // none when a chest asked for it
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
