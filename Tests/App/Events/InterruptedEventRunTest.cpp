#include "App/Events/EventsTest.h"
#include "Session/GameplaySave.h"

namespace {

struct InterruptedEventRun : EventsTest {
    void PassFirstRoom(const char* button, const char* window, const char* tab = nullptr) {
        ASSERT_TRUE(Opens(button, window));
        if (tab) Choose(tab);
        Play(0.5);
        ClickOn("Start");
        ASSERT_TRUE(Enters()) << Shown().View();
        EndRoom(RoomEndReasonTypes::Passed);
    }
    void Resume() {
        Start();
        Choose("Go on");
        ASSERT_TRUE(Enters()) << Shown().View();
        EXPECT_EQ(Run().roomIndex, 1);
    }
};

TEST_F(InterruptedEventRun, AChallengeGoesOnUnderItsRulesForTheSameTicket) {
    PassFirstRoom("ChallengeButton", "ChallengeWindow");
    const int64_t tickets = Balance("challenge_ticket");
    ASSERT_NO_FATAL_FAILURE(Resume());
    EXPECT_EQ(Balance("challenge_ticket"), tickets);
    EXPECT_FALSE(Room().singleton.options().mutators.IsEmpty());
    FinishRun();
    ASSERT_TRUE(Shows("ChallengeWindow")) << Shown().View();
    EXPECT_TRUE(Opens("Claim", "GenericReward"));
}

TEST_F(InterruptedEventRun, AFloorOfTheLiftGoesOnAndIsPassed) {
    PassFirstRoom("TrialsButton", "TrialsWindow");
    ASSERT_NO_FATAL_FAILURE(Resume());
    FinishRun();
    ASSERT_TRUE(Shows("TrialsWindow")) << Shown().View();
    Choose("Staff attic");
    Play(0.5);
    EXPECT_TRUE(Opens("Claim", "GenericReward"));
}

TEST_F(InterruptedEventRun, AShiftCountsAsLostOnce) {
    PassFirstRoom("HordeButton", "HordeEventWindow");
    for (int32_t start = 0; start < 2; start++) {
        Start();
        AnswerPopups();
        EXPECT_EQ(Balance("horde_event_01_coin"), 4);
    }
}

TEST_F(InterruptedEventRun, AWonShiftStaysWonThoughTheTimeRunsOutAndTheHeroFalls) {
    PassFirstRoom("HordeButton", "HordeEventWindow");
    Play(1);
    for (; Shown().Contains("SelectAbility"); Play(0.5)) Tap(Digit(1)); // from the room that was left at once
    WinFight();
    Play(0.2);
    Room().game.Get<MissionTimerComponent>().time = 1;
    Hero().Get<HealthComponent>().health = 0;
    ASSERT_TRUE(PlayUntil([] { return Match().Has<MatchEndRequestedComponent>(); }, 10));
    EXPECT_EQ(Match().Get<MatchEndRequestedComponent>().roomEndReason, RoomEndReasonTypes::Passed);
}

struct ForeignRun : InterruptedEventRun {
    void Handle(const Diagnostics::LogRecord&) override {} // errors are expected
};

// As when the save of the player, but not his run, was copied from another computer.
TEST_F(ForeignRun, IsRefusedOnceAndLocksNobodyOut) {
    PassFirstRoom("HordeButton", "HordeEventWindow");
    const auto run = Get<Kvd::Meta::GameplaySave>()->Load();
    run->hordeEventMatchId = HordeEventMatchId(run->hordeEventMatchId->id + 1);
    Get<Kvd::Meta::GameplaySave>()->Save(*run);
    Start();
    ASSERT_TRUE(PlayUntil([&] { return game->HasFailed(); }, 10)) << Shown().View();
    Play(0.5);
    Choose("OK");
    EXPECT_TRUE(Shows("LandingScreen")) << Shown().View();
    EXPECT_FALSE(game->HasFailed());
}

struct InterruptedMode {
    const char *button, *window, *tab;
};
struct InterruptedUntilTheEnd : InterruptedEventRun, testing::WithParamInterface<InterruptedMode> {};

TEST_P(InterruptedUntilTheEnd, TheRunIsPaidInTheNextPeriodAndNotOffered) {
    const auto [button, window, tab] = GetParam();
    PassFirstRoom(button, window, tab);
    Start(14);
    ASSERT_NO_FATAL_FAILURE(TakeResult());
    EXPECT_TRUE(Shows("LandingScreen")) << Shown().View();
    AnswerPopups();
    EXPECT_EQ(Rules<HordeEventRules>().GetTotalProgress(Horde()), 0);
    EXPECT_TRUE(Opens(button, window));
}
INSTANTIATE_TEST_SUITE_P(Events, InterruptedUntilTheEnd,
    testing::Values(InterruptedMode{"ChallengeButton", "ChallengeWindow"},
        InterruptedMode{"TrialsButton", "TrialsWindow", "This week"},
        InterruptedMode{"HordeButton", "HordeEventWindow"}));

} // namespace
