#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Forward/Items.h"

// An enemy that was killed in a run, and how.
struct EnemyKillInfo {
    Ref<BotAssemblyRef> botAssemblyRef;
    Ref<DamageTagRef> shieldDamageRef; // of the shield that was broken, if any
    Ref<WeaponGroupRef> weaponGroupRef;
    List<Ref<DamageTagRef>> damageTagRefs;
    bool skill = false;
    bool headshot = false;
    int32_t timeMs = 0;
};
DESCRIBED(EnemyKillInfo)

String ToText(const EnemyKillInfo& kill);
