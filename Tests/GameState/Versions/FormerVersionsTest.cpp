#include "Versions/FormerVersions.h"

#include "Current/GameState.h"
#include "FormerSaves/SaveWriter.h"
#include "Reference/RecordClasses.h"
#include "Saves/StateCodec.h"
#include "Saves/StateDiff.h"
#include "Versions/Steps.h"
#include "Versions/WithdrawnContent.h"

#include <gtest/gtest.h>

#include <map>
#include <random>

namespace Kvd::Test {

namespace {

// Static data with a record for each class that saves link to, and the name of the class as its id.
std::shared_ptr<IReference> WholeReference() {
    Reference::RecordMap records;
    for (const auto& linked : Reference::RecordClasses())
        for (const auto& own : Reference::RecordClasses()) {
            if (!own.type->CanCreate() || !own.type->Is(*linked.type)) continue;
            std::unique_ptr<EntityRef> record;
            TypeOf<std::unique_ptr<EntityRef>>().Make(&record, *own.type);
            const EntityRefId id = record->id = EntityRefId(linked.type->name);
            records.Add(id, std::move(record));
            break;
        }
    return std::make_shared<IReference>(std::move(records), "");
}

Node WriteSave(const String& version, bool isLast) {
    return std::move(SaveWriter(version, isLast, std::identity()).root);
}

// Puts something else in the place of one of its values.
void Damage(Node& node, std::mt19937& random) {
    const auto anyItem = [&](auto& items) -> auto& { return *std::next(items.begin(), random() % items.Count()); };
    if (random() % 8 && node.Is<NodeMap>() && !node.Members().IsEmpty())
        return Damage(anyItem(node.Members()).value, random);
    if (random() % 8 && node.Is<NodeList>() && !node.Items().IsEmpty()) return Damage(anyItem(node.Items()), random);
    constexpr const char* others[] = {"null", "true", "-1", "99999999999999999999", "1e300", "0.5", R"("")",
        R"("text")", "[]", "[null]", "[[1]]", "{}", R"({"items":[]})", R"({"x":{}})", R"({"1":null})"};
    node = Node::Parse(others[random() % std::size(others)]);
}

} // namespace

TEST(FormerVersions, BecomeTodaysState) {
    StateCodec codec(WholeReference());
    for (const String& version : FormerVersions())
        for (const bool isLast : {false, true}) {
            SCOPED_TRACE(version.View());
            const std::shared_ptr<GameState> state = codec.Decode(WriteSave(version, isLast).ToJson());
            EXPECT_EQ(state->version, GameState::Version);
            EXPECT_EQ(state->nickname, "\"text\"");
            EXPECT_EQ(state->heroStateTable.items.Count(), 1);
            EXPECT_EQ(state->storePendingRewardStateTable.items.Count(), 1);
            const std::string json = codec.Encode(*state);
            EXPECT_EQ(codec.Encode(*codec.Decode(json)), json);
        }
}

// The step to the next version reads today's saves through the newest schema, and loses what that does not name.
TEST(FormerVersions, HaveASchemaForTodaysState) {
    StateCodec codec(WholeReference());
    const Save save(GameState::Version, WriteSave(GameState::Version, true));
    const Node saved = Node::Parse(codec.Encode(*codec.Decode(save.root.ToJson())));
    for (const auto& difference :
        StateSynchronizationChecker::GetStateDiff(Save(GameState::Version, saved).root, saved))
        ADD_FAILURE() << "docs/how-to.md says what SchemaChanges.cpp needs: " << ToText(difference).View();
}

namespace {

void VisitRecords(const SavedType& type, const Node& value, const auto& visit) {
    if (value.IsNull()) return;
    switch (type.form) {
    case SavedType::Record:
        visit(*type.record, value);
        for (const auto& [name, member] : type.record->members) VisitRecords(member, value[name], visit);
        break;
    case SavedType::List:
    case SavedType::Set:
        for (const Node& item : value.Items()) VisitRecords(type.Element(), item, visit);
        break;
    case SavedType::Map:
    case SavedType::Table:
        for (const auto& [key, item] : type.form == SavedType::Map ? value.Members() : Rows(value))
            VisitRecords(type.Element(), item, visit);
        break;
    case SavedType::Optional:
    case SavedType::Single: VisitRecords(type.Element(), value, visit); break;
    default: break;
    }
}

bool IsSameType(const SavedType& a, const SavedType& b) {
    return a.name == b.name && std::ranges::equal(a.arguments, b.arguments, IsSameType);
}

} // namespace

// A member that stays empty lost its values if it had another type, or if one of its type is gone.
TEST(FormerVersions, BringAlongWhatHasAnotherNameOrType) {
    std::map<std::string, bool> isLost;
    String version = "0.7.0";
    for (const Step* step : Steps) {
        Save save(version, WriteSave(version, true));
        step->cleanUp(save);
        Migration migration(save, step->version, step->leftBehind, step->renamed);
        step->convert(migration);
        const List<String> leftBehind = String(step->leftBehind).Split(" ");
        const SavedType root{.form = SavedType::Record, .record = &migration.now.schema->Root()};
        VisitRecords(root, migration.now.root, [&](const SavedRecord& record, const Node& value) {
            const auto* former = save.schema->records.Find(record.name);
            if (!former) return;
            for (const auto& [name, type] : record.members) {
                const auto mayHaveBeen = [&](const auto& own) {
                    return own.key == name || (!record.members.Find(own.key) && IsSameType(own.value, type));
                };
                const String path = record.name == "GameState" ? name : record.name + "." + name;
                if (leftBehind.Contains(path) || std::ranges::none_of((*former)->members, mayHaveBeen)) continue;
                const std::string id = step->version + (" " + std::string(path.View()));
                isLost.try_emplace(id, true).first->second &= value[name] == Zero(type);
            }
        });
        version = step->version;
    }
    EXPECT_EQ(version, GameState::Version) << "Steps.h has to end with the step to today's version";
    std::erase_if(isLost, [](const auto& entry) { return !entry.second; });
    // These begin anew, each for a reason of its own.
    for (const char* known :
        {"2.3.0 DailyBonusStateDto.isClaimedTodayBonus", "2.3.0 HordeEventStateDto.greatestDifficultyStarted",
            "2.3.0 WeaponSkinStateDto.stateTransitionTask", "2.4.0 GameFlowStateDto.lastMissionReward"})
        EXPECT_EQ(isLost.erase(known), 1) << known;
    for (const auto& [member, _] : isLost)
        ADD_FAILURE() << member << " is always empty: fill it by `renamed` or `convert`, or list it above if it is new";
}

TEST(FormerVersions, AreReadSoundOrNotAtAll) {
    StateCodec codec(WholeReference());
    std::mt19937 random(1);
    int32_t read = 0;
    for (const String& version : FormerVersions()) {
        const Node whole = WriteSave(version, true);
        const std::string text = whole.ToJson();
        for (int32_t round = 0; round < 12; round++) {
            std::string damaged = text;
            if (round % 6 == 0) {
                damaged.resize(random() % text.size());
            } else if (round % 6 == 1) {
                damaged[random() % text.size()] ^= 1 << random() % 8;
            } else {
                Node root = whole.Clone();
                Damage(root, random);
                damaged = root.ToJson();
            }
            SCOPED_TRACE(damaged);
            std::shared_ptr<GameState> state;
            try {
                state = codec.Decode(damaged);
            } catch (const Exception&) {
                continue;
            }
            read++;
            const std::string json = codec.Encode(*state);
            ASSERT_EQ(codec.Encode(*codec.Decode(json)), json);
        }
    }
    EXPECT_GT(read, 25);
}

namespace {

struct Case {
    const char *version, *save;  // without the version
    const char *path, *expected; // what stands there afterwards
};

std::string ToJsonAt(const Node& node, std::string_view path) {
    if (path.empty()) return node.ToJson();
    const size_t size = std::min(path.find('/'), path.size());
    const Node* member = node.Members().Find(path.substr(0, size));
    if (!member) return "\"has no " + std::string(path) + "\"";
    return ToJsonAt(*member, path.substr(std::min(size + 1, path.size())));
}

constexpr Case Cases[] = {
    // Ids stood there as objects once, and single records in tables.
    {"0.7.0", R"("heroesRepositoryData":{"states":{0:{"equippedHeroId":{"creationIndex":4}}}})",
        "heroesState/equippedHeroId", "4"},
    {"1.0.1", R"("questRepositoryData":{"states":{{"creationIndex":3}:{"questRef":"q","expireTask":{"taskRef":"t"}}}})",
        "questStateTable/items", "{}"}, // a quest without a status was void
    {"1.0.1", R"("questRepositoryData":{"states":{3:{"questRef":"q","status":2,"expireTask":{"taskRef":"t"}}}})",
        "questStateTable/items/3/removeTask/taskRef", R"("t")"},
    // Counts of what has one name now are added.
    {"1.2.1",
        R"("storePendingRewardsRepositoryData":{"states":{1:{"rewards":{"_items":{"wpn_ak_01":1,"skin_ak":2}}}}})",
        "storePendingRewardStateTable/items/1/rewards/_items", R"({"skin_ak":3})"},
    {"1.2.1", R"("equipment":{"equipmentInstances":{7:{"upgradeLevel":5},2:{}}},"outfit":{"itemSlots":{"a":7,"b":0}})",
        "equipmentItemStateTable/nextId", "8"},
    {"1.2.1", R"("equipment":{"equipmentInstances":{7:{"upgradeLevel":5}}})",
        "equipmentItemStateTable/items/7/upgradeLevelIndex", "5"},
    {"1.2.1", R"("outfit":{"itemSlots":{"a":7,"b":0}})", "equipmentSlotStateTable/items",
        R"({0:{"equipmentId":7,"slotRef":"a"},1:{"equipmentId":null,"slotRef":"b"}})"},
    {"1.2.1", R"("weaponsRepositoryData":{"states":{5:{"isUnlocked":true,"weaponsGroupRef":"unknown"},
                 6:{"isUnlocked":true,"weaponsGroupRef":"__generated_weapongroupref_id_wpn_mauser"}}})",
        "weaponSkinStateTable/items/0/weaponSkinRef", R"("skin_mauser")"},
    {"2.0.0", R"("creationTime":1000,"storePendingRewardsRepositoryData":{"states":{3:{"rewards":{"_items":{"a":1}},
                 "analytics":{"ecoSource":"TowerStore","storeProductRefId":"\"p\""}}}})",
        "storePendingRewardStateTable/items/3/creationTimestamp", "1003"},
    {"2.0.0", R"("storePendingRewardsRepositoryData":{"states":{3:{"rewards":{"_items":{"a":1}},
                 "analytics":{"ecoSource":16,"storeProductRefId":"\"p\""}}}})",
        "storePendingRewardStateTable/items/3/ecoSource", R"("Store")"},
    {"2.0.0", R"("dailyBonus":{"states":{0:{"minClaimed":{"index":-1}}}})", "dailyBonusState/lastClaimedMilestoneIndex",
        "null"},
    {"2.0.0", R"("storeRepositoryData":{"states":{4:{"productRef":"p"}}},
                 "storeTracker":{"states":{0:{"productRef":"p","timeLastNew":5},1:{"productRef":"p","timeLastNew":9}}})",
        "storeProductStateTable/items/4/creationDate", "5"},
    // A hero wears its own skin, whether or not it was among the unlocked ones.
    {"2.1.0", R"("heroRepositoryData":{"states":{1:{"unlockedSkins":["a"],"equippedSkin":"a"},
                 2:{"unlockedSkins":["b","b"],"equippedSkin":"c"}}})",
        "heroStateTable/items/2/equippedSkinId", "2"},
    {"2.1.0",
        R"("hordeEventRepositoryData":{"states":{1:{"eventRef":"horde_event_99","commonClaimedMilestones":[29]}}})",
        "hordeEventMilestoneStateTable/items/0/milestoneRef", R"("id_horde_event_99_milestone_30")"},
    {"2.1.0", R"("persistent":{"hc":{"count":40},"other":{"count":1}})", "currencyStateTable/items",
        R"({0:{"count":40,"currencyRef":"hc","startTime":0}})"},
    {"2.1.0", R"("regionStateTable":{"items":{0:{"regionRef":"region_01","progress":10},
                 1:{"regionRef":"region_02","progress":10},2:{"regionRef":"region_03","progress":10},
                 3:{"regionRef":"region_04","progress":10},4:{"regionRef":"region_05","progress":9}}})",
        "campaignsState/completedCampaignRegionsCount", "5"},
    {"2.1.0", R"("payments":[{"amountMils":5,"paymentDate":9},{"amountMils":6,"paymentDate":8}])",
        "iapTrackersCommonState", R"({"lastPaymentDate":9,"totalPaymentsMils":11})"},
    {"2.2.2", R"("tutorial":{"finishedTutorials":["a","a","b"],"completedTutorialScenarios":null})",
        "finishedTutorialStepStateTable/nextId", "2"},
    {"2.2.2", R"("dailyBonusState":{"isClaimedToday":true})", "dailyBonusState/isClaimedTodayRegular", "true"},
    {"2.2.2", R"("gameplayStatisticsState":{"stats":{"enemiesKilled":null,"gamesPlayed":3}})",
        "gameplayStatisticsState/gamesPlayed", "3"},
    {"2.3.2", R"("adRevenueState":{"intermediateAccumulatedRevenue":"0.1234565"})",
        "adRevenueState/intermediateAccumulatedRevenueMicros", "123456"},
    {"2.3.3", R"("currencyStateTable":{"nextId":2,"items":{2:{"currencyRef":"exchange_event_coin_21","count":5,
                 "startTime":7},3:{"currencyRef":"exchange_event_coin","count":6},4:{"currencyRef":"hc","count":1},
                 5:{"currencyRef":"exchange_event_coin_5","count":8}}})",
        "currencyStateTable/items", R"({2:{"count":11,"currencyRef":"exchange_event_coin","startTime":7},
                 4:{"count":1,"currencyRef":"hc","startTime":0}})"},
    {"2.3.3", R"("exchangeEventStateTable":{"items":{4:{"eventRef":"id_exchange_event_22"}}})",
        "exchangeEventStateTable/items/4/activationTime", "1750978800000"},
    {"2.3.3",
        R"("storePendingRewardStateTable":{"items":{1:{"rewards":{"_items":{"id_queue_drop_5":1,"id_queue_drop":2,
                 "horde_event_01_premium":1}}}}})",
        "storePendingRewardStateTable/items/1/rewards/_items", R"({"id_queue_drop":3})"},
    {"2.4.0", R"("regionStateTable":{"items":{1:{"regionRef":"region_03","progress":6},
                 2:{"regionRef":"region_04","progress":6}}},
                 "regionConditionFinishedStateTable":{"items":{7:{"regionRef":"region_03","finishedBitMask":4}}})",
        "regionConditionFinishedStateTable/items", R"({7:{"finishedBitMask":5,"regionRef":"region_03"}})"},
    // Numbers mean what they meant in their own version.
    {"2.4.0", R"("questStateTable":{"items":{1:{"status":0}}})", "questStateTable/items/1/status", R"("Pending")"},
};

} // namespace

