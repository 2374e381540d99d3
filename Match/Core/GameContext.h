#pragma once
#include "Core/Forward.h"
#include "Ecs/EntityContext.h"

namespace Gameplay::ECS::Components {

using GameComponents = ComponentList<struct AbilitiesDropComponent, struct ActiveCharacterComponent,
    struct ActiveWeaponModifiersComponent, struct AimingComponent, struct AimingDisabledComponent,
    struct AimPointComponent, struct AmmoDropComponent, struct AmmoStatesComponent, struct AnimationLookViewComponent,
    struct AnimationMoveCacheDataComponent, struct AnimationMoveParametersComponent,
    struct AnimationStatesManagerComponent, struct ApproximatedCharacterVelocityComponent, struct ArmorComponent,
    struct AutoAimComponent, struct AutoAimingDisabledComponent, struct AutoExplodeOnDeathComponent,
    struct BaseBotAnimationComponent, struct BoidsAgentComponent, struct BossCharacterComponent, struct BotAttackTimer,
    struct BotCachedMoveLookParametersComponent, struct BotCachedMoveParametersComponent,
    struct BotCachedSetPositionParametersComponent, struct BotCharacterSFXComponent, struct BotComponent,
    struct BotCooldownTimer, struct BotCurrentLookComponent, struct BotEnrangedTimer, struct BotFiringControlComponent,
    struct BotHidingComponent, struct BotImmortalComponent, struct BotInvulnerabilityTimer, struct BotJumpCooldownTimer,
    struct BotMindAgentComponent, struct BotMindComponent, struct BotMindDisabledComponent,
    struct BotReplaceTimeComponent, struct BotShootDelayTimer, struct BotShootingProhibited,
    struct BotSpawnDataComponent, struct BotSpecialActionComponent, struct BotTargetComponent,
    struct BruteSniperAnimationComponent, struct BuffedBotComponent, struct BufferAnimationComponent,
    struct BufferBotTargetingComponent, struct CameraComponent, struct CameraShakeComponent,
    struct CharacterAimingComponent, struct CharacterAimingWithMuzzleComponent,
    struct CharacterBodyHitAnimationComponent, struct CharacterComponent, struct CharacterConfigComponent,
    struct CharacterControllerComponent, struct CharacterInputComponent, struct CharacterMoveSpeedComponent,
    struct CharacterMoveSpeedSkillMultiplierComponent, struct CharacterMoveSpeedWeaponMultiplierComponent,
    struct CharacterSlideOffComponent, struct CharacterVelocityComponent, struct CharacterViewComponent,
    struct CharacterWithAttackIndicatorComponent, struct CharacterWithShieldRootComponent,
    struct ChargeProgressComponent, struct ChargerComponent, struct ColliderComponent, struct CommandInputComponent,
    struct CurrentInteractiveObjectComponent, struct CurrentMarkerComponent, struct DamageZoneComponent,
    struct DamageZoneFollowCharacterComponent, struct DeadComponent, struct DeathAnimationComponent,
    struct DeathDissolveEffectComponent, struct DeathExplodingComponent, struct DeathFXComponent,
    struct DeathHudInvisibilityComponent, struct DeathInfoComponent, struct DecapitationEffectComponent,
    struct DelayedDeleteComponent, struct DesiredBotRotationComponent, struct DetachablePartsViewComponent,
    struct DodgeAnimationComponent, struct DodgingComponent, struct DropItemInfoComponent, struct DropItemViewComponent,
    struct DropMoveToPlayerComponent, struct DropTimerComponent, struct EffectOverTimeComponent,
    struct EffectOverTimeVFXComponent, struct ElementActivitiesComponent, struct EmergingComponent,
    struct EnemyComponent, struct EnemyStatsComponent, struct EnergyComponent, struct EnragedAnimationComponent,
    struct EnragedComponent, struct EntityIdComponent, struct ExplodeAnimationComponent, struct FireDisabledComponent,
    struct FireSpitterAnimationComponent, struct FirstPersonViewComponent, struct FlyingCharacterComponent,
    struct FlyingMenaceAnimationComponent, struct FlyToComponent, struct GameObjectComponent,
    struct GameplayTutorialElementalDropComponent, struct GrenadeBehaviourComponent, struct GrenadeTargetComponent,
    struct HealthComponent, struct HordePointsComponent, struct HudInvisibilityRequestedComponent,
    struct IgnoreDamageZoneComponent, struct IgnoringTargetComponent, struct InteractiveObjectComponent,
    struct InvokeReloadCancelComponent, struct LadyAnimationComponent, struct LastBurstShotTimeComponent,
    struct LastCharacterMovementComponent, struct LastDodgeTimeComponent, struct LastHitFrameComponent,
    struct LastShotTimeComponent, struct ListReturnToPoolComponent, struct MandatoryInteractiveObjectComponent,
    struct MapMarkersComponent, struct MasteryDropComponent, struct MaterialReplacementsComponent,
    struct MedKitComponent, struct MeleeAnimationComponent, struct MeleeExtendedAnimationComponent,
    struct MineComponent, struct MissionTimerComponent, struct MortarComponent, struct MoveAnimationComponent,
    struct NavigationLineViewComponent, struct NodesPathfinderComponent, struct OutOfAmmoComponent,
    struct OverriddenCrosshairComponent, struct OverrideGroundForceComponent, struct ParentBossCharacterComponent,
    struct PassiveHUDVFXIdComponent, struct PathAgentComponent, struct PauseProcessingComponent,
    struct PlayDeathProgressComponent, struct PlayerCameraRaycastHitComponent, struct PlayerDeathReviveProcessComponent,
    struct PlayerDeathReviveViewStateComponent, struct PositionComponent, struct PouncerAnimationComponent,
    struct ProjectileClient1PThrowingComponent, struct ProjectileComponent, struct ProjectileConfigComponent,
    struct PukerAnimationComponent, struct PveBotCharacterComponent, struct RageControlComponent,
    struct RegenHealthComponent, struct RespawnBotComponent, struct ResurrectedBotComponent,
    struct ReviveProhibitedComponent, struct RigidbodyComponent, struct RotateAnimationComponent,
    struct RotationComponent, struct RotationProhibitedComponent, struct ScorpViewComponent, struct ScorpyViewComponent,
    struct ShootDelayProgressComponent, struct ShooterAnimationComponent, struct ShotDelayDataComponent,
    struct ShotDelayOverrideComponent, struct SingularityPointComponent, struct SingularityPointDependenceComponent,
    struct SlowdownComponent, struct SlowdownDelayComponent, struct SpawnedBotIdsComponent,
    struct SpawnedByDataComponent, struct SpawnerComponent, struct SpawnPointComponent, struct SpawnSequenceComponent,
    struct SpitAttackAnimationComponent, struct SpitAttackExtendedAnimationComponent, struct StaticBotComponent,
    struct StunDelayComponent, struct StunnedComponent, struct StunOrSlowdownDelayRequiredComponent,
    struct StunResistantComponent, struct SummonerAnimationComponent, struct SuperZyborgAnimationComponent,
    struct TakingDropDisabledComponent, struct TheThingAnimationComponent, struct ThirdPersonViewComponent,
    struct TimeComponent, struct TimerComponent, struct ToBeBuffedBotComponent, struct ToDeleteComponent,
    struct ToDeleteInFixedUpdateComponent, struct ToDeleteInUpdateComponent, struct TransformComponent,
    struct TutorialCacheComponent, struct TutorialComponent, struct TutorialTimerComponent, struct VfxScaleComponent,
    struct WanderAnimationComponent, struct WanderingStateComponent, struct WeaponAmmoComponent, struct WeaponComponent,
    struct WeaponConfigComponent, struct WeaponDropComponent, struct WeaponDropTimerComponent,
    struct WeaponInstantReloadComponent, struct WeaponJustReceivedComponent, struct WeaponOwnerComponent,
    struct WeaponPenetrationBuffDataComponent, struct WeaponPostReloadTimerComponent, struct WeaponPowerUpComponent,
    struct WeaponPrepareShotComponent, struct WeaponRateOfFireChangeComponent, struct WeaponRecoilComponent,
    struct WeaponReloadTimerComponent, struct WeaponRicochetBuffDataComponent, struct WeaponShotDataComponent,
    struct WeaponShotDelayComponent, struct WeaponShotIntervalComponent, struct WeaponSlotsComponent,
    struct WeaponSpreadComponent, struct WeaponSwitchingTimerComponent, struct WeaponVisualSpreadComponent,
    struct ZyborgAnimationComponent>;

} // namespace Gameplay::ECS::Components

