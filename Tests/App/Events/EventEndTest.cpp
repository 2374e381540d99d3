#include "App/Events/EventsTest.h"
#include "DailyBonus/DailyBonusModel.h"
#include "Records/Bots.h"
#include "Screens/ExchangeEvents/ExchangeEventsService.h"
#include "Shell/Dialogs/SoftRestart.h"

namespace {

struct EventEnd : EventsTest {
    void WinShift() {
        ASSERT_TRUE(Opens("HordeButton", "HordeEventWindow"));
        ClickOn("Start");
        ASSERT_TRUE(Enters()) << Shown().View();
        FinishRun();
        AnswerPopups();
    }
};

TEST_F(EventEnd, APlayerWhoComesBackIsPaidOnce) {
    WinShift();
    Give(Reviews, 20);
    Give("exchange_event_coin", 50);
    const int64_t brass = Brass(), amber = Balance("hc");

    popups.clear();
    Start(29);
    AnswerPopups();
    EXPECT_GT(Balance("hc"), amber) << "for the final rank";
    EXPECT_GE(Brass(), brass + 150 + 200) << "for the level of the pass and for the buttons";
    EXPECT_EQ(Balance("horde_event_01_coin") + Balance("exchange_event_coin") + Balance(Reviews), 0);
    EXPECT_EQ(Rules<HordeEventRules>().GetTotalProgress(Horde()), 0);
    EXPECT_EQ(popups["BattlePassExpiredWindowViewModel"], 1);
    EXPECT_EQ(popups["GenericRewardViewModel"], 4) << "for the season, the morning, the buttons and the Late Shift";

    const auto paid = std::pair(Brass(), Balance("hc"));
    popups.clear();
    Start(29);
    AnswerPopups();
    EXPECT_EQ(std::pair(Brass(), Balance("hc")), paid);
    EXPECT_EQ(popups["GenericRewardViewModel"], 0);
}

TEST_F(EventEnd, ARestartMayCutOffAnyOfItsWindows) {
    WinShift();
    Give(Reviews, 20);
    Give("exchange_event_coin", 50);
    Start(29);
    noOffers.Dispose();
    for (int i = 0; i < 8; i++) {
        PlayUntil([&] { return !IsInLobby(); }, 1.2);
        Play(0.3);
        (*game->GetRootScope().Resolve<DoSoftRestart>())();
        ASSERT_TRUE(PlayUntil([&] { return game->GetMetaScope() != nullptr; }, 10));
        PlayUntil([&] { return !IsInLobby(); }, 1.2);
        Play(0.3);
        PressBack();
    }
}

TEST_F(EventEnd, ASeasonEndsWithItsRewardBeforeTheNextBegins) {
    Give(Reviews, 20);
    Skip(28 * TimeSpan::Day);
    for (const char* window :
        {"BattlePassExpiredWindowViewModel", "GenericRewardViewModel", "BattlePassIntroWindowViewModel"}) {
        EXPECT_TRUE(PlayUntil([&] { return TopDialog() == window; }, 1)) << window << " " << Shown().View();
        Play(0.5);
        PressBack();
    }
}

TEST_F(EventEnd, ADeviceThatWakesAnnouncesNoEventThatIsOver) {
    using Kvd::ExchangeEvents::Presentation::ExchangeEventsService;
    const std::unique_ptr<ExchangeEventsService> service(
        Jub::DI::Construct<ExchangeEventsService>(*game->GetMetaScope()));
    now = now + 30 * TimeSpan::Day;
    Get<Meta::TimeManager>()->ResetValidTime();
    noOffers.Dispose();
    service->Execute();
    Play(0.5);
    EXPECT_FALSE(game->HasFailed());
}

TEST_F(EventEnd, TheLastCallComesAtZeroAndPaysTheRank) {
    WinShift();
    ASSERT_TRUE(Opens("HordeButton", "HordeEventWindow"));
    Skip(Rules<HordeEventRules>().GetTimeToEventFinish(Horde()) - 5 * TimeSpan::Second);
    EXPECT_TRUE(Reads("5 s"));
    now = now + 3 * TimeSpan::Second;
    Play(1.5);
    EXPECT_TRUE(Reads("2 s"));
    now = now + 3 * TimeSpan::Second;
    ASSERT_TRUE(PlayUntil([&] { return Reads("Your final place"); }, 10)) << Shown().View();
    const int64_t amber = Balance("hc");
    ASSERT_TRUE(Opens("ClaimRank", "GenericReward"));
    const int64_t paid = Balance("hc");
    EXPECT_GT(paid, amber);
    Skip(2 * TimeSpan::Day);
    EXPECT_EQ(Balance("hc"), paid);
}

TEST_F(EventEnd, ARunAtTheLastMomentCountsForAClaimRightAfterIt) {
    WinShift();
    const auto& rules = Rules<HordeEventRules>();
    const int64_t rank = *rules.GetFinalRank(Horde());
    ASSERT_TRUE(Opens("HordeButton", "HordeEventWindow"));
    ClickOn("Start");
    ASSERT_TRUE(Enters()) << Shown().View();
    for (int i = 0; i < 300; i++) Run().IncEnemiesKilledCount(Record<BotAssemblyRef>("mob_runner"));
    FinishRun();
    EXPECT_LT(*rules.GetFinalRank(Horde()), rank);
}

TEST_F(EventEnd, AHeroWhoFallsAfterTheShiftIsPromisedNoPoints) {
    ASSERT_TRUE(Opens("HordeButton", "HordeEventWindow"));
    ClickOn("Start");
    ASSERT_TRUE(Enters()) << Shown().View();
    EndRoom(RoomEndReasonTypes::Passed);
    Play(1);
    for (; Shown().Contains("SelectAbility"); Play(0.5)) Tap(Digit(1));
    now = now + Rules<HordeEventRules>().GetTimeToEventFinish(Horde());
    Get<Meta::TimeManager>()->ResetValidTime();
    Hero().Get<HealthComponent>().health = 0;
    ASSERT_TRUE(PlayUntil([&] { return Shown().Contains("HordeEventReviveScreen"); }, 10)) << Shown().View();
    Play(0.5);
    EXPECT_TRUE(Reads("Still to be won")) << "slips can still be spent";
    for (const Label* label : application.FindComponents<Label>())
        EXPECT_FALSE(label->Object().Path().Contains("HordeEventPointsReward")) << label->text().View();
}

TEST_F(EventEnd, AFindersFeeThatWasEarnedCanBeClaimedAtTheLastCall) {
    Give("exchange_event_coin", 100); // enough for the first
    Skip(11 * TimeSpan::Day);
    AnswerPopups();
    ASSERT_TRUE(Opens("ExchangeButton", "ExchangeEventWindow"));
    ClickOn("ChestsTab");
    EXPECT_FALSE(Reads("The errands are over"));
    const int64_t keys = Balance("mbox_key");
    ClickOn("Claim");
    Play(1);
    EXPECT_EQ(Balance("mbox_key"), keys + 1);
    PressBack();
    Play(1);
    EXPECT_TRUE(Reads("The errands are over"));
}

struct EventWindow {
    const char *button, *window, *tab;
};
struct EventEndUnderWindow : EventEnd, testing::WithParamInterface<EventWindow> {};

TEST_P(EventEndUnderWindow, LeavesAWayBackAndANewPeriodThatOpens) {
    const auto [button, window, tab] = GetParam();
    ASSERT_TRUE(Opens(button, window));
    if (tab) ClickOn(tab);
    Skip(12 * TimeSpan::Day);
    Skip(16 * TimeSpan::Day);
    AnswerPopups();
    EXPECT_TRUE(Opens(button, window));
}
INSTANTIATE_TEST_SUITE_P(Events, EventEndUnderWindow,
    testing::Values(EventWindow{"BattlePassButton", "BattlePassWindow", "Quests"},
        EventWindow{"BattlePassButton", "BattlePassWindow", "Boost"}, EventWindow{"ChallengeButton", "ChallengeWindow"},
        EventWindow{"TrialsButton", "TrialsWindow"}, EventWindow{"HordeButton", "HordeEventWindow", "BoardTab"},
        EventWindow{"HordeButton", "HordeEventWindow", "MilestonesTab"},
        EventWindow{"ExchangeButton", "ExchangeEventWindow", "ExchangeTab"}));

struct EventEndDuringRun : EventEnd, testing::WithParamInterface<EventWindow> {};

TEST_P(EventEndDuringRun, ItsResultDoesNotCountForTheNewPeriod) {
    const auto [button, window, tab] = GetParam();
    ASSERT_TRUE(Opens(button, window));
    if (tab) Choose(tab);
    Play(0.5);
    ClickOn("Start");
    ASSERT_TRUE(Enters()) << Shown().View();
    Skip(14 * TimeSpan::Day);
    FinishRun();
    AnswerPopups();
    EXPECT_EQ(Rules<HordeEventRules>().GetTotalProgress(Horde()), 0);
    ASSERT_TRUE(Opens(button, window));
    EXPECT_FALSE(Reads("Claim"));
}

TEST_P(EventEndDuringRun, ItsSaveIsResumedAndOutlastsTheEventWithoutError) {
    const auto [button, window, tab] = GetParam();
    ASSERT_TRUE(Opens(button, window));
    if (tab) Choose(tab);
    Play(0.5);
    ClickOn("Start");
    ASSERT_TRUE(Enters()) << Shown().View();
    const GameplayType type = Run().gameplayType;
    Start();
    ASSERT_EQ(Reads("You were not done"), type != GameplayType::HordeEvent) << "a run against the clock has no save";
    if (type == GameplayType::HordeEvent) return;
    Choose("Go on");
    ASSERT_TRUE(Enters()) << Shown().View();
    EXPECT_EQ(Run().gameplayType, type);

    Start(14);
    if (Reads("You were not done")) {
        Choose("Go on");
        ASSERT_TRUE(Enters()) << Shown().View();
        FinishRun();
    }
    AnswerPopups();
    ASSERT_TRUE(Opens(button, window));
    EXPECT_FALSE(Reads("Claim"));
}
INSTANTIATE_TEST_SUITE_P(Events, EventEndDuringRun,
    testing::Values(EventWindow{"ChallengeButton", "ChallengeWindow"},
        EventWindow{"TrialsButton", "TrialsWindow", "This week"}, EventWindow{"HordeButton", "HordeEventWindow"}));

TEST_F(EventEnd, DayAfterDayNoPopupComesMoreOftenThanAllowed) {
    const char* const wanted = std::getenv("ROOMFALL_DAYS");
    const int32_t fortnights = wanted ? std::atoi(wanted) / 14 : 1;
    Skip(12 * TimeSpan::Hour);
    AnswerPopups(); // what the first visit had too many of
    popups.clear();
    for (int32_t day = 0; day < 14 * fortnights && !HasFailure(); day++) {
        Skip(TimeSpan::Day);
        AnswerPopups();
    }
    EXPECT_EQ(popups["BattlePassIntroWindowViewModel"], fortnights / 2);
    EXPECT_EQ(popups["BattlePassExpiredWindowViewModel"], fortnights / 2);
    EXPECT_EQ(popups["HordeEventStartPopup"], fortnights);
    EXPECT_EQ(popups["ExchangeEventPopupViewModel"], fortnights);
}

} // namespace
