#include "Clocks/TimeManager.h"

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

} // namespace
} // namespace Kvd::Meta
