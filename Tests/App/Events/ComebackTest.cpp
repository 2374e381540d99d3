#include "App/Events/EventsTest.h"
#include "Quests/QuestRules.h"
#include "Screens/Campaign/ShowCampaigns.h"

namespace {

struct ComebackTest : EventsTest {
    // Closes what opens by itself, and returns how many of it advertise or ask.
    int32_t CountInvitations() {
        popups.clear();
        AnswerPopups();
        int32_t count = 0;
        for (const char* window :
            {"BattlePassIntroWindowViewModel", "NetPromoterScoreWindowViewModel", "StoreOfferDialogViewModel",
                "StoreChainOfferPopup", "StoreQueueBoxPopupViewModel", "StorePersistentTokenPopup",
                "ExchangeEventPopupViewModel", "HordeEventStartPopup", "SubscriptionWindowViewModel"})
            count += popups[window];
        return count;
    }
    int32_t CountAfter(TimeSpan absence) {
        now = now + absence;
        Start();
        return CountInvitations();
    }
};

TEST_F(ComebackTest, InvitationsWaitForTheNextStartAndThenComeAFewAtATime) {
    for (const int32_t days : {17, 30, 90}) {
        Give(Reviews, 300);
        EXPECT_EQ(CountAfter(days * TimeSpan::Day), 0) << days;
        EXPECT_EQ(popups["DailyBonusWindowViewModel"], 1) << days;
        EXPECT_EQ(popups["BattlePassExpiredWindowViewModel"], days > 17) << days;
        EXPECT_EQ(CountAfter(TimeSpan::Minute), 2) << days;
        EXPECT_GE(CountAfter(TimeSpan::Day), 1) << days;
    }
    EXPECT_EQ(CountAfter(30 * TimeSpan::Day), 0);
    Skip(12 * TimeSpan::Hour);
    EXPECT_GE(CountInvitations(), 1) << "the game has stayed open overnight";
}

TEST_F(ComebackTest, TheErrandForComingBackIsGivenOnce) {
    const auto isGiven = [&] {
        return Rules<QuestRules>().GetQuestId(Record<QuestRef>("quest_note_back")).has_value();
    };
    (*Get<ShowCampaigns>())(Record<RegionRef>("region_01"));
    ASSERT_TRUE(Shows("CampaignsScreen"));
    EnterRun();
    EndRoom(RoomEndReasonTypes::Lose);
    TakeResult();
    CountAfter(4 * TimeSpan::Day);
    EXPECT_TRUE(isGiven());
    Skip(2 * TimeSpan::Hour);
    EXPECT_TRUE(isGiven()) << "he is still at it";
    Skip(TimeSpan::Day);
    EXPECT_FALSE(isGiven()) << "the game has stayed open overnight";
}

struct NewPlayerComebackTest : ComebackTest {
    void SetUp() override {
        frameTime = 0.1;
        StartGame();
    }
};

TEST_F(NewPlayerComebackTest, AnOfferThatAnInterruptedRunHasEarnedWaitsToo) {
    WinRun();
    CloseResult();
    EnterRun();
    for (int i = 0; i < 4; i++) EndRoom(RoomEndReasonTypes::Passed);
    now = now + 30 * TimeSpan::Day;
    Start();
    Choose("Give up");
    Play(1);
    EXPECT_EQ(CountInvitations(), 0);
    CountAfter(TimeSpan::Minute);
    EXPECT_EQ(popups["StoreOfferDialogViewModel"], 1);
}

} // namespace
