#include "Current/GameState.h"
#include "GameState/Saves/StateFixture.h"

namespace Kvd::Test {

namespace {

// A state with two heroes, a quest that waits, an event, and rewards.
std::shared_ptr<GameState> SmallState(const IReference& reference) {
    const auto state = std::make_shared<GameState>(GameState::Create(DateTime(2024, 5, 1)));
    state->heroStateTable.nextId = 3;
    for (const char* id : {"scout", "medic"}) {
        const auto hero = std::make_shared<HeroState>();
        hero->heroRef = reference.Get<HeroRef>(EntityRefId(id));
        state->heroStateTable.items.Add(HeroId(state->heroStateTable.items.Count()), hero);
    }
    const auto task = std::make_shared<Task>();
    task->taskRef = reference.Get<TaskRef>(EntityRefId("wait"));
    const auto quest = std::make_shared<QuestState>();
    quest->questRef = reference.Get<QuestRef>(EntityRefId("hunt"));
    quest->status = Quests::Rules::QuestStatus::Pending;
    quest->startTask = task;
    state->questStateTable.items.Add(QuestId(0), quest);
    state->questStateTable.nextId = 1;
    const auto event = std::make_shared<HordeEventState>();
    event->eventRef = reference.Get<HordeEventRef>(EntityRefId("siege"));
    event->mostDifficultRegionStarted = reference.Get<RegionRef>(EntityRefId("castle"));
    event->matchId = HordeEventMatchId(7);
    state->hordeEventStateTable.items.Add(HordeEventId(0), event);
    state->hordeEventStateTable.nextId = 1;
    state->dailyBonusState.updateTask = task;
    state->gameFlowState.lastMissionReward = std::make_shared<InventoryRewards>(Map<Ref<InventoryRef>, int64_t>{
        {reference.Get<CurrencyRef>(EntityRefId("gold")), 5}, {reference.Get<CurrencyRef>(EntityRefId("gems")), 2}});
    return state;
}

std::string Replaced(std::string text, std::string_view part, std::string_view by) {
    const size_t at = text.find(part);
    EXPECT_NE(at, std::string::npos) << part;
    return text.replace(at, part.size(), by);
}

// Turns a save of today's version into one of another.
std::string WithVersion(std::string json, std::string_view version) {
    return Replaced(std::move(json), GameState::Version.View(), version);
}

} // namespace

TEST(StateCodec, KeepsWhatLacksItsRecords) {
    const auto whole = SmallReference();
    const std::string json = StateCodec(whole).Encode(*SmallState(*whole));

    StateCodec codec(SmallReference({"scout", "wait", "gold", "castle"}));
    const std::shared_ptr<GameState> state = codec.Decode(json);
    EXPECT_EQ(state->heroStateTable.items.Count(), 1);
    EXPECT_TRUE(state->heroStateTable.items.Contains(HeroId(1)));
    EXPECT_EQ(state->heroStateTable.nextId, 3);
    EXPECT_TRUE(state->questStateTable.items.IsEmpty());
    EXPECT_TRUE(state->hordeEventStateTable.items.Contains(HordeEventId(0))) << "it can do without the region";
    EXPECT_EQ(state->dailyBonusState.updateTask, nullptr);
    EXPECT_EQ(state->gameFlowState.lastMissionReward->Count(), 1);

    // The rows are there again when their records are.
    const std::shared_ptr<GameState> again = StateCodec(whole).Decode(codec.Encode(*state));
    EXPECT_EQ(again->heroStateTable.items.Get(HeroId(0))->heroRef->id, EntityRefId("scout"));
    EXPECT_EQ(again->questStateTable.items.Get(QuestId(0))->startTask->taskRef->id, EntityRefId("wait"));
    EXPECT_TRUE(again->setAside.IsEmpty());
}

TEST(StateCodec, ReturnsARowOfAFormerVersionWithItsRecord) {
    const auto whole = SmallReference();
    std::string former = StateCodec(whole).Encode(*SmallState(*whole));
    former = WithVersion(former, "2.4.0");
    former = Replaced(former, R"("heroRef":"scout")", R"("heroRef":"scout","formerMember":1)");

    StateCodec codec(SmallReference({"scout"}));
    const std::shared_ptr<GameState> again = StateCodec(whole).Decode(codec.Encode(*codec.Decode(former)));
    EXPECT_EQ(again->heroStateTable.items.Get(HeroId(0))->heroRef->id, EntityRefId("scout"));
}

TEST(StateCodec, KeepsTablesSound) {
    const auto reference = SmallReference();
    StateCodec codec(reference);
    std::string json = codec.Encode(*SmallState(*reference));
    json = Replaced(json, R"("heroRef":"medic")", R"("heroRef":"scout")");
    json = Replaced(json, R"("nextId":3,)", "");
    json = Replaced(json, R"("currencyStateTable":{"nextId":0,"items":{}})", R"("currencyStateTable":{"items":null})");
    const std::shared_ptr<GameState> state = codec.Decode(json);
    EXPECT_FALSE(state->currencyStateTable.items.IsNull());
    EXPECT_EQ(state->heroStateTable.items.Count(), 1);
    EXPECT_TRUE(state->heroStateTable.items.Contains(HeroId(0)));
    EXPECT_EQ(state->heroStateTable.nextId, 2);
}

TEST(StateCodec, GivesRowsTheReportsThatTheyLack) {
    StateCodec codec(SmallReference());
    const std::shared_ptr<GameState> state = codec.Decode(R"({
        "battlePassCompleteStateTable":{"items":{0:{"report":null}}},
        "exchangeEventCompleteReportStateTable":{"items":{0:{"report":null}}},
        "hordeEventCompleteReportStateTable":{"items":{0:{"report":null}}},
        "storePendingRewardStateTable":{"items":{0:{"rewards":null}}}})");
    EXPECT_TRUE(state->battlePassCompleteStateTable.items.Get(BattlePassCompleteId(0))->report);
    EXPECT_TRUE(state->exchangeEventCompleteReportStateTable.items.Get(ExchangeEventCompleteReportId(0))->report);
    EXPECT_TRUE(state->hordeEventCompleteReportStateTable.items.Get(HordeEventCompleteReportId(0))->report);
    EXPECT_TRUE(state->storePendingRewardStateTable.items.Get(StorePendingRewardId(0))->rewards);
}

TEST(StateCodec, ReadsFormerVersions) {
    const auto reference = SmallReference();
    StateCodec codec(reference);
    const std::string json = codec.Encode(*SmallState(*reference));
    std::string former = Replaced(WithVersion(json, "2.4.0"), "{", R"({"serverOnlyPlayerState":{},)");
    former = Replaced(former, R"("matchId":7)", R"("matchId":{"id":7})");
    EXPECT_EQ(codec.Encode(*codec.Decode(former)), json);

    former = Replaced(former, R"("eventRef":"siege")", R"("eventRef":null)");
    EXPECT_TRUE(codec.Decode(former)->hordeEventStateTable.items.IsEmpty());
}

} // namespace Kvd::Test