namespace Kvd::Features::Gameplay::Cutscenes::Components {

using GameComponents = ComponentList<struct CutsceneBotSpawnTriggerComponent, struct CutsceneComponent,
    struct CutsceneDeathTriggerComponent, struct CutsceneDelayedEventIdComponent, struct CutsceneDialogComponent,
    struct CutsceneHideFpvComponent, struct CutsceneHudControlComponent, struct CutscenePhysicalTriggerComponent,
    struct CutsceneRegionTriggerComponent, struct CutsceneSpeechBubbleComponent, struct CutsceneTimeDilationComponent,
    struct CutsceneTriggeredComponent, struct CutsceneTutorialBotDeathTriggerComponent,
    struct CutsceneTutorialBotDeathTriggeredComponent, struct CutsceneTutorialBotShootCountTriggerComponent,
    struct HideFpvRequestedComponent, struct SpeechBubbleDialogComponent, struct WeaponDropSignalReceiverComponent>;

} // namespace Kvd::Features::Gameplay::Cutscenes::Components

namespace Kvd::Features::Gameplay::Director::Components {

using GameComponents = ComponentList<struct CurrentScenarioComponent, struct LevelCompletedComponent>;

} // namespace Kvd::Features::Gameplay::Director::Components

namespace Kvd::Features::Gameplay::Hazards::Runtime::Components {

using GameComponents = ComponentList<struct ExplosiveBarrelComponent, struct IgnoreChainLightningComponent,
    struct IgnoreDeadForTelegraph, struct IgnoreKillCounterComponent, struct IgnoreVampiricComponent>;

} // namespace Kvd::Features::Gameplay::Hazards::Runtime::Components

