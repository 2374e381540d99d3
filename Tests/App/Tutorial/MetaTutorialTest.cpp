#include "App/CampaignTest.h"
#include "ExchangeEvents/ExchangeEventsRules.h"
#include "Files/ContentFile.h"
#include "Files/Files.h"
#include "MetaCheats/CheatsModel.h"
#include "Records/Currencies.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"
#include "Screens/Runs/GameplayStarters.h"
#include "Screens/Tutorial/Nodes/MetaWindow.h"
#include "Screens/Tutorial/TutorialBehaviorTreeAgent.h"
#include "Session/CommonGameplayStarter.h"
#include "Settings/LocalClientPrefs.h"
#include "Shell/Common/AsksForAttention.h"
#include "Startup/StartOption.h"
#include "Text/Authored.h"
#include "Ui/CanvasGroup.h"

namespace {

struct MetaTutorialTest : CampaignTest {
    void SetUp() override {
        skipsTutorial = false;
        StartOption::ReadAll(std::array{"--cheats"});
    }
    void TearDown() override { StartOption::ReadAll({}); }
    void Handle(const Diagnostics::LogRecord& record) override {
        if (record.level >= Diagnostics::LogLevel::Error && expectsErrors)
            errors = errors + record.message;
        else
            GameTest::Handle(record);
    }

    template<class T> Ref<T> Record(const String& id) { return Get<IReference>()->Get<T>(EntityRefId(id)); }
    int64_t Amount(const char* currency) {
        return Get<PlayRules>()->Get<CurrencyRules>().GetQuantity(Record<CurrencyRef>(currency));
    }
    void Give(const char* item, int64_t count) {
        Get<Kvd::Features::Meta::Cheats::CheatsModel>()->Cheat_GiveItem(Record<InventoryRef>(item), count);
    }
    bool IsFinished(const String& step) {
        return Get<TutorialModel>()->rules.HasFinishedTutorialStep(
            Record<TutorialMetaStepRef>("tutorial_meta_" + step));
    }

    void Frames(int32_t count, double seconds = 0.1) {
        while (count--) {
            Workers::Finish();
            application.RunFrame(seconds);
        }
    }
    bool IsInRun() { return Get<MetaNavigator>()->isGameplayStarted(); }
    // Closes messages and other windows until the hand is shown.
    bool ReachesPointer() {
        for (int32_t i = 0; i < 40 && (Frames(6), !Pointer()); i++) FollowHint();
        return Pointer();
    }
    // Expects that no badge lights up from the first hand to the end of the step.
    testing::AssertionResult FollowHintsThrough(const char* step) {
        bool hasBegun = false;
        const Disposable watching = application.Frames(Phase::End).Subscribe([&] {
            hasBegun |= Pointer() != nullptr;
            if (!hasBegun || IsFinished(step)) return;
            for (const auto* badge : application.FindComponents<Kvd::Ibo::UI::Meta::AsksForAttention>())
                EXPECT_EQ(badge->Object().GetComponent<CanvasGroup>()->alpha(), 0) << badge->Object().Path().View();
        });
        for (int32_t i = 0; i < 80 && !IsFinished(step); i++) FollowHint();
        return testing::AssertionResult(IsFinished(step)) << step << " is open; shown: " << Shown().View();
    }
    // For a step that waits until the player opens its window.
    testing::AssertionResult FollowHintsAfterOpening(const char* step, const std::function<Async<>()>& open) {
        for (int32_t i = 0; i < 30; i++) FollowHint();
        if (IsFinished(step)) return testing::AssertionFailure() << step << " has not waited";
        open().Detach();
        Frames(15);
        return FollowHintsThrough(step);
    }

