#include "Clocks/TimeManager.h"

#include "Clocks/ServerTime.h"
#include "Scene/Application.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>

namespace Kvd::Meta {
namespace {

struct TimeManagerTest : testing::Test {
    TimeManager Make() {
        return {preferences, rules, [this] { return device; }};
    }
    void Pass(TimeSpan span) {
        device = device + span;
        application.RunFrame(0.1);
    }

    Application application;
    Tests::TempFolder folder;
    std::shared_ptr<Preferences> preferences = std::make_shared<Preferences>(folder / "preferences");
    std::shared_ptr<IRulesExecutionListener> rules = std::make_shared<IRulesExecutionListener>();
    DateTime device = DateTime(2026, 3, 1, 12, 0, 0, DateTimeKind::Utc);
};

TEST_F(TimeManagerTest, GoesOnFromTheServersTimeAndNeverBack) {
    TimeManager time = Make();
    const DateTime server(2026, 5, 1, 8);
    time.SetServerTime(server);
    Pass(TimeSpan::Minute);
    EXPECT_EQ(time.utcTime(), server + TimeSpan::Minute);
    device = device + TimeSpan::Hour;
    EXPECT_EQ(time.utcTime(), server + TimeSpan::Minute) << "it is the same frame";
    time.ResetValidTime();
    EXPECT_EQ(time.utcTime(), server + TimeSpan::Hour + TimeSpan::Minute);
    Pass(-TimeSpan::Day); // somebody has set the device's clock
    EXPECT_EQ(time.utcTime(), server + TimeSpan::Hour + TimeSpan::Minute);
    Pass(TimeSpan::Minute);
    const DateTime now = server + TimeSpan::Hour + 2 * TimeSpan::Minute;
    EXPECT_EQ(time.utcTime(), now);

    Disposable transaction = rules->BeginTransaction();
    Pass(TimeSpan::Minute);
    EXPECT_EQ(time.utcTime(), now);
    transaction.Dispose();
    EXPECT_EQ(time.utcTime(), now + TimeSpan::Minute);
}

TEST_F(TimeManagerTest, OnlyTheNextServersTimeTellsThatTheDevicesClockWasSet) {
    DeviceClock clock([this] { return device; });
    TimeSpan steady;
    clock.steady = [&] { return steady; };
    TimeManager time(preferences, rules, clock);
    const DateTime start = device;
    steady = TimeSpan::Minute;
    Pass(TimeSpan::Day);
    EXPECT_EQ(time.utcTime(), start + TimeSpan::Minute);
    time.SetServerTime(device);
    EXPECT_EQ(time.utcTime(), device);
}

TEST_F(TimeManagerTest, TrustInTheDeviceLastsBetweenRuns) {
    TimeManager time = Make();
    EXPECT_THROW(time.SetTimeOffset(TimeSpan::Day), InvalidOperationException);
    time.SetTrustDeviceTime(true);
    time.SetTimeOffset(TimeSpan::Day + 900 * TimeSpan::Millisecond);
    time.SetServerTime(DateTime(2030, 1, 1));
    EXPECT_EQ(time.utcTime(), device + TimeSpan::Day + 900 * TimeSpan::Millisecond);
    preferences = std::make_shared<Preferences>(folder / "preferences");
    EXPECT_EQ(Make().utcTime(), device + TimeSpan::Day);
    time.SetTrustDeviceTime(false);
    EXPECT_EQ(time.utcTime(), DateTime(2030, 1, 1));
    EXPECT_EQ(time.GetTimeOffset(), TimeSpan());
}

struct Publisher final : IServerTimeSource {
    const Observable<Answer>& answers() const override { return told; }
    void LoadServerData() override { requests++; }

    Subject<Answer> told;
    int32_t requests = 0;
};

TEST_F(TimeManagerTest, APublisherWhoIsSilentIsNotWaitedForLong) {
    Publisher publisher;
    const auto time = std::make_shared<TimeManager>(Make());
    const auto ask = [&] { return SyncServerTime(publisher, time, 5, {}); };
    const Async<DateTime> answered = ask();
    Pass(TimeSpan::Second);
    const DateTime server(2026, 5, 1, 8);
    publisher.told.OnNext({server, application.GetTime().unscaled - 2});
    ASSERT_TRUE(answered.IsCompleted());
    EXPECT_EQ(answered.Result(), server + 2 * TimeSpan::Second) << "the answer was two seconds old";

    const Async<DateTime> late = ask();
    application.RunFrame(4);
    EXPECT_FALSE(late.IsCompleted());
    application.RunFrame(2);
    ASSERT_TRUE(late.IsCompleted());
    EXPECT_EQ(late.Result(), device);
    EXPECT_EQ(publisher.requests, 2);
}

} // namespace
} // namespace Kvd::Meta
