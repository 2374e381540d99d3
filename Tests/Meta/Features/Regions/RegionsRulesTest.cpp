#include "Regions/RegionsRules.h"

#include "Features/PlayedGame.h"
#include "Records/Campaign.h"
#include "Records/GameplayConfig.h"
#include "Records/RegionConditions.h"
#include "Records/Rooms.h"
#include "Regions/RegionPackRules.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

TEST(Regions, OpenOneAfterTheOther) {
    TestRecords records;
    auto& room = records.Add<RoomRef>("room");
    RegionRef* previous = nullptr;
    // The acts stand in the order of their ids, but are played in that of their numbers.
    for (const auto& [actId, order, number] : {std::tuple{"b", 1, 1}, {"a", 2, 3}}) {
        auto& act = records.Add<CampaignActRef>(actId);
        act.order = order;
        for (const int32_t orderN : {number, number + 1}) {
            auto& region = records.Add<RegionRef>(("region" + std::to_string(orderN)).c_str());
            region.orderN = orderN;
            region.gameplayType = GameplayType::Campaign;
            region.rooms.Add(&room);
            region.requiredRef = std::exchange(previous, &region);
            act.regions.Add(&region);
        }
    }
    auto& twoDone = records.Add<RegionIndexConditionRef>("two");
    twoDone.comparisonOperator = ComparisonOperator::Equal;
    twoDone.regionIndex = StringExpression("region - 1");
    auto& pack = records.Add<RegionPackRef>("pack");
    pack.regionalAmounts = {5, 7}; // for fewer regions than there are

    TestGame game(std::make_shared<IReference>(std::move(records.records), ""));
    auto& rules = game.rules.Get<RegionsRules>();
    const auto region = [&] { return game.rules.evaluator.Evaluate(StringExpression("region")).ToInteger<int32_t>(); };
    EXPECT_EQ(region(), 0);
    game.rules.StartSession();
    EXPECT_EQ(region(), 1);

    using Feature::Regions::State::RegionState;
    TrackedTable<RegionState> regions(game.rules.state);
    for (int32_t done = 0; done < 4; done++) {
        const Ref<RegionRef> current = rules.GetCurrentCampaignRegionRef();
        EXPECT_EQ(current->orderN, done + 1);
        EXPECT_TRUE(rules.IsUnlocked(current));
        EXPECT_EQ(rules.GetCompletedCampaignRegionsCount(), done);
        EXPECT_TRUE(game.rules.conditionRules.IsMet(&twoDone));
        EXPECT_EQ(game.rules.Get<RegionPacks::Rules::RegionPackRules>().GetRewardCount(&pack), done == 0 ? 5 : 7);
        regions.Get(&RegionState::regionRef, current).Set(&RegionState::progress, 1);
        game.rules.StartSession();
    }
    EXPECT_EQ(rules.GetCurrentCampaignRegionRef()->orderN, 4);
}

// A save from before a region was added between two others.
TEST(Regions, ANewOneOpensAndClosesNoneAfterIt) {
    TestRecords records;
    auto& room = records.Add<RoomRef>("room");
    auto& act = records.Add<CampaignActRef>("act");
    for (const char* id : {"first", "new", "last"}) {
        auto& region = records.Add<RegionRef>(id);
        region.gameplayType = GameplayType::Campaign;
        region.rooms.Add(&room);
        region.requiredRef = act.regions.IsEmpty() ? nullptr : act.regions.Last();
        act.regions.Add(&region);
    }
    TestGame game(std::make_shared<IReference>(std::move(records.records), ""));
    using Feature::Regions::State::RegionState;
    TrackedTable<RegionState> regions(game.rules.state);
    for (const int32_t won : {0, 2}) {
        auto row = regions.Add();
        row.Set(&RegionState::regionRef, act.regions[won]);
        row.Set(&RegionState::isUnlocked, true);
        row.Set(&RegionState::progress, 1);
    }
    game.rules.StartSession();
    const auto& rules = game.rules.Get<RegionsRules>();
    EXPECT_TRUE(rules.IsUnlocked(act.regions[1]) && rules.IsUnlocked(act.regions[2]));
    EXPECT_EQ(rules.GetCurrentCampaignRegionRef(), act.regions[1]);
}

using RegionLessons = PlayedGame;

TEST_F(RegionLessons, OnShieldsAreGivenWhereGuestsHaveSome) {
    for (const auto& [region, hasShields] : {std::pair{"region_02", true}, {"challenge_locked_doors_region_2", true},
             {"challenge_masquerade_region_1", false}}) {
        const Ref<RegionRef> each = Record<RegionRef>(region);
        const Ref<BaseScenarioRef> lesson = each->rooms[0]->tutorialScenario;
        ASSERT_TRUE(lesson) << region << ": unfinished runs end when a room is replaced";
        EXPECT_EQ(rules->Get<RegionsRules>().GetScenarios(each, 1, false).Contains(lesson), hasShields) << region;
    }
}

} // namespace Kvd::Test