    // Wins each room of the run at once, and leaves the result screen.
    void FinishRun() {
        for (int32_t i = 0; i < 300 && IsInRun(); i++) {
            Frames(2);
            if (Shown().Contains("MissionResult"))
                PressBack();
            else if (IsInRoom())
                Gameplay::RequestMatchEnd(Room().singleton, RoomEndReasonTypes::Passed);
        }
        ASSERT_FALSE(IsInRun()) << Shown().View();
    }
    void PlayAndWin(const char* region) {
        Get<Kvd::Meta::ICommonGameplayStarter>()->Start(Record<RegionRef>(region), 1).Detach();
        FinishRun();
    }
    void StartAndWinTheFirstRegion() {
        Start();
        FinishRun();
        ASSERT_TRUE(FollowHintsThrough("welcome"));
        FinishRun();
    }
    void StartAndLoseInTheFirstRegion() {
        Start();
        FinishRun();
        ASSERT_TRUE(FollowHintsThrough("welcome"));
        ASSERT_TRUE(Enters());
        EndRoom(RoomEndReasonTypes::Passed);
        EndRoom(RoomEndReasonTypes::Lose);
        FinishRun();
    }

    // Each run is followed by one lesson.
    void FollowLessons(std::initializer_list<const char*> steps) {
        for (const char* step : steps) {
            ASSERT_NO_FATAL_FAILURE(PlayAndWin("region_01"));
            ASSERT_TRUE(FollowHintsThrough(step));
        }
    }
    // Goes on as after a run.
    void BeginVisit() {
        const Disposable run = Get<MetaNavigator>()->SetGameplayStarted();
        Frames(1);
    }

    BehaviourTreeOwner& Tree() const {
        const auto agents = application.FindComponents<Kvd::Tutorial::BehaviourTree::TutorialBehaviorTreeAgent>();
        return *agents.back()->Object().GetComponent<BehaviourTreeOwner>();
    }
    // Replaces the tutorial's tree, and returns the status of its first tick.
    NodeStatus RunTree(std::string_view tree) const {
        const AuthoredFile file("Tree", tree);
        auto root = AuthoredReader(file).Read<std::unique_ptr<BehaviourNode>>(file.Root());
        const BehaviourNode& node = *root;
        Tree().SetRoot(std::move(root));
        Tree().Restart();
        Tree().Tick();
        return node.status();
    }
    template<class T> T Variable(const char* name) const { return Tree().blackboard.TryFindVariable(name)->Get<T>(); }

    static constexpr const char* Backpack = "id_equipmentInventory_item_bellhop_pack_rarity_common_0";
    bool expectsErrors = false;
    String errors = "";
};

} // namespace

