#pragma once
#include "Combat/Damage/DamageEventLog.h"

// Summaries of a damage log for developers. The names of the fields are those of the report.
namespace Kvd::DamageLogRecorder {

struct DamageSourceModifierReportData {
    String id;
    float value = 0;

    friend bool operator==(const DamageSourceModifierReportData&, const DamageSourceModifierReportData&) = default;
};
DESCRIBED(DamageSourceModifierReportData)

// Equal hits of one source on one target.
struct DamageSourceReportData {
    EntityRefId id;
    float initialDamage = 0, modifiedDamage = 0;
    float percentageOfTotal = 0; // of the target's total, from 0 to 1
    int32_t repeats = 1;
    List<DamageSourceModifierReportData> modifiers;
};
DESCRIBED(DamageSourceReportData)

struct DamageDealtTargetReportData {
    String id;
    float total = 0;
    List<DamageSourceReportData> damageSources;
};
DESCRIBED(DamageDealtTargetReportData)

// The damage that one character has dealt, by target and source.
struct DamageDealtReport {
    DamageDealtReport() = default;
    DamageDealtReport(const DamageEventLog& log, EntityId playerId);

    float total = 0, dps = 0;
    float time = 0; // seconds from the first event of the log to the last
    List<DamageDealtTargetReportData> targets;
};
DESCRIBED(DamageDealtReport)

} // namespace Kvd::DamageLogRecorder
