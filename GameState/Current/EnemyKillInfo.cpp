#include "Current/EnemyKillInfo.h"

#include "Records/Armory.h"
#include "Records/Bots.h"
#include "Records/Damage.h"
#include "Text/Format.h"
#include "Types/Describe.h"

namespace {

String IdOf(Ref<EntityRef> record) { return record ? record->id.id : ""; }

} // namespace

String ToText(const EnemyKillInfo& kill) {
    List<String> tags;
    for (const Ref<DamageTagRef> tag : kill.damageTagRefs) tags.Add(IdOf(tag));
    return Format("EnemyKillInfo: bot: {0}, shield: {1}, weapon: {2}, damageTagRefs: [{3}], skill: {4}, headshot: {5}, "
                  "timeMs: {6}",
        IdOf(kill.botAssemblyRef), IdOf(kill.shieldDamageRef), IdOf(kill.weaponGroupRef), String::Join(", ", tags),
        kill.skill, kill.headshot, kill.timeMs);
}

DESCRIBE(EnemyKillInfo, FIELDS(botAssemblyRef, shieldDamageRef, weaponGroupRef, damageTagRefs, skill, headshot, timeMs))
