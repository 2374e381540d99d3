#include "GameTest.h"

#include "Crashlytics/ICrashlytics.h"
#include "Current/GameState.h"
#include "Files/Files.h"
#include "Platform/ThreadInfoService.h"
#include "Rules/ClientGameAnalytics.h"
#include "Settings/PersistentSettings.h"

using Kvd::Features::ThreadInfo::Runtime::ThreadInfoService;

TEST_F(GameTest, ADayBeginsWithItsBonus) {
    constexpr const char
        *landing = "LandingScreenContentViewModel BottomBarWindowViewModel TopBarWindowViewModel",
        *calendar =
            "LandingScreenContentViewModel BottomBarWindowViewModel TopBarWindowViewModel DailyBonusWindowViewModel";
    Start();
    EXPECT_EQ(Shown(), calendar) << "it opens by itself while there is something to claim";
    PressBack();
    EXPECT_TRUE(Shown().EndsWith("GenericRewardViewModel")) << "closing it claims the day";
    PressBack();
    EXPECT_EQ(Shown(), landing);
    PressBack();
    EXPECT_TRUE(Shown().EndsWith("GenericWindowViewModel")) << "it asks whether to leave";
    PressBack();
    EXPECT_EQ(Shown(), landing);
    EXPECT_FALSE(application.IsQuitting());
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
    EXPECT_THROW(game->Start().Result(), InvalidOperationException) << "it runs already";
}

TEST_F(GameTest, KeepsWhatIsDoneAfterTheClockWasSet) {
    Start();
    const String calendar = Shown();
    // Or the device has slept.
    now = now + TimeSpan::Day;
    for (int i = 0; i < 15; i++) RunFrame();
    EXPECT_EQ(Shown(), calendar);
    PressBack();
    PressBack();
    EXPECT_EQ(GetState().dailyBonusState.totalDayClaims, 1);
    now = now - TimeSpan::Day;
    for (int i = 0; i < 15; i++) RunFrame();
    const String after = Shown();
    Start();
    EXPECT_EQ(GetState().dailyBonusState.totalDayClaims, 1);
    EXPECT_EQ(Shown(), after) << "no day comes twice";
}

TEST_F(GameTest, RunsOnScreensOfAnySize) {
    Start();
    const auto resize = [this] {
        for (const Vector2 size : {Vector2(0, 0), {1, 1}, {3000, 20}, {20, 3000}, {7680, 4320}, {1280, 720}}) {
            input.screen = {int32_t(size.x), int32_t(size.y), 160, {0, 0, size.x, size.y}};
            for (int i = 0; i < 2; i++) RunFrame();
        }
    };
    resize();
    PressBack();
    resize();
    Click({640, 360}); // a press anywhere takes the reward
    for (int i = 0; i < 5; i++) RunFrame();
    EXPECT_EQ(Root().GetDialogsCount(), 3);
}

TEST_F(GameTest, SettingsTakeEffectAtOnceAndLast) {
    Start();
    game->GetMetaScope()->Resolve<Ibo::UI::Root::IPersistentSettings>()->fps().value(30);
    EXPECT_EQ(application.targetFrameRate, 30);
    application.targetFrameRate = 60;
    Start();
    EXPECT_EQ(application.targetFrameRate, 30);
}

TEST_F(GameTest, ASettingOutlivesAKillFiveSecondsAfterItsChange) {
    Start();
    game->GetMetaScope()->Resolve<Ibo::UI::Root::IPersistentSettings>()->fps().value(30);
    for (int i = 0; i < 50; i++) RunFrame();
    EXPECT_EQ(Preferences(Folders::Current().config + "/preferences").GetInt("fps"), 30);
}

TEST_F(GameTest, AReportTellsWhatLedToAnError) {
    Start();
    application.paused.value(true);
    const auto crashlytics = game->GetRootScope().Resolve<Kvd::Crashlytics::ICrashlytics>();
    game->GetMetaScope()->Resolve<IClientGameAnalytics>()->LogMilestoneEvent("an_hour");
    crashlytics->Breadcrumbs("A door fell");
    crashlytics->LogException(std::make_exception_ptr(FormatException("shut")));
    String report = "";
    while (!report.Contains("shut")) { // others may have work done, too
        ASSERT_TRUE(MainThread::WaitAndRunPosted(std::chrono::seconds(20)));
        for (const String& path : Files::Below(Folders::Current().data + "/CrashReports")) report = Files::Read(path);
    }
    for (const char* part : {"BuildTag: ", "Player: ", "an_hour {", "A door fell [Frame: "})
        EXPECT_TRUE(report.Contains(part)) << part << "\n" << report.View();
    EXPECT_TRUE(String(ThreadInfoService::Description()).EndsWith("[paused = True,]"));
}
