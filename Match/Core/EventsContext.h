#pragma once
#include "Core/Forward.h"
#include "Ecs/EntityContext.h"

namespace Gameplay::ECS::Components {

using EventsComponents = ComponentList<struct AbilityLevelAddedEventComponent,
    struct AddMaterialReplacementEventComponent, struct AmmoDropTakeEventComponent, struct AmmoPickupEventComponent,
    struct AmmoUsedEventComponent, struct AnalyticDamageEventInfoComponent, struct AutoCollectDropEventComponent,
    struct BossDeadEventComponent, struct BotComponent, struct BotKillCounterComponent, struct BotShotEventComponent,
    struct BotSpawnedEventComponent, struct CameraShakeEventComponent, struct ChainLightingHitEventComponent,
    struct ChangeWeaponInSlotEventComponent, struct CreateGrenadeEventComponent, struct CreateMineEventComponent,
    struct DelayedInactiveComponent, struct DeltaTimeComponent, struct DropItemEventComponent,
    struct DropItemTriggerObjectComponent, struct DropTriggerComponent, struct EffectOverTimeAddEventComponent,
    struct ElementActivityChangeEventComponent, struct ElementalEffectAppliedEventComponent,
    struct EnrageDetonationStartedEventComponent, struct EnrageTimerStartedEventComponent,
    struct EnrageTimerStoppedEventComponent, struct EntityIdComponent, struct ExplodeGrenadeEventComponent,
    struct ExplodeMineEventComponent, struct ExplodeShotEventComponent, struct ExplosiveBarrelExplosionEventComponent,
    struct FixedUpdateComponent, struct GameplayTutorialElementalDropEventComponent, struct GetExtraAmmoEventComponent,
    struct GiveMasterToPlayerEventComponent, struct GlobalEventComponent, struct HardEnrageDamageEventComponent,
    struct HealEventComponent, struct HealthRegenEventComponent, struct HitPresentationEventComponent,
    struct HitTriggerEffectEventComponent, struct HitWeaponEventComponent, struct HUDVfxEventComponent,
    struct InactiveComponent, struct InstantKillComponent, struct InteractWithObjectEventComponent,
    struct InvulnerabilityComponent, struct KillEnemiesInRadiusEventComponent, struct KillEventComponent,
    struct LateUpdateComponent, struct LevelUpEventComponent, struct MatchStartedEventComponent,
    struct MedkitTakenEventComponent, struct ParentBossCharacterComponent, struct PlayBodyHitAnimationEvent,
    struct PlayerReviveCancelledEventComponent, struct ProcessReviveEventComponent, struct ProjectileHitDataComponent,
    struct ReloadEventComponent, struct RemoveMaterialReplacementEventComponent, struct RemoveModifierEventComponent,
    struct RequestMatchEndEventComponent, struct ReviveHealComponent, struct RoomDropItemComponent,
    struct SetPlayerHealthPercentageEventComponent, struct ShowDropNavigationLineComponent,
    struct ShowEquippedWeaponFanfareEventComponent, struct ShowOutOfAmmoEventComponent,
    struct ShowReviveScreenEventComponent, struct ShowSelectAbilityDialogEventComponent, struct ShowVfxEventComponent,
    struct SpawnBotEventComponent, struct SpawnMissileEventComponent, struct SphereDamageInvokeEventComponent,
    struct StageClearedEventComponent, struct StageIntroEventComponent, struct StartGrenadeThrowEventComponent,
    struct StunInvokeEventComponent, struct SwitchWeaponSlotEventComponent, struct ToDeleteComponent,
    struct ToDeleteInFixedUpdateComponent, struct ToDeleteInUpdateComponent, struct UpdateComponent,
    struct UpdateReloadButtonAmmoEventComponent, struct UpdateWeaponAmmoSelectionComponent,
    struct UpdateWeaponButtonsEventComponent, struct UpdateWeaponButtonsSelectionEventComponent,
    struct UpdateWeaponRecoilEventComponent, struct WeaponChangedEventComponent, struct WeaponCreatedEventComponent,
    struct WeaponDropItemEventComponent, struct WeaponDropTakeEventComponent, struct WeaponHitEventComponent,
    struct WeaponHitResultComponent, struct WeaponPenetrationBuffDataComponent, struct WeaponPrepareShotEventComponent,
    struct WeaponRicochetBuffDataComponent, struct WeaponShotDataComponent, struct WeaponShotEventComponent,
    struct WeaponShotsCountComponent>;

} // namespace Gameplay::ECS::Components