TEST_F(MetaTutorialTest, TheHintsLeadFromAnEmptySaveToTheLastStep) {
    Start();
    auto& player = AddScriptedPlayer();
    for (int32_t i = 0; i < 3000 && IsInRun(); i++) Frames(1, 1.0 / 30);
    player.enabled(false);
    ASSERT_TRUE(Get<Kvd::Ibo::LocalClientPersistentSettings>()->IsGameplayTutorialPassed());

    ASSERT_TRUE(FollowHintsThrough("welcome"));
    FinishRun();
    for (int32_t i = 0; i < 300 && !Pointer(); i++) {
        RunFrame();
        if (i % 12 == 11 && !Pointer() && !IsIdle()) PressBack();
    }
    RunFrame();
    ASSERT_TRUE(Pointer());
    const auto badges = application.FindComponents<Kvd::Ibo::UI::Meta::AsksForAttention>();
    EXPECT_FALSE(badges.empty());
    for (const auto* badge : badges) EXPECT_EQ(badge->Object().GetComponent<CanvasGroup>()->alpha(), 0);
    ASSERT_TRUE(FollowHintsThrough("equipment"));
    Frames(30);
    EXPECT_FALSE(Pointer() || Shown().Contains("MetaTutorialMessage")) << Shown().View();
    ASSERT_NO_FATAL_FAILURE(FollowLessons({"equipment_upgrade", "store_mystery_box"}));
    EXPECT_EQ(Amount("mbox_key"), 0);
    EXPECT_FALSE(IsFinished("talents"));

    while (!Get<TutorialModel>()->rules.IsTutorialConditionMet(Record<TutorialMetaStepRef>("tutorial_meta_armory")))
        ASSERT_NO_FATAL_FAILURE(PlayAndWin("region_01"));
    ASSERT_NO_FATAL_FAILURE(FollowLessons({"talents", "quests", "armory", "afk_reward"}));
    EXPECT_EQ(Get<PlayerTalentsModel>()->rules.GetTotalPurchaseCount(), 1);

    Give(Backpack, 3);
    Give("hc", 300);
    ASSERT_NO_FATAL_FAILURE(FollowLessons({"fusion", "hero"}));
    EXPECT_EQ(Get<EquipmentModel>()->rules.GetTotalFusionCount(), 1);

    now = now + 2 * TimeSpan::Day;
    Get<Meta::TimeManager>()->ResetValidTime();
    for (int32_t i = 0; i < 3; i++) Get<Kvd::Features::Meta::Cheats::CheatsModel>()->Cheat_CompleteRegion();
    ASSERT_NO_FATAL_FAILURE(PlayAndWin("region_01"));
    ASSERT_TRUE(FollowHintsAfterOpening("challenge", [&] { return (*Get<ShowChallengeWindow>())({}); }));
    ASSERT_TRUE(FollowHintsAfterOpening("trials", [&] { return (*Get<NavigateToTrialsWindow>())({}, {}); }));
    const int64_t coins = Amount("exchange_event_coin");
    ASSERT_TRUE(FollowHintsAfterOpening("exchange_event", [&] {
        return (*Get<ShowExchangeEvent>())(
            Get<PlayRules>()->Get<ExchangeEventsRules>().GetAllEvents()[0], ExchangeEventWindowTab::Quests, {});
    }));
    EXPECT_GT(Amount("exchange_event_coin"), coins);
}

TEST_F(MetaTutorialTest, ALostRunLeadsToTheFirstLevelOfTheHero) {
    ASSERT_NO_FATAL_FAILURE(StartAndLoseInTheFirstRegion());
    Give("sc", 300);
    ASSERT_EQ(Amount("hero_exp"), 20);
    Give("hero_exp", 20); // not enough for the second level, which the lesson must not wait for
    ASSERT_TRUE(FollowHintsThrough("defeat"));
    EXPECT_EQ(Amount("hero_exp"), 20);
}

TEST_F(MetaTutorialTest, TheLessonOnTrainingEndsWhenAnotherHeroIsHired) {
    ASSERT_NO_FATAL_FAILURE(StartAndLoseInTheFirstRegion());
    Give("sc", 300);
    ASSERT_TRUE(ReachesPointer());
    EXPECT_FALSE(IsFinished("defeat"));
    Give("id_hero_secretary", 1);
    Frames(3);
    EXPECT_TRUE(IsFinished("defeat"));
}

TEST_F(MetaTutorialTest, ARunIsFollowedByWhatIsDueAndThenByALessonThatNothingInterrupts) {
    ASSERT_NO_FATAL_FAILURE(StartAndWinTheFirstRegion());
    Get<Kvd::Features::Meta::Cheats::CheatsModel>()->Cheat_CompleteRegion();
    ASSERT_NO_FATAL_FAILURE(PlayAndWin("region_03"));
    for (const char* window :
        {"PlayerLevelUpFanfareViewModel", "CampaignActUnlockFanfareViewModel", "BattlePassIntroWindowViewModel",
            "DailyBonusWindowViewModel", "GenericRewardViewModel", "MetaTutorialMessageViewModel"}) {
        EXPECT_TRUE(PlayUntil([&] { return Shown().EndsWith(window); }, 1)) << window << " " << Shown().View();
        EXPECT_EQ(Root().dialogs().size(), 4) << "One at a time, over the page and its bars: " << Shown().View();
        Play(0.5);
        FindButton("Close") ? ClickOn("Close") : PressBack();
    }
    now = now + TimeSpan::Day; // the wake-up call is due
    Get<Meta::TimeManager>()->ResetValidTime();
    Play(3);
    EXPECT_TRUE(Pointer()) << Shown().View();
    EXPECT_EQ(Root().dialogs().size(), 3) << Shown().View();
}