TEST(FormerVersions, KeepWhatThePlayerHas) {
    for (const auto& [version, save, path, expected] : Cases) {
        SCOPED_TRACE(save);
        const Node state = Convert(Node::Parse("{\"version\":\"" + std::string(version) + "\"," + save + "}"));
        EXPECT_EQ(Node::Parse(ToJsonAt(state, path)), Node::Parse(expected)) << ToJsonAt(state, path);
    }
}

TEST(FormerVersions, RefuseValuesWithoutAName) {
    EXPECT_THROW(StateCodec(WholeReference()).Decode(R"({"version":"0.7.0","currentPlatform":5})"), ArgumentException);
}

TEST(FormerVersions, HaveContentThatWasWithdrawn) {
    EXPECT_EQ(WithdrawnContent().Count(), 5857);
    for (const char* id : {"horde_event_01", "id_queue_drop", "id_queue_drop_2", "id_horde_event_05_milestone_30",
             "id_store_horde_05_exchange_item_13", "id_store_chain_offer_29_step_18", "id_quest_s5_open_chest_w13",
             "id_quest_kill_N_mobs_w1", "id_quest_exchange_14_watch_cva_1"})
        EXPECT_TRUE(WithdrawnContent().Contains(id)) << id;
    for (const char* id : {"horde_event_1", "id_queue_drop_1", "id_horde_event_04_milestone_26",
             "id_store_chain_offer_12_step_16", "exchange_event_coin", "id_quest_spend_tower_enter_w4"})
        EXPECT_FALSE(WithdrawnContent().Contains(id)) << id;
}

} // namespace Kvd::Test
