#include "GameTest.h"

#include "Crashlytics/ICrashlytics.h"
#include "Files/Files.h"
#include "Platform/ThreadInfoService.h"
#include "Settings/PersistentSettings.h"

using Kvd::Features::ThreadInfo::Runtime::ThreadInfoService;

TEST_F(GameTest, ADayBeginsWithItsBonus) {
    constexpr const char *landing = "LandingScreenContentViewModel TopBarWindowViewModel",
                         *calendar = "LandingScreenContentViewModel TopBarWindowViewModel DailyBonusWindowViewModel";
    Start();
    EXPECT_EQ(Shown(), calendar) << "it opens by itself while there is something to claim";
    PressBack();
    EXPECT_EQ(Shown(), "GenericRewardViewModel") << "closing it claims the day";
    PressBack();
    EXPECT_EQ(Shown(), landing);
    PressBack();
    EXPECT_EQ(Shown(), landing) << "there is nothing to go back to";
    ClickOn("DailyBonusButton");
    EXPECT_EQ(Shown(), calendar);

    Start();
    EXPECT_EQ(Shown(), landing) << "the day was claimed before the game ended";
    Start(1);
    EXPECT_EQ(Shown(), calendar);
}

TEST_F(GameTest, GoesOnWhereItEnded) {
    Start();
    const DateTime begun = GetState().creationTime;
    now = now + TimeSpan::Day;
    Start();
    EXPECT_EQ(GetState().creationTime, begun);
    EXPECT_EQ(game->GetMetaScope()->Resolve<PlayRules>()->utcTime(), now);
    Start(2);
    EXPECT_EQ(game->GetMetaScope()->Resolve<PlayRules>()->utcTime(), now + 2 * TimeSpan::Day);
}

TEST_F(GameTest, SettingsTakeEffectAtOnceAndLast) {
    Start();
    game->GetMetaScope()->Resolve<Ibo::UI::Root::IPersistentSettings>()->fps().value(30);
    EXPECT_EQ(application.targetFrameRate, 30);
    application.targetFrameRate = 60;
    Start();
    EXPECT_EQ(application.targetFrameRate, 30);
}

TEST_F(GameTest, AReportTellsWhatLedToAnError) {
    Start();
    application.paused.value(true);
    const auto crashlytics = game->GetRootScope().Resolve<Crashlytics::ICrashlytics>();
    crashlytics->Breadcrumbs("A door fell");
    crashlytics->LogException(std::make_exception_ptr(FormatException("shut")));
    String report = "";
    while (!report.Contains("shut")) { // others may have work done, too
        ASSERT_TRUE(MainThread::WaitAndRunPosted(std::chrono::seconds(20)));
        for (const String& path : Files::Below(Folders::Current().data + "/CrashReports")) report = Files::Read(path);
    }
    for (const char* part : {"BuildTag: ", "Player: ", "A door fell [Frame: "})
        EXPECT_TRUE(report.Contains(part)) << part << "\n" << report.View();
    EXPECT_TRUE(String(ThreadInfoService::Description()).EndsWith("[paused = True,]"));
}
