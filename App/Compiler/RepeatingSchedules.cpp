#include "Compiler/RepeatingSchedules.h"

#include "Text/Format.h"
#include "Types/Describe.h"
#include "Types/DescribeValues.h"

namespace Kvd::Reference {

struct RepeatingSchedule {
    DateTime start, until; // no period starts at or after `until`
    int32_t everyDays = 0, forDays = 0;
};
DESCRIBED(RepeatingSchedule)
DESCRIBE(RepeatingSchedule, FIELDS(start, until, everyDays, forDays))

static std::string WritePeriods(const String& id, const RepeatingSchedule& schedule) {
    constexpr auto period = R"({{"scheduleRef": "{0}", "startDateTime": "{1:yyyy-MM-ddTHH:mm:ss}Z", )"
                            R"("endDateTime": "{2:yyyy-MM-ddTHH:mm:ss}Z"}})";
    std::string periods;
    for (DateTime start = schedule.start; start < schedule.until; start = start + schedule.everyDays * TimeSpan::Day) {
        if (!periods.empty()) periods += ",\n";
        periods += Format(period, id, start, start + schedule.forDays * TimeSpan::Day).View();
    }
    return periods;
}

AuthoredFile ExpandRepeatingSchedules(const AuthoredFile& file) {
    std::string records;
    for (const auto& [id, value] : file.Root().members) {
        const auto schedule = AuthoredReader(file).Read<RepeatingSchedule>(value);
        if (schedule.forDays < 1 || schedule.forDays > schedule.everyDays)
            file.Fail(value, "forDays must lie between 1 and everyDays.");
        if (!records.empty()) records += ",\n";
        records +=
            Format(R"("{0}": {{"@type": "ScheduleRef", "periods": [{1}]}})", id, WritePeriods(id, schedule)).View();
    }
    return AuthoredFile(file.Name(), "{" + records + "}");
}

} // namespace Kvd::Reference
