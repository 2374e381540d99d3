#include "Combat/Damage/CalculateDamage.h"

#include "Core/Components/Characters.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Configurations/WeaponShotData.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Mathematics/MathUtil.h"
#include "Records/Damage.h"
#include "Records/Rooms.h"
#include "Types/Curve.h"
#include "Types/Numbers.h"

namespace Gameplay {

namespace {

constexpr float PercentToCoef = Utils::MathUtil::PercentToCoef;

struct DamageDealt {
    float baseDamage = 0, damage = 0;
    bool isCritical = false;
};

float CalcPlayerDamageModifier(SingletonEntity match) {
    return match.Get<GameplayOptionsComponent>().gameplayOptions->equipmentData.outfitSummary.damageMultiplier();
}

float AmountOf(Ref<BaseDamageRef> record, bool isFriendlyFire) {
    const Ref<DamageRef> damage = record.As<DamageRef>();
    return !damage ? 0 : isFriendlyFire ? damage->allyDamage : damage->damage;
}

float GetBaseDamage(
    SingletonContext& singleton, Ref<BaseDamageRef> record, bool isFriendlyFire, const DamageInvokerData& invoker) {
    const SingletonEntity match = singleton.uniqueEntity();
    // The shells of an ability, which must not hurt its owner.
    if (const Ref<MortarDamageRef> mortar = record.As<MortarDamageRef>())
        return isFriendlyFire ? 0 : CalcPlayerDamageModifier(match) * mortar->percent * PercentToCoef;
    const float amount = AmountOf(record, isFriendlyFire);
    if (amount == 0) return 0;
    if (!invoker.isEnemy) return amount * CalcPlayerDamageModifier(match);
    const float roomCoef = isFriendlyFire ? match.Get<RunDataComponent>().runData->room()->enemyFfDamageCoef : 1;
    return amount * roomCoef * singleton.services().calculatedData->GetEnemyDamageCoef(invoker.isBoss, invoker.waveId);
}

float ApplyBodyPartMultiplier(CharacterBodyPartType part, float damage, float shieldCoef) {
    switch (part) {
    case CharacterBodyPartType::ShieldFull:
    case CharacterBodyPartType::Detachable: return 0;
    case CharacterBodyPartType::Shield: return damage * shieldCoef;
    default: return damage;
    }
}

void CalculateCriticalDamage(
    DamageDealt& dealt, IRandomHelper& random, const CharacterBodyPartData& part, float chance, float damageCoef) {
    const float coef = damageCoef + part.criticalBonusCoef;
    dealt.isCritical = (part.isCritical || random.Value() <= chance) && coef != 0;
    if (dealt.isCritical) dealt.damage *= 1 + coef;
}

void ApplyShot(
    DamageDealt& dealt, IRandomHelper& random, const WeaponShotData& shot, const CharacterBodyPartData& part) {
    dealt.damage =
        ApplyBodyPartMultiplier(part.characterBodyPartType, shot.baseDamageCoef * dealt.baseDamage, shot.shieldCoef);
    if (dealt.damage > 0) CalculateCriticalDamage(dealt, random, part, shot.critChanceCoef, shot.critDamageCoef);
}

DamageDealt CalculateWeaponDamage(SingletonContext& singleton, Ref<BaseDamageRef> record, bool isFriendlyFire,
    const WeaponShotDamageDataComponent& data) {
    const WeaponShotData& shot = *data.weaponShotData;
    DamageDealt dealt;
    if (shot.bulletPathDistance <= shot.weaponConfig->GetValue(WeaponStats::maxFireRange))
        dealt.baseDamage = AmountOf(record, isFriendlyFire) * CalcPlayerDamageModifier(singleton.uniqueEntity());
    ApplyShot(dealt, *singleton.services().random, shot, data.characterBodyPartData);
    return dealt;
}

DamageDealt CalculateKatanaDamage(SingletonContext& singleton, Ref<BaseDamageRef> record, bool isFriendlyFire,
    const KatanaDamageDataComponent& data) {
    const CharacterBodyPartData& part = data.characterBodyPartData;
    const float singleTargetCoef = data.isSingleTargetStrike ? data.skillSingleTargetDamageCoef : 1;
    DamageDealt dealt{.isCritical = singleTargetCoef > 1};
    dealt.baseDamage = AmountOf(record, isFriendlyFire) * CalcPlayerDamageModifier(singleton.uniqueEntity()) *
                       singleTargetCoef * data.skillDamageCoef;
    dealt.damage = ApplyBodyPartMultiplier(part.characterBodyPartType, dealt.baseDamage, data.damageData.shieldCoef);
    if (part.isCritical && part.criticalBonusCoef > 0 && data.damageData.critCoef > 0) {
        dealt.isCritical = true;
        dealt.damage *= 1 + part.criticalBonusCoef + data.damageData.critCoef;
    }
    return dealt;
}

float CalculateDamageCoef(const ProjectileDamageDataComponent& data) {
    const auto& curve = data.projectileData->projectileDamageCurve;
    return curve ? curve->Evaluate(Clamp01(Distance(data.originPoint, data.hitPoint) / data.damageRadius)) : 1;
}

DamageDealt CalculateProjectileDamage(
    SingletonContext& singleton, bool isFriendlyFire, const ProjectileDamageDataComponent& data) {
    const ProjectileData& projectile = *data.projectileData;
    const CharacterBodyPartData& part = data.characterBodyPartData;
    IRandomHelper& random = *singleton.services().random;
    DamageDealt dealt;
    dealt.baseDamage = dealt.damage =
        GetBaseDamage(singleton, projectile.damageRef, isFriendlyFire,
            {.isEnemy = projectile.isEnemy, .isBoss = projectile.isBoss, .waveId = projectile.waveId}) *
        CalculateDamageCoef(data) * projectile.damageCoef.value_or(1);
    if (data.weaponShotData) {
        ApplyShot(dealt, random, *data.weaponShotData, part);
        dealt.isCritical |= part.isCritical;
    } else {
        CalculateCriticalDamage(dealt, random, part, projectile.critChanceCoef, projectile.critDamageCoef);
    }
    return dealt;
}

// Only the group that hit the target first hurts it.
bool IsOfLaterGroup(const std::shared_ptr<WeaponShotData>& shot, EntityId targetId) {
    const int32_t* first = shot ? shot->bulletGroupHits->Find(targetId) : nullptr;
    return first && *first != shot->bulletGroupIndex;
}

float ModifyDamage(SingletonContext& singleton, EventsEntity event, float damage) {
    if (damage <= 0 || !event.Has<ModifyDamageEventComponent>()) return damage;
    const auto& change = event.Get<ModifyDamageEventComponent>();
    damage *= 1 + change.damageDealtDependOnEnemiesInRadius_deltaCoef;
    damage = (damage + change.damageIncrease_damageIncrease) * (1 + change.damageIncrease_damageIncreaseCoef);
    damage *= change.damageByDistance_damageCoef;
    damage = (damage + change.damageDealtUnderEotChangeBuff_damageIncrease) *
             (1 + change.damageDealtUnderEotChangeBuff_damageIncreaseCoef);
    float decrease = change.damageDecrease_damageDecrease;
    if (decrease > 0 && DoesCurrentGameplayTypeLimitValues(singleton))
        decrease = std::min(
            decrease, damage * singleton.services().gameplayCommonRef->damageDecreaseMaxPercent * PercentToCoef);
    return std::max(0.f, (damage - decrease) * (1 - change.damageDecrease_damageDecreaseCoef));
}

// A shield that is not used up takes its share of any damage, but suffers only from its own element.
void ApplyShield(ApplyDamageResult& result, const ElementalShieldComponent& shield, EventsEntity event) {
    if (shield.hp == 0) return;
    ModifyElementalDamageEventComponent change;
    if (event.Has<ModifyElementalDamageEventComponent>()) change = event.Get<ModifyElementalDamageEventComponent>();
    result.damage *= 1 - Clamp01(shield.shieldRef->reductionMultiplier * (1 + change.reductionMultiplierDeltaCoef));
    if (!event.Has<ElementalDamageEventComponent>()) return;
    const Ref<ElementalDamageRef> elemental = event.Get<ElementalDamageEventComponent>().data.elementalDamageRef;
    if (elemental && elemental->tags.Contains(shield.damageTagRef))
        result.elementalDamage = elemental->damage * (1 + change.elementalDamageDealtDeltaCoef);
}

bool IsFriendlyFire(GameEntity target, const DamageInvokerData& invoker) {
    return !target.Has<ExplosiveBarrelComponent>() && target.Has<EnemyComponent>() == invoker.isEnemy;
}

} // namespace

std::optional<float> CalculateExposure(const ProjectileDamageDataComponent& data) {
    const float coef = CalculateDamageCoef(data);
    if (coef <= 0) return std::nullopt;
    if (!data.weaponShotData) return coef;
    const WeaponShotData& shot = *data.weaponShotData;
    const CharacterBodyPartData& part = data.characterBodyPartData;
    const float critCoef = part.isCritical ? shot.critDamageCoef + part.criticalBonusCoef : 0;
    return ApplyBodyPartMultiplier(part.characterBodyPartType, shot.baseDamageCoef * coef, shot.shieldCoef) *
           (1 + critCoef);
}

bool DoesCurrentGameplayTypeLimitValues(SingletonContext& singleton) {
    return singleton.services().gameplayCommonRef->gameplayTypesToLimitValues.Contains(
        singleton.uniqueEntity().Get<GameplayOptionsComponent>().gameplayOptions->gameplayType);
}

std::optional<ApplyDamageResult> CalculateDamage(Contexts& contexts, GameEntity target, EventsEntity event) {
    SingletonContext& singleton = contexts.singleton;
    const auto& [invoker, targetId, tags, source, record] = event.Get<DamageEventComponent>();
    const bool isFriendlyFire = IsFriendlyFire(target, invoker);
    const auto* shield = FindComponent<ElementalShieldComponent>(target);
    if (record.As<FullHealthDamageRef>()) {
        const float health = target.Get<HealthComponent>().health;
        if (health <= 0) return std::nullopt; // another hit of this pass was faster
        const bool isShielded = shield && shield->hp > 0 && shield->shieldRef->reductionMultiplier > 0;
        return ApplyDamageResult{
            .damage = health + 0.1f, .elementalDamage = isShielded ? shield->hp : 0, .isFriendlyFire = isFriendlyFire};
    }

    DamageDealt dealt;
    if (const Ref<HealthPercentageDamageRef> share = record.As<HealthPercentageDamageRef>()) {
        dealt.baseDamage = dealt.damage =
            target.Get<HealthComponent>().maxHealth * share->healthDamagePercent * PercentToCoef;
    } else if (event.Has<WeaponShotDamageDataComponent>()) {
        const auto& data = event.Get<WeaponShotDamageDataComponent>();
        if (IsOfLaterGroup(data.weaponShotData, targetId)) return std::nullopt;
        dealt = CalculateWeaponDamage(singleton, record, isFriendlyFire, data);
    } else if (event.Has<KatanaDamageDataComponent>()) {
        dealt = CalculateKatanaDamage(singleton, record, isFriendlyFire, event.Get<KatanaDamageDataComponent>());
    } else if (event.Has<DamageZoneDamageDataComponent>()) {
        const auto& zone = event.Get<DamageZoneDamageDataComponent>();
        dealt.baseDamage = dealt.damage = GetBaseDamage(singleton, record, zone.isFriendlyFire,
            {.isEnemy = zone.isEnemy, .isBoss = zone.invokerIsBoss, .waveId = zone.invokerWaveId});
    } else if (event.Has<ProjectileDamageDataComponent>()) {
        const auto& data = event.Get<ProjectileDamageDataComponent>();
        if (IsOfLaterGroup(data.weaponShotData, targetId)) return std::nullopt;
        dealt = CalculateProjectileDamage(singleton, isFriendlyFire, data);
    } else {
        dealt.baseDamage = dealt.damage =
            GetBaseDamage(singleton, record, isFriendlyFire, invoker) * invoker.damageMultiplier;
    }

    ApplyDamageResult result{.baseDamage = dealt.baseDamage,
        .damage = ModifyDamage(singleton, event, dealt.damage),
        .isCritical = dealt.isCritical,
        .isFriendlyFire = isFriendlyFire};
    if (shield) ApplyShield(result, *shield, event);
    return result;
}

} // namespace Gameplay
