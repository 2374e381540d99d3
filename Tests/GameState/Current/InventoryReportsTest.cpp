#include "Current/InventoryReports.h"

#include "Records/Currencies.h"
#include "Records/Quests.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

namespace {

InventoryGiveInfo Given(const EntityRef& asked, EntityCounts applied) {
    return {.originalEntityRef = &asked, .appliedItems = std::move(applied)};
}

struct InventoryReports : testing::Test {
    CurrencyRef gold, gems, hero;
};

} // namespace

TEST_F(InventoryReports, AddUpInOrder) {
    InventoryGiveReport report;
    report.Add(Given(gold, {{&gold, 10}}));
    report.Add(Given(gems, {{&gems, 5}, {&gold, 7}}));
    EXPECT_EQ(report.ToInventoryRewards().GetItems()[0], (InventoryItemCountPair{&gold, 17}));
    EXPECT_EQ(report.ToInventoryRewards().GetItems()[1], (InventoryItemCountPair{&gems, 5}));
    // What grows too large stays as large as it can be.
    report.Add(Given(gold, {{&gold, std::numeric_limits<int64_t>::max()}}));
    EXPECT_EQ(report.AccumulateItems().Get(Ref<EntityRef>(&gold)), std::numeric_limits<int64_t>::max());

    const QuestRef quest;
    report.Add(Given(quest, {{&quest, 1}}));
    EXPECT_THROW(report.ToInventoryRewards(), InvalidCastException);
}

TEST_F(InventoryReports, FoldSubstitutionsIn) {
    InventoryGiveReport substitution;
    substitution.Add(Given(gold, {{&gold, 100}}));
    substitution.Add(Given(gold, {{&gold, 50}, {&gems, 1}}));
    InventoryGiveInfo info = Given(hero, {{&hero, 1}});
    info.WillBeSubstituted(substitution);
    EXPECT_EQ(info.appliedItems.Get(Ref<EntityRef>(&gold)), 150);
    EXPECT_EQ(info.appliedItems.Count(), 3);

    InventoryGiveReport report, all;
    report.Add(std::move(info));
    all.Add(std::move(report));
    EXPECT_TRUE(all.hasSubstitutedItems);
}

TEST_F(InventoryReports, TellWhatIsMissing) {
    gold.id = EntityRefId("gold");
    InventoryTakeReport report;
    report.NotEnough(&gold, 30);
    report.NotEnough(&gold, 20);
    EXPECT_EQ(report.missingItems().Get(gold.id), 50);
    EXPECT_FALSE(report.canAfford());
}

} // namespace Kvd::Test