namespace Kvd::Features::Gameplay::Cutscenes::Components {

using EventsComponents = ComponentList<struct EnableBotMindEventComponent>;

} // namespace Kvd::Features::Gameplay::Cutscenes::Components

namespace Kvd::Features::Gameplay::Director::Components {

using EventsComponents = ComponentList<struct ScenarioCompletedEventComponent>;

} // namespace Kvd::Features::Gameplay::Director::Components

namespace Kvd::Features::Gameplay::InteractiveObjects::Components {

using EventsComponents = ComponentList<struct ShowVIPChestSubscriptionDialogEventComponent>;

} // namespace Kvd::Features::Gameplay::InteractiveObjects::Components

namespace Kvd::Features::Gameplay::Skills::Components {

using EventsComponents = ComponentList<struct EndSkillEventComponent, struct KatanaSkillStrikeEventComponent,
    struct StartDashEventComponent, struct StartEndDashEventComponent, struct StartSkillEventComponent>;

} // namespace Kvd::Features::Gameplay::Skills::Components

namespace Kvd::Features::Gameplay::SubscriptionGarageSlot::Components {

using EventsComponents = ComponentList<struct ShowSubscriptionGarageSlotDialogEventComponent,
    struct UpdateSubscriptionObjectsViewsEventComponent>;

} // namespace Kvd::Features::Gameplay::SubscriptionGarageSlot::Components

namespace Kvd::Features::Gameplay::Telegraphing::Components {

using EventsComponents =
    ComponentList<struct CreateTelegraphZoneCircleEventComponent, struct CreateTelegraphZoneSectorEventComponent>;

} // namespace Kvd::Features::Gameplay::Telegraphing::Components

namespace Kvd::Features::Gameplay::Voiceover::Components {

using EventsComponents = ComponentList<struct VoiceoverEventComponent>;

} // namespace Kvd::Features::Gameplay::Voiceover::Components

namespace Kvd::Gameplay::Damage::Components {

using EventsComponents = ComponentList<struct AppliedDamageComponent, struct CheatDamageComponent,
    struct DamageEventComponent, struct DamageZoneDamageDataComponent, struct HitDescriptorComponent,
    struct InvokePlayBodyHitAnimationEventComponent, struct KatanaDamageDataComponent,
    struct ModifyDamageEventComponent, struct ModifyElementalDamageEventComponent, struct ProjectileDamageDataComponent,
    struct WeaponShotDamageDataComponent>;

} // namespace Kvd::Gameplay::Damage::Components

namespace Kvd::Gameplay::Elemental::Runtime::Components {

using EventsComponents =
    ComponentList<struct ElementalDamageEventComponent, struct ElementalShieldChangedEventComponent,
        struct ElementalShieldPassThroughEventComponent, struct ElementalShieldRestoredEventComponent>;

} // namespace Kvd::Gameplay::Elemental::Runtime::Components

// The context of events: requests and facts that live for this pass, for the next one, or until they are handled.
struct EventsContext : EntityContext<EventsContext> {
    static constexpr std::string_view Name = "Events";
    using Components = JoinedList<Gameplay::ECS::Components::EventsComponents,
        Kvd::Features::Gameplay::Cutscenes::Components::EventsComponents,
        Kvd::Features::Gameplay::Director::Components::EventsComponents,
        Kvd::Features::Gameplay::InteractiveObjects::Components::EventsComponents,
        Kvd::Features::Gameplay::Skills::Components::EventsComponents,
        Kvd::Features::Gameplay::SubscriptionGarageSlot::Components::EventsComponents,
        Kvd::Features::Gameplay::Telegraphing::Components::EventsComponents,
        Kvd::Features::Gameplay::Voiceover::Components::EventsComponents,
        Kvd::Gameplay::Damage::Components::EventsComponents,
        Kvd::Gameplay::Elemental::Runtime::Components::EventsComponents>;

    std::shared_ptr<EntityIdFactory> entityIdFactory;
};
using EventsEntity = EntityOf<EventsContext>;
using EventsGroup = EntityGroup<EventsContext>;
