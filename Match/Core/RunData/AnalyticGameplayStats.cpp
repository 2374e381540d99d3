#include "Core/RunData/AnalyticGameplayStats.h"

#include "Records/Heroes.h"

namespace Gameplay {

void AnalyticGameplayStats::ResetRoomStats(Ref<HeroRef> hero) {
    duration = 0;
    for (auto* weapons : {&droppedWeapon, &pickedWeapon, &offeredWeapon}) weapons->Clear();
    ammoByTypeUsed.Clear();
    ammoByTypePicked.Clear();
    damageDoneBySource.Clear();
    heroSkillsUsed.Clear();
    for (const Ref<SkillRef> skill : hero->skillRefs) heroSkillsUsed.Set(skill, 0);
}

void AnalyticGameplayStats::SetInitialAmmoStates(const AmmoByType& held) {
    ammoByTypeInitial = held.Clone();
    ammoByTypeRemain = held.Clone();
    ammoByTypePicked.Clear();
}

void AnalyticGameplayStats::UpdateAmmo(const AmmoByType& held) {
    for (const auto& [ammo, count] : held) {
        const int32_t before = std::exchange(ammoByTypeRemain.GetOrAdd(ammo), count);
        if (count > before) ammoByTypePicked.GetOrAdd(ammo) += count - before;
    }
}

void AnalyticGameplayStats::HandleWeaponChange(Ref<WeaponRef> picked, Ref<WeaponRef> dropped) {
    pickedWeapon.Add(picked);
    if (dropped) droppedWeapon.Add(dropped);
}

void AnalyticGameplayStats::UpdateHealth(float newHealth, float newMaxHealth) {
    health = newHealth;
    maxHealth = newMaxHealth;
}

void AnalyticGameplayStats::HandleDamageByPlayer(
    Ref<EntityRef> source, const String& targetKind, EntityId targetId, float damage, float elementalDamage) {
    if (!source) return;
    BotWeaponDamageDescriptor& done = damageDoneBySource.GetOrAdd(source).GetOrAdd(targetKind);
    done.entities.Add(targetId);
    done.damageSum += damage;
    done.elementalDamageSum += elementalDamage;
}

} // namespace Gameplay