namespace Kvd::Features::Gameplay::KeyboardCheats::Components {

using GameComponents = ComponentList<struct GameplayKeyboardCheatComponent>;

} // namespace Kvd::Features::Gameplay::KeyboardCheats::Components

namespace Kvd::Features::Gameplay::LaserView::Components {

using GameComponents = ComponentList<struct LaserLineComponent, struct LaserMagnitudeComponent>;

} // namespace Kvd::Features::Gameplay::LaserView::Components

namespace Kvd::Features::Gameplay::Minimap::Runtime::Components {

using GameComponents = ComponentList<struct IgnoredByMinimapViewComponent, struct MinimapMarkerViewComponent>;

} // namespace Kvd::Features::Gameplay::Minimap::Runtime::Components

namespace Kvd::Features::Gameplay::Missile::Components {

using GameComponents = ComponentList<struct MissileComponent, struct MissileExtraDataComponent,
    struct MissileExtraPartComponent, struct MissileFXComponent>;

} // namespace Kvd::Features::Gameplay::Missile::Components

namespace Kvd::Features::Gameplay::Skills::Components {

using GameComponents = ComponentList<struct DashComponent, struct FlameBallComponent, struct FlamethrowerSkillComponent,
    struct InvisibilitySkillComponent, struct InvisibilitySkillViewComponent, struct InvisibleComponent,
    struct KatanaSkillComponent, struct KatanaSkillStateComponent, struct SkillComponent,
    struct SkillProgressionComponent, struct SkillUnavailableComponent>;

} // namespace Kvd::Features::Gameplay::Skills::Components

