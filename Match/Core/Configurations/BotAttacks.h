#pragma once
#include "Records/BotAttacks.h"
#include "Types/Numbers.h"
#include "Types/Vector.h"

namespace Gameplay::AI {

// The attacks of one bot, of which it uses one at a time, with what rage and buffs have made of their parameters.
// Lengths are in metres, times in seconds and angles in degrees.
struct BotAttacks {
    // The first attack becomes the current one. Throws when the prototype has none.
    explicit BotAttacks(Ref<BotPrototypeRef> prototypeRef);
    // Reads the parameters of one attack that no prototype has, such as that of a buff.
    explicit BotAttacks(Ref<BotAttackRef> attack);

    Ref<BotAttackRef> currentAttackRef;
    float damageMultiplier = 1;

    const List<Ref<BotAttackRef>>& GetAttacks() const;
    void SetCurrentAttack(int32_t index) { currentAttackRef = GetAttacks()[index]; }
    // Returns false for an unknown id, which changes nothing.
    bool SetCurrentAttack(const String& attackId);

    // A parameter that the record leaves out is 0.
    float GetValue(AttackParams key) const { return GetValue(*currentAttackRef, key); }
    float GetValue(const BotAttackRef& attack, AttackParams key) const;
    // Multiplies the parameter, whichever attack is current.
    void AddMultiplierValue(AttackParams key, float value) { _multipliers[static_cast<size_t>(key)] *= value; }
    // Multiplies the stored value, which GetAttacksParams shows.
    void AddedBotAttackParamsMultiplier(AttackParams key, float value) {
        _storedFactors[static_cast<size_t>(key)] *= value;
    }

    // Returns the first additional record of this class of an attack, or none.
    template<class T> static Ref<T> GetAdditionalRef(const BotAttackRef& attack) {
        for (const Ref<EntityRef> record : attack.additional)
            if (const Ref<T> found = record.As<T>()) return found;
        return nullptr;
    }
    template<class T> Ref<T> GetAdditionalRef() const { return GetAdditionalRef<T>(*currentAttackRef); }
    template<class T> List<Ref<T>> GetAdditionalRefs() const {
        List<Ref<T>> all;
        for (const Ref<EntityRef> record : currentAttackRef->additional)
            if (const Ref<T> found = record.As<T>()) all.Add(found);
        return all;
    }
    bool AttackHasDamageZone(int32_t index) const;
    Ref<BossAttackOptionsRef> GetBossOptions(int32_t index) const;

    // Returns a line for each attack with its damage and its rate, for debug pages.
    List<String> GetAttacksParams() const;

    // Properties of the current attack.
    AttackType attackType() const { return currentAttackRef->attackType; }
    Ref<TelegraphZoneRef> telegraph() const { return currentAttackRef->telegraph; }
    Ref<DamageRef> currentAttackDamageRef() const { return currentAttackRef->attackDamageRef; }
    float meleeAttackRangeMax() const { return GetValue(AttackParams::meleeAttackRangeMax); }
    float attackAngle() const { return GetValue(AttackParams::attackAngle); }
    float attackTriggerAngle() const { return GetValue(AttackParams::attackTriggerAngle); }
    float prepareStart() const { return GetValue(AttackParams::prepareStart); }
    float prepareDelay() const { return GetValue(AttackParams::prepareDelay); }
    float attackIndicationDuration() const { return GetValue(AttackParams::attackIndicationDuration); }
    float delayBeforeAttack() const { return GetValue(AttackParams::delayBeforeAttack); }
    float delayAfterAttack() const { return GetValue(AttackParams::delayAfterAttack); }
    float attackCooldown() const { return GetValue(AttackParams::attackCooldown); }
    float attackRangeMin() const { return GetValue(AttackParams::attackRangeMin); }
    float attackRangeMax() const { return GetValue(AttackParams::attackRangeMax); }
    float projectileRadius() const { return GetValue(AttackParams::projectileRadius); }
    float projectileSpeed() const { return GetValue(AttackParams::projectileSpeed); }
    float sphereCastRadius() const { return GetValue(AttackParams::sphereCastRadius); }
    float projectileArcAccuracy() const { return GetValue(AttackParams::projectileArcAccuracy); }
    float projectileSpreadHorizontal() const { return GetValue(AttackParams::projectileSpreadHorizontal); }
    float projectileSpreadVertical() const { return GetValue(AttackParams::projectileSpreadVertical); }
    int32_t projectileBurstCount() const {
        return CastToInteger<int32_t>(GetValue(AttackParams::projectileBurstCount));
    }
    float projectileBurstInterval() const { return GetValue(AttackParams::projectileBurstInterval); }
    Vector3 attackHeightOffset() const { return {0, GetValue(AttackParams::attackHeightOffset), 0}; }
    Vector3 attackDownOffset() const { return {0, GetValue(AttackParams::attackDownOffset), 0}; }
    float minArcHeight() const { return GetValue(AttackParams::minArcHeight); }
    float distanceToHeightCoef() const { return GetValue(AttackParams::distanceToHeightCoef); }
    float maxArcHeight() const { return GetValue(AttackParams::maxArcHeight); }
    float damageRadius() const { return GetValue(AttackParams::damageRadius); }
    float rayAimDelay() const { return GetValue(AttackParams::rayAimDelay); }
    float rayColorTimeOffset() const { return GetValue(AttackParams::rayColorTimeOffset); }
    float shotDelayAfterAim() const { return GetValue(AttackParams::shotDelayAfterAim); }
    float attackConeAngle() const { return GetValue(AttackParams::attackConeAngle); }
    int32_t buffTargetLimit() const { return CastToInteger<int32_t>(GetValue(AttackParams::buffTargetLimit)); }
    float buffApplyInterval() const { return GetValue(AttackParams::buffApplyInterval); }
    float buffInitialRange() const { return GetValue(AttackParams::buffInitialRange); }
    float buffMaxRange() const { return GetValue(AttackParams::buffMaxRange); }
    float homingAngleSpeed() const { return GetValue(AttackParams::homingAngleSpeed); }
    float predictionTimeSpreadMultiplier() const { return GetValue(AttackParams::predictionTimeSpreadMultiplier); }

private:
    using Factors = std::array<float, static_cast<size_t>(AttackParams::count)>;

    float GetStoredValue(const BotAttackRef& attack, AttackParams key) const;

    Ref<BotPrototypeRef> _prototypeRef;
    Factors _multipliers, _storedFactors;
};

} // namespace Gameplay::AI
