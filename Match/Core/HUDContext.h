#pragma once
#include "Core/Forward.h"
#include "Ecs/EntityContext.h"

namespace Gameplay::ECS::Components {

using HUDComponents = ComponentList<struct AbilitiesIconsComponent, struct AllAmmoLabelsComponent,
    struct AmmoLabelComponent, struct BossHpElementsComponent, struct BottomHitEffectComponent,
    struct CrosshairsComponent, struct CurrentCharacterComponent, struct DamageTypeLabelComponent,
    struct DashButtonComponent, struct DashEffectComponent, struct DualTouchControlsComponent,
    struct ElementsToHideDuringAbilityDialogComponent, struct EnragedPlateComponent, struct EnragedTimerComponent,
    struct EntityIdComponent, struct EquippedWeaponFanfareViewComponent, struct FireButtonsComponent,
    struct GameObjectComponent, struct GameplayDamageLabelsComponent, struct GrenadeButtonComponent,
    struct HitsIndicatorViewComponent, struct HpElementsComponent, struct HUDAmmoFullComponent, struct HUDComponent,
    struct HUDInitializedComponent, struct HudRootsComponent, struct HUDTutorialComponent, struct HUDVFXViewComponent,
    struct HUDWeaponAmmoComponent, struct MasteryElementsComponent, struct MasteryLabelComponent,
    struct ModalDialogComponent, struct OutOfAmmoDialogComponent, struct PassiveHUDVFXComponent,
    struct PassiveHUDVFXIdComponent, struct PauseButtonComponent, struct PositionComponent,
    struct ReloadButtonComponent, struct SelectAbilityDialogComponent, struct SelectAbilityDialogFinished,
    struct SkillButtonsComponent, struct StageIntroDialogComponent, struct ToDeleteComponent, struct TransformComponent,
    struct WeaponButtonsComponent, struct WindowsCamera>;

} // namespace Gameplay::ECS::Components

namespace Kvd::Features::Gameplay::Minimap::Runtime::Components {

using HUDComponents = ComponentList<struct MinimapViewComponent>;

} // namespace Kvd::Features::Gameplay::Minimap::Runtime::Components

namespace Kvd::Features::Gameplay::SubscriptionGarageSlot::Components {

using HUDComponents = ComponentList<struct SubscriptionGarageSlotDialogComponent>;

} // namespace Kvd::Features::Gameplay::SubscriptionGarageSlot::Components

namespace Kvd::Features::Gameplay::WeaponDropTooltip::Runtime::Components {

using HUDComponents = ComponentList<struct TakeContainerRootComponent,
    struct WeaponDropCenterButtonContainerRootComponent, struct WeaponDropTooltipRootComponent>;

} // namespace Kvd::Features::Gameplay::WeaponDropTooltip::Runtime::Components

// The context of the HUD's widgets.
struct HUDContext : EntityContext<HUDContext> {
    static constexpr std::string_view Name = "HUD";
    using Components = JoinedList<Gameplay::ECS::Components::HUDComponents,
        Kvd::Features::Gameplay::Minimap::Runtime::Components::HUDComponents,
        Kvd::Features::Gameplay::SubscriptionGarageSlot::Components::HUDComponents,
        Kvd::Features::Gameplay::WeaponDropTooltip::Runtime::Components::HUDComponents>;

    std::shared_ptr<EntityIdFactory> entityIdFactory;
};
using HUDEntity = EntityOf<HUDContext>;
using HUDGroup = EntityGroup<HUDContext>;
