#include "EventsCalendar/EventsCalendarRules.h"

#include "Current/Trials.h"
#include "Records/HordeEvents.h"
#include "Records/Schedules.h"
#include "Records/Trials.h"
#include "TestGame/TestGame.h"
#include "Text/Format.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

TEST(EventsCalendar, HasWhatIsStillToCome) {
    TestRecords records;
    const DateTime begin = DateTime(2026, 1, 1);
    auto& schedule = records.Add<ScheduleRef>("schedule");
    for (const int32_t day : {0, 7}) {
        auto& period = records.Add<SchedulePeriodRef>(("day" + std::to_string(day)).c_str());
        period.startDateTime = begin + day * TimeSpan::Day;
        period.endDateTime = period.startDateTime + 3 * TimeSpan::Day;
        schedule.periods.Add(&period);
    }
    records.Add<HordeEventRef>("horde").scheduleRef = &schedule;
    auto& timer = records.Add<TimerTaskRef>("timer");
    timer.timerTimeSpan = 3 * TimeSpan::Hour;
    auto& weekly = records.Add<TrialsChapterRef>("weekly");
    auto& permanent = records.Add<TrialsChapterRef>("permanent");

    TestGame game(std::make_shared<IReference>(std::move(records.records), ""));
    using Features::Trials::Rules::TrialsChapterState;
    TrackedTable<TrialsChapterState> chapters(game.rules.state);
    chapters.GetOrAdd(&TrialsChapterState::chapterRef, &permanent);
    chapters.GetOrAdd(&TrialsChapterState::chapterRef, &weekly)
        .Set(&TrialsChapterState::updateTask, game.rules.taskRules.Start(&timer));

    const auto eventsAt = [&](DateTime now) {
        game.clock->now = now;
        String events = "";
        for (const auto& event : game.rules.Get<EventsCalendarRules>().GetEvents())
            events = events + Format("{0} {1} {2}\n", event.eventId, event.eventType,
                                  DateTime::FromUnixMilliseconds(event.startTimeMs) - begin);
        return events;
    };
    EXPECT_EQ(eventsAt(begin + TimeSpan::Hour), "horde HordeEventRef 7.00:00:00\nweekly TrialsChapterRef 03:00:00\n");
    EXPECT_EQ(
        eventsAt(begin + 7 * TimeSpan::Day), "horde HordeEventRef 7.00:00:00\nweekly TrialsChapterRef 03:00:00\n");
}

} // namespace Kvd::Test
