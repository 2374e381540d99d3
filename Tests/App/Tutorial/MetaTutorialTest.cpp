#include "App/GameTest.h"
#include "Core/MatchState.h"
#include "Records/Currencies.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Run/EcsGameplay.h"
#include "Screens/Runs/GameplayStarters.h"
#include "Screens/Tutorial/Nodes/MetaWindow.h"
#include "Screens/Tutorial/TutorialBehaviorTreeAgent.h"
#include "ScriptedPlayer/ScriptedPlayer.h"
#include "Settings/LocalClientPrefs.h"
#include "Shell/Common/TutorialPointer.h"
#include "Tasks/Workers.h"

namespace {

using Gameplay::EcsGameplay;
using Kvd::Ibo::UI::Meta::TutorialPointer;

struct MetaTutorialTest : GameTest {
    MetaTutorialTest() { skipsTutorial = false; }
    void Handle(const Diagnostics::LogRecord& record) override {
        if (record.level >= Diagnostics::LogLevel::Error && expectsErrors)
            errors = errors + record.message;
        else
            GameTest::Handle(record);
    }

    template<class T> std::shared_ptr<T> Get() { return game->GetMetaScope()->Resolve<T>(); }
    template<class T> Ref<T> Record(const String& id) { return Get<IReference>()->Get<T>(EntityRefId(id)); }
    int64_t Amount(const char* currency) {
        return Get<PlayRules>()->Get<CurrencyRules>().GetQuantity(Record<CurrencyRef>(currency));
    }
    bool IsFinished(const String& step) {
        return Get<TutorialModel>()->rules.HasFinishedTutorialStep(Record<TutorialMetaStepRef>("tutorial_meta_" + step));
    }

    void Frames(int32_t count, double seconds = 0.1) {
        while (count--) {
            Workers::Finish();
            application.RunFrame(seconds);
        }
    }
    bool IsInRun() { return Get<MetaNavigator>()->isGameplayStarted(); }
    const TutorialPointer* Pointer() const {
        for (const auto* pointer : application.FindComponents<TutorialPointer>())
            if (pointer->IsPointing()) return pointer;
        return nullptr;
    }

    // Presses what the hand points at. Without a hand it closes whatever has opened over the page.
    void FollowHint() {
        Frames(6);
        if (Pointer())
            Click(Pointer()->Center());
        else if (!IsPlayerIdle(Root(), *Get<MetaNavigator>()))
            PressBack();
    }
    testing::AssertionResult FollowHintsThrough(const char* step) {
        for (int32_t i = 0; i < 80 && !IsFinished(step); i++) FollowHint();
        return testing::AssertionResult(IsFinished(step)) << step << " is open; shown: " << Shown().View();
    }

    // Wins each room of the run at once, and leaves the result screen.
    void WinRun() {
        for (int32_t i = 0; i < 300 && IsInRun(); i++) {
            Frames(2);
            if (Shown().Contains("MissionResult"))
                PressBack();
            else if (EcsGameplay::Current())
                Gameplay::RequestMatchEnd(EcsGameplay::Current()->contexts.singleton, RoomEndReasonTypes::Passed);
        }
        ASSERT_FALSE(IsInRun()) << Shown().View();
    }
    void PlayAndWin(const char* region) {
        Get<Kvd::Meta::ICommonGameplayStarter>()->Start(Record<RegionRef>(region), 1).Detach();
        WinRun();
    }
    void StartAndWinTheFirstRegion() {
        Start();
        WinRun();
        ASSERT_TRUE(FollowHintsThrough("welcome"));
        WinRun();
    }

    bool expectsErrors = false;
    String errors = "";
};

} // namespace

TEST_F(MetaTutorialTest, TheHintsLeadFromAnEmptySaveToTheLastStep) {
    Start();
    auto& player = application.LastingScene().Add("ScriptedPlayer").AddComponent<Roomfall::ScriptedPlayer>();
    for (int32_t i = 0; i < 3000 && IsInRun(); i++) Frames(1, 1.0 / 30);
    player.enabled(false);
    ASSERT_TRUE(Get<Kvd::Ibo::LocalClientPersistentSettings>()->IsGameplayTutorialPassed());

    ASSERT_TRUE(FollowHintsThrough("welcome"));
    WinRun();
    for (const char* step : {"equipment", "equipment_upgrade", "store_mystery_box"}) ASSERT_TRUE(FollowHintsThrough(step));
    EXPECT_EQ(Amount("mbox_key"), 0);
    EXPECT_FALSE(IsFinished("talents"));

    while (!Get<TutorialModel>()->rules.IsTutorialConditionMet(Record<TutorialMetaStepRef>("tutorial_meta_armory")))
        ASSERT_NO_FATAL_FAILURE(PlayAndWin("region_01"));
    for (const char* step : {"talents", "quests", "armory", "afk_reward"}) ASSERT_TRUE(FollowHintsThrough(step));
    EXPECT_EQ(Get<PlayerTalentsModel>()->rules.GetTotalPurchaseCount(), 1);
}

TEST_F(MetaTutorialTest, AnInterruptedTutorialMatchStartsAgainAndPaysOnce) {
    Start();
    Frames(30);
    ASSERT_TRUE(IsInRun());
    Start();
    ASSERT_TRUE(IsInRun());
    EXPECT_EQ(Amount("mbox_key"), 0);
    WinRun();
    EXPECT_EQ(Amount("mbox_key"), 1);

    Start();
    EXPECT_FALSE(IsInRun());
    Get<Kvd::Meta::CommonGameplayStarter>()
        ->Start(Gameplay::GameplayState::Part::Tutorial, Record<RegionRef>("region_tutorial"), 1, nullptr)
        .Detach();
    WinRun();
    EXPECT_EQ(Amount("mbox_key"), 1);
}

TEST_F(MetaTutorialTest, QuittingAndTheBackKeyLoseNoStep) {
    StartAndWinTheFirstRegion();
    for (const char* step : {"equipment", "equipment_upgrade", "store_mystery_box"}) {
        for (int32_t i = 0; i < 40 && !Pointer(); i++) FollowHint();
        FollowHint();
        Frames(3);
        PressBack();
        Start();
        ASSERT_TRUE(FollowHintsThrough(step));
    }
}

TEST_F(MetaTutorialTest, AStepWhosePriceWasSpentEnds) {
    StartAndWinTheFirstRegion();
    ASSERT_TRUE(FollowHintsThrough("equipment_upgrade"));
    for (int32_t i = 0; i < 40 && !Pointer(); i++) FollowHint();
    ASSERT_FALSE(IsFinished("store_mystery_box"));
    Get<PlayRules>()->inventory.Take(InventoryItemsPrice::Create(Record<CurrencyRef>("mbox_key"), 1));
    const auto store = Get<PlayRules>();
    Frames(3);
    EXPECT_FALSE(Pointer());
}
