#include "Combat/Damage/DamageDealtReport.h"

#include "Text/Format.h"
#include "Types/Describe.h"

namespace Kvd::DamageLogRecorder {

DESCRIBE(DamageSourceModifierReportData, FIELDS(id, value))
DESCRIBE(DamageSourceReportData, FIELDS(id, initialDamage, modifiedDamage, percentageOfTotal, repeats, modifiers))
DESCRIBE(DamageDealtTargetReportData, FIELDS(id, total, damageSources))
DESCRIBE(DamageDealtReport, FIELDS(total, dps, time, targets))

static void AddHit(DamageDealtTargetReportData& target, const DamageEventLog& log, const DamageEventData& event) {
    DamageSourceReportData hit{event.source, event.initialDamage, event.modifiedDamage};
    for (int32_t i = 0; i < event.modifiersCount; i++) {
        const DamageEventModifierData& modifier = log.modifiers[event.modifiersStartIndex + i];
        hit.modifiers.Add({modifier.id, modifier.value});
    }
    target.total += event.modifiedDamage;
    const auto same = std::ranges::find_if(target.damageSources, [&](const DamageSourceReportData& other) {
        return other.id == hit.id && other.initialDamage == hit.initialDamage &&
               other.modifiedDamage == hit.modifiedDamage && std::ranges::equal(other.modifiers, hit.modifiers);
    });
    if (same != target.damageSources.end())
        same->repeats++;
    else
        target.damageSources.Add(std::move(hit));
}

DamageDealtReport::DamageDealtReport(const DamageEventLog& log, EntityId playerId) {
    Map<EntityId, int32_t> indices;
    for (const DamageEventData& event : log.events) {
        if (event.invokerId != playerId) continue;
        if (!indices.Contains(event.targetId)) {
            indices.Add(event.targetId, targets.Count());
            targets.Add({String(event.targetBotId).IsNullOrEmpty()
                             ? ToText(event.targetId.value)
                             : Format("{0}_{1}", event.targetBotId, event.targetId.value)});
        }
        AddHit(targets[indices.Get(event.targetId)], log, event);
        total += event.modifiedDamage;
    }
    for (DamageDealtTargetReportData& target : targets)
        for (DamageSourceReportData& source : target.damageSources)
            source.percentageOfTotal = target.total > 0 ? source.modifiedDamage * source.repeats / target.total : 0;
    if (!log.events.IsEmpty()) time = log.events.Last().time - log.events[0].time;
    if (time > 0) dps = total / time;
}

} // namespace Kvd::DamageLogRecorder
