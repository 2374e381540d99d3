#include "Records/InventoryRewards.h"

#include "Records/Currencies.h"
#include "Records/Quests.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

TEST(InventoryRewards, KeepOrderAndMultiply) {
    const CurrencyRef gold, gems;
    EXPECT_EQ(InventoryRewards(&gold, 0).Count(), 0);
    const InventoryRewards rewards(Map<Ref<InventoryRef>, int64_t>{{&gold, 10}, {&gems, -2}});
    EXPECT_EQ(rewards.Multiply(3).GetItems()[0], (InventoryItemCountPair{&gold, 30}));
    EXPECT_EQ(rewards.Multiply(3).GetAmount(&gems), -6);
    EXPECT_EQ(rewards.Multiply(0).Count(), 2);
    // What grows too large stays as large as it can be.
    const int64_t most = std::numeric_limits<int64_t>::max();
    EXPECT_EQ(rewards.Multiply(most).GetAmount(&gold), most);
    EXPECT_EQ(rewards.Multiply(most).GetAmount(&gems), std::numeric_limits<int64_t>::min());
    EXPECT_EQ(InventoryRewards(Map<Ref<InventoryRef>, int32_t>{{&gold, 0}, {&gems, 1}}).Count(), 1);
}

// Which are no data.
TEST(Records, HaveMembersForViews) {
    const CurrencyRef gold;
    const InventoryRewards rewards(&gold, 10);
    const MemberValue count(*TypeOf<InventoryRewards>().FindMember("Count"), &rewards);
    EXPECT_EQ(*static_cast<const int32_t*>(count.Get()), 1);
    QuestRef quest;
    quest.id.id = "hunt";
    const MemberValue text(*TypeOf<QuestRef>().FindMember("ToString"), &quest);
    EXPECT_EQ(*static_cast<const String*>(text.Get()), "hunt(Kvd.Quests.Reference.QuestRef)");
}

} // namespace Kvd::Test
