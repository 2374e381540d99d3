#include "App/Events/EventsTest.h"
#include "Screens/Runs/GameplayStarters.h"
#include "ScriptedPlayer/ScriptedMetaPlayer.h"

namespace {

struct FirstFortnight : EventsTest {
    void SetUp() override {
        skipsTutorial = false;
        frameTime = 0.1;
    }
    void PlayRun(bool isWon) {
        const Roomfall::ScriptedMetaPlayer player(*game->GetMetaScope());
        Get<ICommonGameplayStarter>()->Start(player.ChooseRegion(), 1).Detach();
        ASSERT_TRUE(Enters()) << Shown().View();
        for (int32_t room = 1; !Shown().Contains("MissionResult"); room++)
            EndRoom(isWon || room < 4 ? RoomEndReasonTypes::Passed : RoomEndReasonTypes::Lose);
        TakeResult();
        AnswerPopups();
        for (int32_t i = 0; i < 60 && Pointer(); i++) FollowHint(); // through the lesson
    }
};

// Prints what opens by itself each morning.
TEST_F(FirstFortnight, MostMorningsHaveOneWindowBesidesTheWakeUpCall) {
    int32_t crowdedMornings = 0, offers = 0;
    for (int32_t day = 1; day <= 14; day++, now = now + TimeSpan::Day) {
        Start();
        if (day == 1) {
            ASSERT_TRUE(Enters());
            EndRoom(RoomEndReasonTypes::Passed);
        }
        offers += popups["StoreOfferDialogViewModel"];
        popups.clear();
        AnswerPopups();
        int32_t count = -2; // the wake-up call and its reward
        std::cout << "Day " << day << ":";
        for (const auto& [window, times] : popups) {
            count += times;
            std::cout << " " << window;
        }
        std::cout << std::endl;
        crowdedMornings += count > 1;
        ASSERT_NO_FATAL_FAILURE(PlayRun(day % 2 == 0));
        EXPECT_EQ(popups["DailyBonusWindowViewModel"], 1) << "The first one waits for the first run";
    }
    EXPECT_LE(crowdedMornings, 3);
    EXPECT_EQ(offers, 2) << "The second region brings two, and each is announced before it ends";
}

} // namespace
