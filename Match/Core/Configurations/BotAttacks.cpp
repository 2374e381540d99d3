#include "Core/Configurations/BotAttacks.h"

#include "Records/Bots.h"
#include "Records/Damage.h"
#include "Records/Projectiles.h"
#include "Text/Format.h"

namespace Gameplay::AI {

BotAttacks::BotAttacks(Ref<BotAttackRef> attack) : currentAttackRef(attack) {
    _multipliers.fill(1);
    _storedFactors.fill(1);
}

BotAttacks::BotAttacks(Ref<BotPrototypeRef> prototypeRef) : _prototypeRef(prototypeRef) {
    if (GetAttacks().Count() == 0)
        throw InvalidOperationException(Format("The bot {0} has no attack.", prototypeRef->id));
    _multipliers.fill(1);
    _storedFactors.fill(1);
    SetCurrentAttack(0);
}

const List<Ref<BotAttackRef>>& BotAttacks::GetAttacks() const { return _prototypeRef->attacks; }

bool BotAttacks::SetCurrentAttack(const String& attackId) {
    const auto& attacks = GetAttacks();
    const auto found =
        std::ranges::find(attacks, EntityRefId(attackId), [](Ref<BotAttackRef> attack) { return attack->id; });
    if (found == attacks.end()) return false;
    currentAttackRef = *found;
    return true;
}

float BotAttacks::GetStoredValue(const BotAttackRef& attack, AttackParams key) const {
    const float* value = attack.attacks.Find(key);
    return value ? *value * _storedFactors[static_cast<size_t>(key)] : 0;
}

float BotAttacks::GetValue(const BotAttackRef& attack, AttackParams key) const {
    return _multipliers[static_cast<size_t>(key)] * GetStoredValue(attack, key);
}

bool BotAttacks::AttackHasDamageZone(int32_t index) const {
    return bool(GetAdditionalRef<DamageZoneRef>(*GetAttacks()[index]));
}

Ref<BossAttackOptionsRef> BotAttacks::GetBossOptions(int32_t index) const {
    return GetAdditionalRef<BossAttackOptionsRef>(*GetAttacks()[index]);
}

List<String> BotAttacks::GetAttacksParams() const {
    List<String> lines;
    for (const Ref<BotAttackRef> attack : GetAttacks()) {
        const float damage = attack->attackDamageRef ? attack->attackDamageRef->damage : 0;
        String line = Format("\n  {0} damage: {1}", attack->id, damageMultiplier * damage);
        for (const Ref<EntityRef> record : attack->additional)
            if (const auto zone = record.As<DamageZoneRef>()) line = line + Format("_{0}", zone->damageRef->damage);
        float cycle = 0;
        for (const auto key :
            {AttackParams::delayBeforeAttack, AttackParams::delayAfterAttack, AttackParams::attackCooldown})
            cycle += GetStoredValue(*attack, key);
        lines.Add(line + Format("_speed: {0}", cycle == 0 ? 0 : 1 / cycle));
    }
    return lines;
}

} // namespace Gameplay::AI