namespace Kvd::Features::Gameplay::Telegraphing::Components {

using GameComponents = ComponentList<struct TelegraphZoneCircleComponent, struct TelegraphZoneComponent,
    struct TelegraphZoneLifetimeComponent, struct TelegraphZoneSectorComponent>;

} // namespace Kvd::Features::Gameplay::Telegraphing::Components

namespace Kvd::Features::Gameplay::TimeScaling::Components {

using GameComponents = ComponentList<struct CurrentTimeScalingComponent, struct TimeScalingComponent>;

} // namespace Kvd::Features::Gameplay::TimeScaling::Components

namespace Kvd::Features::Gameplay::Voiceover::Components {

using GameComponents = ComponentList<struct HeroVoiceoverComponent>;

} // namespace Kvd::Features::Gameplay::Voiceover::Components

namespace Kvd::Features::Gameplay::WeaponDropTooltip::Runtime::Components {

using GameComponents = ComponentList<struct HighlightedWeaponDropComponent>;

} // namespace Kvd::Features::Gameplay::WeaponDropTooltip::Runtime::Components

namespace Kvd::Features::Gameplay::WeaponsRoom::Runtime::Components {

using GameComponents = ComponentList<struct WeaponWasTakenFromPoint>;

} // namespace Kvd::Features::Gameplay::WeaponsRoom::Runtime::Components

namespace Kvd::Gameplay::Elemental::Runtime::Components {

using GameComponents = ComponentList<struct ElementalShieldComponent, struct WeaponElementalEffectStrengthComponent>;

} // namespace Kvd::Gameplay::Elemental::Runtime::Components

// The world of a match: characters, weapons, projectiles, drops, zones.
struct GameContext : EntityContext<GameContext> {
    static constexpr std::string_view Name = "Game";
    using Components = JoinedList<Gameplay::ECS::Components::GameComponents,
        Kvd::Features::Gameplay::Cutscenes::Components::GameComponents,
        Kvd::Features::Gameplay::Director::Components::GameComponents,
        Kvd::Features::Gameplay::Hazards::Runtime::Components::GameComponents,
        Kvd::Features::Gameplay::KeyboardCheats::Components::GameComponents,
        Kvd::Features::Gameplay::LaserView::Components::GameComponents,
        Kvd::Features::Gameplay::Minimap::Runtime::Components::GameComponents,
        Kvd::Features::Gameplay::Missile::Components::GameComponents,
        Kvd::Features::Gameplay::Skills::Components::GameComponents,
        Kvd::Features::Gameplay::Telegraphing::Components::GameComponents,
        Kvd::Features::Gameplay::TimeScaling::Components::GameComponents,
        Kvd::Features::Gameplay::Voiceover::Components::GameComponents,
        Kvd::Features::Gameplay::WeaponDropTooltip::Runtime::Components::GameComponents,
        Kvd::Features::Gameplay::WeaponsRoom::Runtime::Components::GameComponents,
        Kvd::Gameplay::Elemental::Runtime::Components::GameComponents>;

    std::shared_ptr<EntityIdFactory> entityIdFactory;
};
using GameEntity = EntityOf<GameContext>;
using GameGroup = EntityGroup<GameContext>;

namespace Gameplay {

// Returns the entity's component, or nullptr.
template<class T> T* FindComponent(GameEntity entity) { return entity.Has<T>() ? &entity.Get<T>() : nullptr; }

template<class T> void RemoveIfPresent(GameEntity entity) {
    if (entity.Has<T>()) entity.Remove<T>();
}

} // namespace Gameplay
