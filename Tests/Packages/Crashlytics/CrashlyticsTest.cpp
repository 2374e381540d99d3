#include "Crashlytics/CrashlyticsAggregator.h"
#include "Crashlytics/CrashlyticsRegistrator.h"
#include "Crashlytics/DeferredCrashlytics.h"
#include "Crashlytics/LocalCrashlytics.h"
#include "Files/Folders.h"
#include "Support/ExpectedLog.h"
#include "Support/TempFolder.h"
#include "Support/WaitFor.h"
#include "Tasks/Workers.h"
#include "Text/ToText.h"

#include <gtest/gtest.h>
#include <signal.h>

#include <barrier>
#include <thread>

using namespace Kvd::Crashlytics;

namespace {

struct Sink : CrashlyticsRelay {
    explicit Sink(std::string name, bool failsToStart = false) : name(std::move(name)), failsToStart(failsToStart) {}

    Async<> Initialize(CancellationToken) override {
        co_await started.Task();
        if (failsToStart) throw IOException("No service");
    }
    void Relay(Call) override {
        calls++;
        if (failsAlways) throw IOException("Full");
    }

    std::string name;
    bool failsToStart, failsAlways = false;
    Completion<> started;
    int calls = 0;
};

} // namespace

TEST(CrashlyticsTest, CallsWaitForTheStartAndReachWhoeverHasStarted) {
    const Tests::ExpectedLog log{"No service", "A crash reporter failed"};
    const auto good = std::make_shared<Sink>("good"), bad = std::make_shared<Sink>("bad", true),
               weak = std::make_shared<Sink>("weak");
    weak->failsAlways = true;
    DeferredCrashlytics crashlytics(
        std::make_shared<CrashlyticsAggregator>(std::vector<std::shared_ptr<ICrashlytics>>{weak, bad, good}));
    crashlytics.SetKeyValue("BuildTag", "7");
    const Async<> start = crashlytics.Initialize({});
    crashlytics.Breadcrumbs("Early");
    EXPECT_EQ(good->calls, 0);

    for (const auto& sink : {good, bad, weak}) sink->started.SetResult();
    Tests::WaitFor(start);
    start.Result();
    EXPECT_EQ(good->calls, 2);
    crashlytics.Breadcrumbs("Late");
    EXPECT_EQ(good->calls, 3);
    EXPECT_EQ(weak->calls, 3);
    EXPECT_EQ(bad->calls, 0);
}

class LocalCrashlyticsTest : public testing::Test {
protected:
    LocalCrashlyticsTest() {
        Folders::SetCurrent({.data = folder.Path()});
        RegisterCrashlytics(container.Scope("root"));
        scope = container.OpenScope("root");
    }
    ~LocalCrashlyticsTest() override { scope->Dispose(); }

    std::shared_ptr<ICrashlytics> Start() {
        auto crashlytics = scope->Resolve<ICrashlytics>();
        crashlytics->Initialize({}).Detach();
        crashlytics->SetUserIdentifier("player 7");
        crashlytics->SetKeyValue("BuildTag", "QEL_12");
        return crashlytics;
    }
    // The only one.
    String Report() const {
        const List<String> reports = Files::Below(folder / "CrashReports");
        return reports.Count() == 1 ? Files::Read(reports[0])
                                    : Bytes("Not one, but several: ") + folder.Names().CString();
    }

    Tests::TempFolder folder;
    Jub::DI::Container container;
    std::shared_ptr<Jub::DI::IConfigurableScope> scope;
};

TEST_F(LocalCrashlyticsTest, AReportHoldsTheErrorAndWhatLedToIt) {
    const auto crashlytics = Start();
    crashlytics->SetAdditionDataProvider([] { return "[Frame: 5]"; });
    for (int i = 0; i < 5000; i++) crashlytics->Breadcrumbs("A step of some length " + ToText(i));
    const auto analytics = scope->Resolve<ICrashlyticsAnalytics>();
    analytics->LogEvent("unseen", {});
    analytics->Initialize("player 7", true);
    analytics->LogEvent("level_end", {{"stars", 3}});
    crashlytics->LogException(std::make_exception_ptr(IOException("The save is gone")));
    Workers::Finish();

    const String report = Report();
    EXPECT_TRUE(report.StartsWith("Engine::IOException: The save is gone\n")) << report.Substring(0, 200).View();
    EXPECT_TRUE(report.Contains("\n\nPlayer: player 7\nBuildTag: QEL_12\n\nA step"));
    EXPECT_TRUE(report.EndsWith("length 4999 [Frame: 5]\nlevel_end {\"stars\":3} [Frame: 5]\n"));
    EXPECT_FALSE(report.Contains("length 0 "));
    EXPECT_LT(report.Length(), 1 << 17);
}

// Runs before all others, while there is no other thread that the dying process would miss.
using LocalCrashlyticsDeathTest = LocalCrashlyticsTest;
TEST_F(LocalCrashlyticsDeathTest, ACrashLeavesAReport) {
    const auto crash = [this] {
        Start()->Breadcrumbs("The last step");
        abort();
    };
    EXPECT_DEATH(crash(), "");
    const String report = Report();
    EXPECT_TRUE(report.StartsWith("The program gave up\n")) << report.View();
    EXPECT_TRUE(report.Contains("abort"));
    EXPECT_TRUE(report.EndsWith("\nPlayer: player 7\nBuildTag: QEL_12\n\nThe last step\n")) << report.View();
}

TEST_F(LocalCrashlyticsDeathTest, ItIsWholeWhenSeveralThreadsCrashAtOnce) {
    const auto crash = [this] {
        signal(SIGSEGV, SIG_DFL); // the sanitizer takes its time
        Start()->Breadcrumbs("The last step");
        std::barrier together(8);
        std::vector<std::jthread> threads;
        for (int i = 0; i < 8; i++)
            threads.emplace_back([&] {
                together.arrive_and_wait();
                raise(SIGSEGV);
            });
    };
    EXPECT_DEATH(crash(), "");
    EXPECT_TRUE(Report().EndsWith("\nThe last step\n")) << Report().View();
}

TEST_F(LocalCrashlyticsDeathTest, EndlessCallsLeaveAReport) {
    static volatile int depth = 0;
    static void (*volatile call)() = [] {
        call();
        depth = depth + 1;
    };
    const auto crash = [this] {
        Start()->Breadcrumbs("The last step");
        call();
    };
    EXPECT_DEATH(crash(), "");
    EXPECT_TRUE(Report().EndsWith("\nThe last step\n")) << Report().View();
}
