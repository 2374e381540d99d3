#include "App/Events/EventsTest.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Heroes/HeroesModel.h"
#include "PlayerNickname/PlayerChangeNicknameModel.h"
#include "Records/Campaign.h"
#include "Screens/Campaign/ShowCampaigns.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"
#include "Ui/ScrollRect.h"

namespace {

struct EventsJourney : EventsTest {};

TEST_F(EventsJourney, AQuestIsFinishedInARunAndClaimed) {
    (*Get<ShowCampaigns>())(Record<RegionRef>("region_01"));
    ASSERT_TRUE(Shows("CampaignsScreen"));
    EnterRun();
    for (int i = 0; i < 3; i++) EndRoom(RoomEndReasonTypes::Passed);
    EndRoom(RoomEndReasonTypes::Lose);
    TakeResult();
    AnswerPopups();

    ASSERT_TRUE(Opens("BattlePassButton", "BattlePassWindow"));
    ASSERT_TRUE(Opens("Quests", "QuestScreen"));
    EXPECT_TRUE(Reads("Clear 3 rooms")) << "the pool with something to claim is selected";
    const int64_t brass = Brass();
    ClickOn("Claim");
    Play(2);
    EXPECT_EQ(Brass(), brass + 150);
}

TEST_F(EventsJourney, ThePassIsClimbedBoostedAndClaimedOnBothTracks) {
    Give("hc", 100);
    ASSERT_TRUE(Opens("BattlePassButton", "BattlePassWindow"));
    ASSERT_TRUE(Opens("Finest", "HeroInfo"));
    PressBack();
    Play(0.5);
    const int64_t brass = Brass(), amber = Balance("hc"), keys = Balance("mbox_key");
    ASSERT_TRUE(Opens("ClaimAll", "GenericReward"));
    EXPECT_EQ(Brass(), brass + 150);
    EXPECT_EQ(Balance("hc"), amber) << "the second track is locked";
    AnswerPopups();

    ASSERT_TRUE(Opens("BattlePassButton", "BattlePassWindow"));
    ASSERT_TRUE(Opens("Boost", "BoostLevels"));
    BuyFor("80");
    ClickOn("ConfirmBuy");
    Play(1);
    AnswerPopups();
    EXPECT_EQ(Balance(Reviews), 110);

    ASSERT_TRUE(Opens("BattlePassButton", "BattlePassWindow"));
    ASSERT_TRUE(Opens("Unlock", "BoostPremium"));
    BuyFor("$4.99");
    Choose("Buy");
    Play(2);
    AnswerPopups();
    ASSERT_TRUE(Opens("BattlePassButton", "BattlePassWindow"));
    ASSERT_TRUE(Opens("ClaimAll", "GenericReward"));
    EXPECT_EQ(Balance("hc"), amber - 80 + 30);
    EXPECT_EQ(Balance("mbox_key"), keys + 1);
}

TEST_F(EventsJourney, ThePassTellsWhoHasItsHeroAlready) {
    ASSERT_TRUE(Opens("BattlePassButton", "BattlePassWindow"));
    EXPECT_FALSE(Reads("You have Felix Marlow already"));
    Give("id_hero_detective", 1);
    Play(0.5);
    EXPECT_TRUE(Reads("You have Felix Marlow already"));
}

TEST_F(EventsJourney, TheArrowOfThePassLeadsToTheSameRewardAgain) {
    ASSERT_TRUE(Opens("BattlePassButton", "BattlePassWindow"));
    auto& track = *FindButton("BattlePassReward")->Object().GetComponentInParents<ScrollRect>();
    for (int i = 0; i < 2; i++) {
        track.normalizedPosition({});
        Play(0.5);
        ClickOn("Forward");
        Play(1);
        EXPECT_GT(track.normalizedPosition().x, 0);
    }
}

TEST_F(EventsJourney, AChallengeIsPlayedUnderItsRulesAndClaimed) {
    const int64_t tickets = Balance("challenge_ticket");
    ASSERT_TRUE(Opens("ChallengeButton", "ChallengeWindow"));
    EXPECT_TRUE(Reads("Dinner"));
    ClickOn("Start");
    ASSERT_TRUE(Enters()) << Shown().View();
    EXPECT_EQ(Balance("challenge_ticket"), tickets - 1);
    EXPECT_FALSE(Room().singleton.options().mutators.IsEmpty());
    EXPECT_TRUE(PlayUntil([&] { return Reads("1/3"); }, 5)) << "the borrowed campaign rooms are numbered anew";
    FinishRun();

    ASSERT_TRUE(Shows("ChallengeWindow")) << Shown().View();
    const int64_t stamps = Balance("weapon_upgrade_token");
    ASSERT_TRUE(Opens("Claim", "GenericReward"));
    EXPECT_EQ(Balance("weapon_upgrade_token"), stamps + 1);
}

TEST_F(EventsJourney, AFloorOfTheLiftIsPlayedAndClaimed) {
    ASSERT_TRUE(Opens("TrialsButton", "TrialsWindow"));
    ClickOn("Start");
    ASSERT_TRUE(Enters()) << Shown().View();
    FinishRun();
    ASSERT_TRUE(Shows("TrialsWindow")) << Shown().View();
    Choose("Staff attic");
    Play(0.5);
    ASSERT_TRUE(Opens("Claim", "GenericReward"));
    EXPECT_EQ(Balance("tower_ticket_reward"), 4);
}

TEST_F(EventsJourney, AShiftScoresAgainstTheClockAndPutsThePlayerOnTheBoard) {
    ASSERT_TRUE(Opens("HordeButton", "HordeEventWindow"));
    ClickOn("Start");
    ASSERT_TRUE(Enters()) << Shown().View();
    EndRoom(RoomEndReasonTypes::Passed);
    frameTime = 1.0 / 30;
    Run().totalMastery = 1'000'000;
    auto& player = AddScriptedPlayer();
    EXPECT_TRUE(PlayUntil([&] { return !Run().enemiesKilledCount.IsEmpty(); }, 60));
    EXPECT_GT(Hero().Get<HordePointsComponent>().points, 0);
    player.Object().Destroy();
    Room().game.Get<MissionTimerComponent>().time = 0.1f;
    TakeResult();

    ASSERT_TRUE(Shows("HordeEventWindow")) << Shown().View();
    EXPECT_GT(Rules<HordeEventRules>().GetTotalProgress(Horde()), 30);
    EXPECT_EQ(Balance("horde_event_01_coin"), 4) << "the run is lost when its time is up";
    ClickOn("BoardTab");
    Play(1);
    EXPECT_TRUE(Reads("Guest"));
    Get<PlayerChangeNicknameModel>()->ChangeNickname("Josephine").Detach();
    Play(1);
    EXPECT_TRUE(Reads("Josephine"));
    EXPECT_TRUE(Opens("LeaderboardEntry", "PlayerProfileWindow"));
}

TEST_F(EventsJourney, AHeroWhoFallsInAShiftSeesWhatIsStillToBeWon) {
    ASSERT_TRUE(Opens("HordeButton", "HordeEventWindow"));
    ClickOn("Start");
    ASSERT_TRUE(Enters()) << Shown().View();
    EndRoom(RoomEndReasonTypes::Passed);
    ASSERT_TRUE(PlayUntil([&] {
        if (Shown().Contains("SelectAbility")) Tap(Digit(1)); // from the room that was left at once
        return Shown().Contains("HordeEventReviveScreen");
    })) << Shown().View();
    // The screen keeps what it showed first, while shots in flight may still kill.
    const int32_t forGivingUp = 30 + Hero().Get<HordePointsComponent>().points;
    Play(0.5);
    List<String> texts;
    for (const Label* label : application.FindComponents<Label>()) texts.Add(label->text());
    const int32_t forAWin = 100 + 106; // with all guests
    EXPECT_TRUE(texts.Contains(std::to_string(forAWin - forGivingUp))) << String::Join(", ", texts).View();
    ClickOn("GiveUp");
    TakeResult();
    EXPECT_GE(Rules<HordeEventRules>().GetTotalProgress(Horde()), forGivingUp);
}

struct LostEventRun : EventsTest, testing::WithParamInterface<const char*> {};

TEST_P(LostEventRun, LeavesTheKeyToASuitcase) {
    const auto heroes = Get<HeroesModel>();
    const HeroId hero = heroes->rules.GetEquippedHero();
    while (heroes->rules.CanLevelUpHero(hero)) heroes->LevelUpHero(hero);
    const int64_t keys = Balance("mbox_key");
    ClickOn(GetParam());
    Play(0.5);
    if (Shown().Contains("ChallengeInfoWindow")) PressBack();
    ClickOn("Start");
    ASSERT_TRUE(Enters()) << Shown().View();
    for (int kills = 0; kills < 10; kills++) Run().gameplayDrop->TriggerCounters(EntityRefId("counter_kills"), {}, {});
    EndRoom(RoomEndReasonTypes::Lose);
    ASSERT_TRUE(Shows("MissionResult")) << Shown().View();
    EXPECT_EQ(Balance("mbox_key"), keys + 1);
    ClickOn("Continue");
    Play(1);
    EXPECT_TRUE(Reads("You have a key for left luggage")) << "nothing else is affordable";
}

TEST_P(LostEventRun, IsSavedByASubscription) {
    ClickOn(GetParam());
    Play(0.5);
    if (Shown().Contains("ChallengeInfoWindow")) PressBack();
    ClickOn("Start");
    ASSERT_TRUE(Enters()) << Shown().View();
    Play(1);
    for (; Shown().Contains("SelectAbility"); Play(0.5)) Tap(Digit(1));
    Hero().Get<HealthComponent>().health = 0;
    ASSERT_TRUE(PlayUntil([&] { return Shown().Contains("ReviveScreen"); }, 10)) << Shown().View();
    Play(0.5);
    ClickOn("OtherWays");
    ClickOn("OfferSubscription");
    ClickOn("Subscribe");
    Play(2);
    Choose("Buy");
    EXPECT_TRUE(PlayUntil([] { return Hero().Get<HealthComponent>().health > 0; }, 20)) << Shown().View();
}
INSTANTIATE_TEST_SUITE_P(Events, LostEventRun, testing::Values("ChallengeButton", "TrialsButton", "HordeButton"));

TEST_F(EventsJourney, AMissingItemLeadsToItsEventWhereItIsTraded) {
    (*Get<ShowFindIn>())(Record<InventoryRef>("exchange_event_coin"), false).Detach();
    ASSERT_TRUE(Shows("FindItemDialog"));
    Choose("Go");
    ASSERT_TRUE(Shows("ExchangeEventWindow")) << Shown().View();
    EXPECT_FALSE(Shown().Contains("FindItemDialog"));

    Give("exchange_event_coin", 25);
    const int64_t brass = Brass();
    ClickOn("ExchangeTab");
    Play(0.5);
    BuyFor("20");
    EXPECT_EQ(Balance("exchange_event_coin"), 5);
    EXPECT_EQ(Brass(), brass + 300);
}

TEST_F(EventsJourney, EachCurrencysPlacesAreListed) {
    for (const Ref<CurrencyRef> currency : Get<IReference>()->GetAll<CurrencyRef>()) {
        if (currency->retrievePlaces.IsEmpty()) continue;
        (*Get<ShowFindIn>())(currency, false).Detach();
        Play(0.3);
        EXPECT_TRUE(Reads("Go") || Reads("Later")) << currency->id.id.View();
        PressBack();
        ASSERT_TRUE(PlayUntil([&] { return IsInLobby(); }, 2)) << Shown().View();
    }
}

} // namespace
