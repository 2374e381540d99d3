#pragma once
#include "Core/EntityId.h"
#include "Records/Forward/Combat.h"
#include "Records/Forward/Items.h"

namespace Gameplay {

// Identifies what hurt the player.
struct DamageDescriptor {
    Ref<BotPrototypeRef> botPrototype;
    Ref<BotAttackRef> botAttack;
    Ref<EntityRef> damageSourceRef;
    Ref<ElementalDamageTagRef> botElementalTagRef; // of the attacker's shield

    bool HasDamageSource() const { return botPrototype || botAttack || damageSourceRef; }

    friend bool operator==(const DamageDescriptor&, const DamageDescriptor&) = default;
    uint32_t Hash() const {
        return HashCombine(HashCombine(botPrototype.Hash(), botAttack.Hash()),
            HashCombine(damageSourceRef.Hash(), botElementalTagRef.Hash()));
    }
};

struct MedkitUsageDescriptor {
    int32_t index = 0; // in the room
    Ref<MedKitItemRef> medKitItemRef;
    float characterHp = 0;
};

// The damage that one source did to one kind of target.
struct BotWeaponDamageDescriptor {
    Set<EntityId> entities;
    float damageSum = 0, elementalDamageSum = 0;
};
using DamageBySource = Map<Ref<EntityRef>, Map<String, BotWeaponDamageDescriptor>>;

// The damage of a room; valid during the callback that reports it.
struct DamageStatsDescriptor {
    const Map<DamageDescriptor, float>& damageReceived;
    const DamageBySource& damageDoneBySource;
};

// What the analytics report about a room. One object serves the whole run.
struct AnalyticGameplayStats {
    using AmmoByType = Map<Ref<AmmoRef>, int32_t>;

    AnalyticGameplayStats(float health, float maxHealth) : health(health), maxHealth(maxHealth) {}

    // Clears what counts for one room, and lists the hero's skills with 0 uses.
    void ResetRoomStats(Ref<HeroRef> hero);
    void SetInitialAmmoStates(const AmmoByType& held);
    // An increase over the last call counts as picked up.
    void UpdateAmmo(const AmmoByType& held);
    void HandleAmmoUsed(Ref<AmmoRef> ammo, int32_t amount) { ammoByTypeUsed.GetOrAdd(ammo) += amount; }
    // `dropped` may be none.
    void HandleWeaponChange(Ref<WeaponRef> picked, Ref<WeaponRef> dropped);
    void HandleWeaponOffered(Ref<WeaponRef> weapon) { offeredWeapon.Add(weapon); }
    void UpdateHealth(float newHealth, float newMaxHealth);
    void AddRoomDuration(float seconds) { duration += seconds; }
    // Does nothing without a source.
    void HandleDamageByPlayer(
        Ref<EntityRef> source, const String& targetKind, EntityId targetId, float damage, float elementalDamage);
    void HandleSkillUsed(Ref<SkillRef> skill) { heroSkillsUsed.GetOrAdd(skill)++; }

    float health, maxHealth;
    float duration = 0; // of the room, in seconds
    AmmoByType ammoByTypeInitial, ammoByTypeUsed, ammoByTypePicked, ammoByTypeRemain;
    List<Ref<WeaponRef>> droppedWeapon, pickedWeapon, offeredWeapon;
    Ref<WeaponRef> currentWeapon;
    DamageBySource damageDoneBySource;
    Map<Ref<SkillRef>, int32_t> heroSkillsUsed;
};

} // namespace Gameplay