TEST_F(MetaTutorialTest, TheHandIsWholeInAnyWindow) {
    using namespace UIElementIdFactory;
    skipsTutorial = true;
    StartGame();
    for (const Vector2 size : {Vector2(1280, 720), {800, 600}, {2560, 1080}, {640, 360}, {3840, 2160}})
        for (const UIElementId& element :
            {LandingScreenButtonStore(), LandingScreenButtonEquipment(), LandingScreenButtonHome(),
                LandingScreenButtonHeroes(), LandingScreenButtonArmory(), LandingScreenButtonCompaigns(),
                LandingScreenButtonAfkRewards(), LandingScreenButtonTalents(), BattlePassSingleButton()}) {
            input.screen = {int32_t(size.x), int32_t(size.y), 160, {0, 0, size.x, size.y}};
            const Disposable lesson = Get<MetaNavigator>()->HighlightElement(element);
            Frames(6);
            ASSERT_TRUE(Pointer()) << element.name;
            ExpectWholeHand(*Pointer());
        }
}

TEST_F(MetaTutorialTest, AnInterruptedTutorialMatchStartsAgainAndPaysOnce) {
    Start();
    Frames(30);
    ASSERT_TRUE(IsInRun());
    skipsTutorial = true;
    Start();
    EXPECT_FALSE(IsInRun());
    skipsTutorial = false;
    Start();
    ASSERT_TRUE(IsInRun());
    EXPECT_EQ(Amount("mbox_key"), 0);
    FinishRun();
    EXPECT_EQ(Amount("mbox_key"), 1);

    Start();
    EXPECT_FALSE(IsInRun());
    Get<Kvd::Meta::CommonGameplayStarter>()
        ->Start(Gameplay::GameplayState::Part::Tutorial, Record<RegionRef>("region_tutorial"), 1, nullptr)
        .Detach();
    FinishRun();
    EXPECT_EQ(Amount("mbox_key"), 1);
}

TEST_F(MetaTutorialTest, QuittingOnTheWayToTheLobbyKeepsTheTutorialsReward) {
    Start();
    ASSERT_TRUE(Enters());
    Gameplay::RequestMatchEnd(Room().singleton, RoomEndReasonTypes::Passed);
    ASSERT_TRUE(PlayUntil([&] { return Shown().Contains("Loading"); }, 30));
    Start();
    EXPECT_FALSE(IsInRun());
    EXPECT_EQ(Amount("mbox_key"), 1);
}

TEST_F(MetaTutorialTest, QuittingAndTheBackKeyLoseNoStep) {
    StartAndWinTheFirstRegion();
    for (const char* step : {"equipment", "equipment_upgrade", "store_mystery_box"}) {
        ASSERT_TRUE(ReachesPointer());
        FollowHint();
        Frames(3);
        PressBack();
        Start();
        ASSERT_TRUE(FollowHintsThrough(step));
        PlayAndWin("region_01");
    }
}

TEST_F(MetaTutorialTest, AStepEndsWhenItsPriceHasGoneOnSomethingElse) {
    StartAndWinTheFirstRegion();
    ASSERT_TRUE(FollowHintsThrough("equipment"));
    PlayAndWin("region_01");
    ASSERT_TRUE(ReachesPointer());
    const auto equipment = Get<EquipmentModel>();
    const EquipmentId taught = equipment->rules.GetEquippedItems()[0];
    Give(Backpack, 1);
    equipment->UpgradeLevelWhilePossible(equipment->rules.GetAll().Last());
    Frames(3);
    EXPECT_EQ(equipment->rules.GetUpgradeLevelIndex(taught), 0);
    EXPECT_TRUE(IsFinished("equipment_upgrade"));
}

