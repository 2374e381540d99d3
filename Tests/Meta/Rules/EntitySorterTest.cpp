#include "Records/Quests.h"
#include "Rules/EntitySorterModel.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

TEST(Sorters, OrderRecordsAsTheirOwnSay) {
    TestRecords records;
    for (const auto& [id, order, pinned] : {std::tuple("a", 3, false), {"b", 1, true}, {"c", 1, false}}) {
        auto& quest = records.Add<QuestRef>(id);
        quest.order = order;
        quest.pinned = pinned;
    }
    records.Add<CurrencyRef>("0");
    auto& byOrder = records.Add<EntitySorterByOrderRef>("order");
    auto& byPinned = records.Add<EntitySorterByPinnedRef>("pinned");
    byPinned.nextSorter = &byOrder;
    auto& downwards = records.Add<EntitySorterByOrderRef>("downwards");
    downwards.isDescending = true;
    auto& byType = records.Add<EntitySorterByTypeRef>("type");
    byType.typesOrder = {"CurrencyRef", "QuestRef"};
    byType.nextSorter = &downwards;
    auto& byId = records.Add<EntitySorterByRefIdRef>("id");
    byId.refIdsOrder = {"c", "a"};
    auto& byAlphabet = records.Add<EntitySorterByAlphabetRef>("alphabet");
    byAlphabet.nextSorter = &byOrder;
    auto& endless = records.Add<EntitySorterRef>("endless");
    endless.nextSorter = &endless;
    const EntitySorterModel sorters(std::make_shared<IReference>(std::move(records.records), ""));

    const auto sorted = [&](const EntitySorterRef& sorter) {
        List<EntityRefId> ids;
        for (const char* id : {"", "a", "b", "c", "0"}) ids.Add(EntityRefId(id));
        ids.Sort(sorters.GetSorter(&sorter));
        std::string text;
        for (const EntityRefId& id : ids) text.append(id.IsNull() ? "-" : id.id);
        return text;
    };
    EXPECT_EQ(sorted(byOrder), "bca0-");
    EXPECT_EQ(sorted(byPinned), "bca0-");
    EXPECT_EQ(sorted(downwards), "0acb-");
    EXPECT_EQ(sorted(byType), "0acb-");
    EXPECT_EQ(sorted(byId), "ca0b-");
    EXPECT_EQ(sorted(byAlphabet), "0abc-");
    EXPECT_THROW(sorted(endless), InvalidOperationException);
}

} // namespace Kvd::Test
