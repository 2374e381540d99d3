#pragma once
#include "Core/Forward.h"
#include "Ecs/EntityContext.h"

namespace Gameplay::ECS::Components {

using ModifiersComponents =
    ComponentList<struct EntityIdComponent, struct PassiveHUDVFXIdComponent, struct ToDeleteComponent>;

} // namespace Gameplay::ECS::Components

namespace Kvd::Features::Gameplay::Modifiers::Components {

using ModifiersComponents = ComponentList<struct AbilitiesCountBuffComponent, struct AddAbilitiesInstantBuffComponent,
    struct AdditionalShotBuffComponent, struct AirStrikeBuffComponent, struct AirStrikeOnHitBuffComponent,
    struct AllAbilitiesBuffComponent, struct AmmoAmountTriggerComponent, struct AmmoChangeBuffComponent,
    struct AmmoConsumptionBufComponent, struct AmmoMaxAmountChangeBuffComponent,
    struct AmmoToBonusCurrencyBuffComponent, struct ArmorPointsAmountTriggerComponent, struct ArmorPointsBuffComponent,
    struct ArmorPointsByKillsBuffComponent, struct AssignModifierBuffComponent,
    struct AttackCooldownReductionBuffComponent, struct AuraBuffComponent, struct AutoReloadBuffComponent,
    struct BotResurrectionBuffComponent, struct BotsAmountTriggerComponent, struct BotSizeScaleBuffComponent,
    struct BotSpecialActionTriggerComponent, struct BuffComponent, struct BuffHUDVFXComponent,
    struct ChainLightningBuffComponent, struct ChainLightningChangeBuffComponent, struct ClipSizeChangeBuffComponent,
    struct CreateDamageZoneBuffComponent, struct DamageDealtByEnemyAmountBuffComponent,
    struct DamageDealtChangeBuffComponent, struct DamageDealtChangeByDistanceBuffComponent,
    struct DamageDealtTriggerComponent, struct DamageDealtUnderEotChangeBuffComponent,
    struct DamageReceivedChangeBuffComponent, struct DamageReceivedTriggerComponent, struct DamageZoneTailBuffComponent,
    struct DamageZoneVfxScaleBuffComponent, struct DeleteRequestedComponent, struct DetonateBuffComponent,
    struct DropCountChangeBuffComponent, struct DropLifetimeOverrideBuffComponent,
    struct ElementalDamageDealtChangeBuffComponent, struct ElementalEffectCooldownBuffComponent,
    struct ElementalReductionMultiplierChangeBuffComponent, struct EnemiesInRadiusTriggerComponent,
    struct EotApplyAroundBuffComponent, struct EotApplyOnBuffComponent, struct EotDurationChangeBuffComponent,
    struct EotVfxScaleBuffComponent, struct ExplodeOnDeathBuffComponent, struct ExplodeShotBuffComponent,
    struct FireworksBuffComponent, struct FlamethrowerAttackBuffComponent,
    struct FlamethrowerCreateDamageZoneBuffComponent, struct FlamethrowerDamageZoneSpawnIntervalBuffComponent,
    struct FlamethrowerDistanceBuffComponent, struct FlamethrowerEotBuffComponent,
    struct FlamethrowerFlameBallSpawnIntervalBuffComponent, struct GrenadeCritChangeBuffComponent,
    struct GrenadeOverrideBuffComponent, struct GrenadeSpawnOnBuffComponent, struct GrenadeSplitBuffComponent,
    struct HealBuffComponent, struct HealChangeBuffComponent, struct HealthAmountTriggerComponent,
    struct HealthFactorBuffComponent, struct HealthMaxChangeBuffComponent, struct HealthRegenBuffComponent,
    struct HideElementBuffComponent, struct IdleTriggerComponent, struct IgniteOnHitBuffComponent,
    struct InstantKillBuffComponent, struct InstantReloadBuffComponent, struct IntangibilityBuffComponent,
    struct InvisibilityTriggerComponent, struct InvisKatanaBuffComponent, struct InvisKatanaDamageBuffComponent,
    struct InvisSidearmBuffComponent, struct InvulnerabilityBuffComponent, struct KatanaComboBuffComponent,
    struct KatanaIgnoreBodyPartsBuffComponent, struct KatanaSkillStrikeTriggerComponent, struct KatanaWaveBuffComponent,
    struct KillTriggerComponent, struct LevelUpTriggerComponent, struct MasterEntityDataComponent,
    struct MineSpawnOnBuffComponent, struct MineSplitBuffComponent, struct ModifierComponent,
    struct MortarBuffComponent, struct MovementTriggerComponent, struct MoveSpeedChangeBuffComponent,
    struct MoveSpeedFactorBuffComponent, struct OncePerRoomTriggerComponent, struct OneTimeTriggerComponent,
    struct PermanentTriggerComponent, struct RadiusChangeBuffComponent, struct ReloadingStartTriggerComponent,
    struct ReloadingTriggerComponent, struct ReviveBuffComponent, struct RoomItemsDropOverrideBuffComponent,
    struct SelfDamageBuffComponent, struct ShowAbilityDialogBuffComponent, struct SingleTargetKatanaDamageBuffComponent,
    struct SingularityBuffComponent, struct SingularitySpawnOnBuffComponent, struct SkillActivityTriggerComponent,
    struct SkillChargesBuffComponent, struct SkillCooldownChangeBuffComponent, struct SkillCooldownResetBuffComponent,
    struct SkillCooldownTriggerComponent, struct SkillDurationChangeBuffComponent, struct SkillEndTriggerComponent,
    struct SkillStartBuffComponent, struct SkillStartTriggerComponent, struct SlowdownOnHitBuffComponent,
    struct SlowdownResistanceBuffComponent, struct SpikeBuffComponent, struct SplinterBulletBuffComponent,
    struct StockAmmoChangeBuffComponent, struct StockAmmoOverrideBuffComponent, struct StunAroundBuffComponent,
    struct StunOnHitBuffComponent, struct StunResistanceChangeBuffComponent, struct TimeTriggerComponent,
    struct TriggerParticipantsComponent, struct TriggerProgressComponent, struct VampireBuffComponent,
    struct WeaponCritChangeBuffComponent, struct WeaponDamageChangeBuffComponent,
    struct WeaponDependentBuffDataComponent, struct WeaponDropRarityBuffComponent,
    struct WeaponPenetrationBuffComponent, struct WeaponPowerUpActivityTriggerComponent,
    struct WeaponPowerUpBuffComponent, struct WeaponRecoilChangeBuffComponent, struct WeaponRicochetBuffComponent,
    struct WeaponSpeedBuffComponent, struct WeaponSpreadBuffComponent, struct WeaponTripleBarrelBuffComponent>;

} // namespace Kvd::Features::Gameplay::Modifiers::Components

// The modifiers of characters and weapons, and the buffs that they give.
struct ModifiersContext : EntityContext<ModifiersContext> {
    static constexpr std::string_view Name = "Modifiers";
    using Components = JoinedList<Gameplay::ECS::Components::ModifiersComponents,
        Kvd::Features::Gameplay::Modifiers::Components::ModifiersComponents>;

    std::shared_ptr<EntityIdFactory> entityIdFactory;
};
using ModifiersEntity = EntityOf<ModifiersContext>;
using ModifiersGroup = EntityGroup<ModifiersContext>;