TEST_F(MetaTutorialTest, AnItemUpgradedWithoutTheLessonEndsIt) {
    StartAndWinTheFirstRegion();
    ASSERT_TRUE(FollowHintsThrough("equipment"));
    const auto equipment = Get<EquipmentModel>();
    equipment->UpgradeLevel(equipment->rules.GetEquippedItems()[0]);
    for (int32_t i = 0; i < 2; i++) PlayAndWin("region_01");
    Give("sc", 10000);
    Give("part_backpack", 100);
    ASSERT_TRUE(ReachesPointer());
    EXPECT_TRUE(IsFinished("equipment_upgrade"));
    ASSERT_TRUE(FollowHintsThrough("store_mystery_box"));
}

TEST_F(MetaTutorialTest, WhoWearsAnItemAndHasHiredAHeroNeedsNoLessonOnThem) {
    StartAndWinTheFirstRegion();
    for (const char* step :
        {"equipment_upgrade", "store_mystery_box", "talents", "quests", "armory", "afk_reward", "fusion"})
        Get<TutorialModel>()->FinishMetaStep(Record<TutorialMetaStepRef>(String("tutorial_meta_") + step));
    const auto equipment = Get<EquipmentModel>();
    equipment->Equip(equipment->rules.GetAll()[0]);
    Give("id_equipmentInventory_item_bellhop_pack_rarity_rare_0", 1); // a better one
    Give("id_hero_secretary", 1);
    Give("hc", 1000); // enough for another hero
    BeginVisit();
    for (int32_t i = 0; i < 30; i++) {
        Frames(6);
        ASSERT_FALSE(Shown().Contains("MetaTutorialMessage"));
        if (!IsIdle()) PressBack();
    }
    EXPECT_TRUE(IsFinished("equipment"));
    EXPECT_TRUE(IsFinished("hero"));
}

TEST_F(MetaTutorialTest, WhatThePlayerHasFoundByHimselfNeedsNoLesson) {
    StartAndWinTheFirstRegion();
    while (!Get<TutorialModel>()->rules.IsTutorialConditionMet(Record<TutorialMetaStepRef>("tutorial_meta_armory")))
        ASSERT_NO_FATAL_FAILURE(PlayAndWin("region_01"));
    const auto finish = [&](const char* step) {
        if (!IsFinished(step))
            Get<TutorialModel>()->FinishMetaStep(Record<TutorialMetaStepRef>(String("tutorial_meta_") + step));
    };
    for (const char* step : {"equipment", "equipment_upgrade", "store_mystery_box"}) finish(step);
    BeginVisit();
    ASSERT_TRUE(ReachesPointer()); // to the talents, while he looks around
    const auto goBack = [&] {
        for (int32_t i = 0; i < 5 && !IsIdle(); i++) {
            Frames(6);
            PressBack();
        }
        Frames(6);
    };
    goBack();
    ClickOn("BattlePassButton");
    Frames(6);
    ClickOn("Quests");
    Frames(6);
    EXPECT_TRUE(Shown().Contains("QuestScreen")) << Shown().View();
    goBack();
    ClickOn("AfkRewardsButton");
    goBack();
    ClickOn("Armory");
    Frames(6);
    ClickOn("Home");
    EXPECT_FALSE(IsFinished("talents"));
    finish("talents");
    for (int32_t visit = 0; visit < 3; visit++) {
        BeginVisit();
        Frames(30);
        EXPECT_FALSE(Pointer() || Shown().Contains("MetaTutorialMessage")) << Shown().View();
        goBack(); // from the wake-up call
    }
}

