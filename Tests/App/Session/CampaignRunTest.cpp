#include "App/GameTest.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Session/GameplaySave.h"
#include "Ui/Label.h"

namespace {

struct CampaignRunTest : GameTest {
    void SetUp() override {
        Start();
        PressBack();
        PressBack();
        fullEnergy = Energy();
    }

    template<class T> std::shared_ptr<T> Get() { return game->GetMetaScope()->Resolve<T>(); }
    int64_t Energy() {
        return Get<PlayRules>()->Get<CurrencyRules>().GetQuantity(Get<PlayRules>()->configRef.currencyEnergy);
    }
    void WaitFor(const char* dialog, bool isShown = true) {
        for (int i = 0; i < 600 && Shown().Contains(dialog) != isShown; i++) RunFrame();
        ASSERT_EQ(Shown().Contains(dialog), isShown) << dialog << " in: " << Shown().View();
        for (int i = 0; i < 5; i++) RunFrame();
    }
    void Choose(const char* caption) {
        const auto labels = application.FindComponents<Label>();
        const auto label = std::ranges::find(labels, caption, [](const Label* each) { return each->text(); });
        ASSERT_NE(label, labels.end()) << caption;
        const auto corners = (*label)->Object().GetComponent<RectTransform>()->WorldCorners();
        Click(Vector2((corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2));
        for (int i = 0; i < 5; i++) RunFrame();
    }
    void EnterRun(const char* caption) {
        Choose(caption);
        WaitFor("LoadingWithProgressBar", false);
        ASSERT_FALSE(Shown().Contains("LandingScreen"));
    }
    // Ends the program in the first room, with the save changed as given, and starts it again.
    void Interrupt(const std::function<void(Gameplay::GameplayState&)>& change) {
        EnterRun("Go up");
        const auto saved = Get<Meta::GameplaySave>()->Load();
        ASSERT_TRUE(saved);
        change(*saved);
        Get<Meta::GameplaySave>()->Save(*saved);
        Start();
    }

    int64_t fullEnergy = 0;
};

TEST_F(CampaignRunTest, AResumedRunCostsNoMoreEnergy) {
    Interrupt([](auto&) {});
    const int64_t paidOnce = Energy();
    EXPECT_LT(paidOnce, fullEnergy);
    EnterRun("Go on");
    EXPECT_EQ(Energy(), paidOnce);
    EXPECT_EQ(Get<Meta::GameplaySave>()->Load()->gameplayRestoreCount, 1);
}

TEST_F(CampaignRunTest, ADeclinedRunLeadsToTheLandingScreen) {
    Interrupt([](auto&) {});
    Choose("Cancel");
    WaitFor("LandingScreen");
    EXPECT_FALSE(Get<Meta::GameplaySave>()->Load());
}

TEST_F(CampaignRunTest, AFinishedRunIsPaidOnceEvenIfItsSaveSurvives) {
    const auto brass = [&] {
        return Get<PlayRules>()->Get<CurrencyRules>().GetQuantity(Get<PlayRules>()->configRef.currencySc);
    };
    const int64_t before = brass();
    String packed;
    Interrupt([&](Gameplay::GameplayState& run) {
        run.isGameplayFinished = true;
        run.lastRoomEndReason = Gameplay::RoomEndReasonTypes::Lose;
        run.bonusCurrency = 100;
        packed = Get<Meta::GameplaySave::StatePacker>()->Pack(run);
    });
    WaitFor("LandingScreen");
    const int64_t paidOnce = brass();
    EXPECT_GE(paidOnce, before + 100);

    Get<Meta::GameplaySave>()->Save(Get<Meta::GameplaySave::StatePacker>()->Unpack<Gameplay::GameplayState>(packed));
    Start();
    WaitFor("LandingScreen");
    EXPECT_EQ(brass(), paidOnce);
    EXPECT_FALSE(Get<Meta::GameplaySave>()->Load());
}

} // namespace