TEST_F(MetaTutorialTest, ALessonThatThePlayerLeavesForARunDoesNotComeAgain) {
    StartAndWinTheFirstRegion();
    ASSERT_TRUE(ReachesPointer());
    EXPECT_FALSE(IsFinished("equipment"));
    PlayAndWin("region_01");
    EXPECT_TRUE(IsFinished("equipment"));
}

TEST_F(MetaTutorialTest, TheFrontDeskSpeaksOnce) {
    Start();
    FinishRun();
    ASSERT_TRUE(ReachesPointer());
    Start();
    for (int32_t i = 0; i < 60 && !Pointer(); i++) {
        Frames(1);
        ASSERT_FALSE(Shown().Contains("MetaTutorialMessage"));
    }
    EXPECT_TRUE(Pointer()) << Shown().View();
    EXPECT_FALSE(IsFinished("welcome"));
}

TEST_F(MetaTutorialTest, ABrokenTreeIsNamedAndTheGameGoesOn) {
    expectsErrors = true;
    const Tests::TempFolder content;
    MountContent(content.Path());
    const Disposable mounted([&] { UnmountContent(content.Path()); });
    for (const char* tree : {"{", R"({"@type": "TutorialSequencer", "tutorialName": "no_such_step"})",
             R"({"@type": "BtTutorialIsOnPageNode", "window": "Attic"})",
             R"({"@type": "BtTutorialShowStoreProduct"})"}) {
        Files::Write(content / "Tutorial/Tree.json", tree);
        Start();
        FinishRun();
        errors = "";
        Start();
        Frames(10);
        EXPECT_TRUE(errors.Contains("The behaviour tree Tutorial/Tree has failed")) << tree;
        EXPECT_TRUE(Shown().Contains("LandingScreen")) << tree;
        EXPECT_FALSE(Root().IsAnyExceptionExists()) << tree;
    }
}

TEST_F(MetaTutorialTest, WhatATreeHoldsIsReleasedWhenItsSequenceEnds) {
    Start();
    FinishRun();
    RunTree(R"({"@type": "TutorialSequencer", "tutorialName": "tutorial_meta_welcome", "children": [
        {"@type": "UsingSequencer", "action": {"@type": "BtTutorialDisableBackButton"}, "children": [
            {"@type": "UsingSequencer", "action": {"@type": "BtTutorialLockScreen"}, "children": [
                {"@type": "UsingSequencer", "action": {"@type": "BtTutorialSetAllowedTutorialDialogs",
                    "dialogTypes": ["MetaScreenLockerViewModel", "MetaTutorialMessageViewModel"]}, "children": [
                    {"@type": "BtTutorialShowTutorialDialog", "tutorialDialogRef": "tutorial_dialog_welcome",
                     "priority": "OverScreenLocker"}]}]}]}]})");
    Frames(5);
    PressBack();
    EXPECT_EQ(Shown(), "MetaScreenLockerViewModel MetaTutorialMessageViewModel");
    for (const Key key : {Key::Space, Key::Return}) { // the first one completes the text
        EXPECT_TRUE(Shown().Contains("MetaTutorialMessageViewModel"));
        input.KeyDown(key);
        Frames(1);
        input.KeyUp(key);
    }
    Frames(5);
    EXPECT_TRUE(IsFinished("welcome"));
    EXPECT_TRUE(Shown().Contains("LandingScreen"));
    EXPECT_FALSE(Shown().Contains("Locker"));
    EXPECT_TRUE(Get<Kvd::Ibo::UI::Root::BackButtonHandler>()->enabled());
}

TEST_F(MetaTutorialTest, CandidatesAreChosenFromWhatThePlayerHas) {
    Start();
    FinishRun();
    const auto equipment = Get<EquipmentModel>();
    const char* const downgrade = R"({"@type": "BtTutorialDowngradePrepare",
        "bind": {"betterRarityEquipmentId": "better", "downgradableEquipmentId": "donor"}})";
    Give(Backpack, 1);
    Give("id_equipmentInventory_item_bellhop_pack_rarity_rare_0", 1);
    EXPECT_EQ(RunTree(downgrade), NodeStatus::Failure);
    Give("sc", 1000);
    Give("part_backpack", 10);
    const List<EquipmentId> items = equipment->rules.GetAll();
    equipment->UpgradeLevel(items[0]);
    EXPECT_EQ(RunTree(downgrade), NodeStatus::Success);
    EXPECT_EQ(Variable<std::optional<EquipmentId>>("donor"), items[0]);
    EXPECT_EQ(Variable<std::optional<EquipmentId>>("better"), items[1]);

    RunTree(R"({"@type": "BtTutorialCachePurchasableStoreProduct", "storeCategoryRef": "store_daily_deals",
        "bind": {"cachedStoreProductId": "offer"}})");
    EXPECT_EQ(Variable<std::optional<StoreProductId>>("offer"),
        Get<IStoreModel>()->catalogRules().GetStoreProductIdByRef(Record<StoreProductRef>("product_daily_free")));

    Give("skin_mac10", 1);
    RunTree(R"({"@type": "BtTutorialTryCacheWeaponSkinRarityTutorialData", "currency": "weapon_upgrade_token",
        "bind": {"weaponGroupRefId": "group"}})");
    EXPECT_EQ(Variable<EntityRefId>("group"), EntityRefId("weapon_group_mac10"));
}

TEST_F(MetaTutorialTest, LeavesThatTheBuiltInTreeDoesNotUseAnswerForANewPlayer) {
    using enum NodeStatus;
    Start();
    FinishRun();
    const std::tuple<const char*, const char*, NodeStatus> cases[] = {
        {"IsAvailableNode", R"("tutorialName": "tutorial_meta_welcome")", Success},
        {"IsAvailableNode", R"("tutorialName": "tutorial_meta_talents")", Failure},
        {"IsDlcGateDownloaded", R"("dlcGate": "tutorial_gate_check")", Success},
        {"IsLandingSubscriptionPaid", R"("invert": true)", Success},
        {"ShouldAnyBattlePassStartupDialogBeShown", R"("invert": true)", Success},
        {"IsCurrencySpent", R"("currencyRef": "mbox_key", "cachedCurrencyCount": 2)", Success},
        {"IsCurrencySpent", R"("currencyRef": "mbox_key", "cachedCurrencyCount": 1)", Failure},
        {"IsProductBought", R"("cachedStoreProductRef": "product_suitcase", "cachedBoughtCount": 0)", Failure},
        {"IsEquippedWeaponSkin", R"("weaponSkin": "skin_mauser")", Success},
        {"CanEquipWeaponSkin", R"("weaponSkin": "skin_mac10")", Failure},
        {"IsWeaponSkinSelected", R"("weaponSkin": "skin_mac10")", Failure},
        {"IsPageExists", R"("window": "Landing")", Success},
        {"IsPageExists", R"("window": "Store")", Failure},
        {"HighlightProductByRefIdUIElement", R"("storeProductRefId": "product_suitcase")", Running},
        {"HighlightProductByRefIdUIElement", R"("storeProductRefId": "product_lost_mask")", Failure},
        {"CompleteNode", R"("tutorialName": "tutorial_meta_welcome")", Success},
        {"IsAvailableNode", R"("tutorialName": "tutorial_meta_welcome")", Failure},
    };
    for (const auto& [node, settings, status] : cases)
        EXPECT_EQ(RunTree((String(R"({"@type": "BtTutorial)") + node + "\", " + settings + "}").View()), status)
            << node << " " << settings;
}

TEST(MetaWindows, EachNamesAViewModel) {
    for (const auto& window : Kvd::Tutorial::BehaviourTree::MetaWindows)
        EXPECT_TRUE(FindType(window.viewModel)) << window.viewModel;
}
