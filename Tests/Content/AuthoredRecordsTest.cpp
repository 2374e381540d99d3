#include "Reference/AuthoredRecords.h"

#include "Records/DailyBonus.h"
#include "Records/Sorters.h"
#include "Records/Weapons.h"

#include <gtest/gtest.h>

namespace {

using Kvd::Reference::RecordMap;

RecordMap Read(std::string_view first, std::string_view second = "{}") {
    const AuthoredFile files[] = {{"First.json", first}, {"Second.json", second}};
    return Kvd::Reference::ReadAuthoredRecords(files);
}

template<class T> Ref<T> Get(const RecordMap& records, const char* id) {
    return Ref<EntityRef>(records.Get(EntityRefId(id)).get()).As<T>();
}

String ErrorOf(std::string_view text) {
    try {
        Read(text);
        return "none";
    } catch (const FormatException& error) {
        return error.Message();
    }
}

} // namespace

TEST(AuthoredRecords, AreLinkedAcrossFilesAndInPlace) {
    const RecordMap records = Read(R"({
        "order": { "@type": "EntitySorterByOrderRef", "nextSorter": "type" },
        "bonus": { "@type": "DailyBonusRef", "days": [{}, { "regularRewards": { "id_box": 3 } }] }
    })",
        R"({
        "type": { "@type": "EntitySorterByTypeRef", "nextSorter": { "nextSorter": { "@type": "EntitySorterByRefIdRef" } } },
        "id_box": { "@type": "SimpleDropRef" }
    })");
    EXPECT_EQ(records.Count(), 8);
    EXPECT_EQ(Get<EntitySorterRef>(records, "order")->nextSorter, Get<EntitySorterByTypeRef>(records, "type"));
    EXPECT_EQ(Get<EntitySorterRef>(records, "type_nextSorter")->nextSorter,
        Get<EntitySorterByRefIdRef>(records, "type_nextSorter_nextSorter"));
    const Ref<DailyBonusDayRef> second = Get<DailyBonusRef>(records, "bonus")->days[1];
    EXPECT_EQ(second->id, EntityRefId("bonus_days_2"));
    EXPECT_EQ(second->regularRewards.GetAmount(Get<InventoryRef>(records, "id_box")), 3);
}

TEST(AuthoredRecords, TakeOverWhatIsWrittenForOthers) {
    const RecordMap records = Read(R"({
        "next": { "@type": "EntitySorterByRefIdRef", "@like": "first", "refIdsOrder": ["b"] },
        "first": { "@type": "EntitySorterByRefIdRef", "isDescending": true, "refIdsOrder": ["a"], "nextSorter": {} }
    })");
    const auto next = Get<EntitySorterByRefIdRef>(records, "next");
    EXPECT_TRUE(next->isDescending);
    EXPECT_EQ(next->nextSorter, Get<EntitySorterRef>(records, "first_nextSorter"));
    ASSERT_EQ(next->refIdsOrder.Count(), 1);
    EXPECT_EQ(next->refIdsOrder[0], "b");
}

TEST(AuthoredRecords, TakeOverEntriesThatAreLeftOut) {
    const RecordMap records = Read(R"({
        "rifle": { "@type": "WeaponRef", "baseStatsRef": { "stats": { "clipSize": 30, "reloadTime": 2 } } },
        "fine_rifle": { "@type": "WeaponRef", "@like": "rifle",
            "baseStatsRef": { "@like": "rifle_baseStatsRef", "stats": { "clipSize": 40 } } }
    })");
    const auto fine = Get<WeaponRef>(records, "fine_rifle");
    EXPECT_EQ(fine->baseStatsRef->stats.Get(WeaponStats::clipSize), 40);
    EXPECT_EQ(fine->baseStatsRef->stats.Get(WeaponStats::reloadTime), 2);
    EXPECT_EQ(Get<WeaponRef>(records, "rifle")->baseStatsRef->stats.Get(WeaponStats::clipSize), 30);
}

TEST(AuthoredRecords, AreMadeForEachName) {
    const RecordMap records = Read(R"({
        "@each": ["a", "b"],
        "order_{}": { "@type": "EntitySorterByRefIdRef", "refIdsOrder": ["{}1"], "nextSorter": "last_{}" },
        "last_{}": { "@type": "EntitySorterByOrderRef" }
    })");
    EXPECT_EQ(records.Count(), 4);
    EXPECT_EQ(Get<EntitySorterByRefIdRef>(records, "order_b")->refIdsOrder[0], "b1");
    EXPECT_EQ(Get<EntitySorterRef>(records, "order_b")->nextSorter, Get<EntitySorterRef>(records, "last_b"));
}

TEST(AuthoredRecords, NameThePlaceAndTheRecordOfAnError) {
    const struct {
        std::string_view text, error;
    } cases[] = {
        {R"({ "a": { "@type": "EntitySorterRef", "nxet": 2 } })",
            "First.json:1:46: EntitySorterRef has no member \"nxet\". (a)"},
        {R"({ "a": { "@type": "EntitySorterRef", "nextSorter": "b" } })",
            "First.json:1:52: There is no record \"b\". (a)"},
        {R"({ "a": { "@type": "EntitySorterRef", "nextSorter": "c" }, "c": { "@type": "SimpleDropRef" } })",
            "First.json:1:52: \"c\" is no EntitySorterRef. (a)"},
        {R"({ "a": { "@type": "DailyBonusRef", "days": [{ "lidTitle": 5 }] } })",
            "First.json:1:59: This is no String. (a_days_1)"},
        {R"({ "a": { "@type": "EntitySorterRef", "id": "b" } })",
            "First.json:1:44: The id of a record is its name. (a)"},
        {R"({ "a": { "@type": "Sorter" } })", "First.json:1:19: \"Sorter\" is no EntityRef. (a)"},
        {R"({ "a": {} })", "First.json:1:8: \"@type\" must say which EntityRef this is. (a)"},
        {R"({ "a": { "@type": "InventoryRef" } })",
            "First.json:1:8: \"@type\" must say which InventoryRef this is. (a)"},
        {R"({ "a": [] })", "First.json:1:8: This is no EntityRef. (a)"},
        {R"({ "a": { "@type": "EntitySorterRef", "nextSorter": {} }, "a_nextSorter": { "@type": "SimpleDropRef" } })",
            "First.json:1:74: There is a second record \"a_nextSorter\". (a_nextSorter)"},
        {R"({ "a": { "@type": "EntitySorterRef", "@like": "b" }, "b": { "@type": "SimpleDropRef" } })",
            "First.json:1:47: \"b\" is no EntitySorterRef. (a)"},
        {R"({ "a": { "@type": "EntitySorterRef", "@like": "b" }, "b": { "@type": "EntitySorterRef", "@like": "c" },
              "c": { "@type": "EntitySorterRef" } })",
            "First.json:1:47: \"b\" is like \"c\" itself, so name that one. (a)"},
        {"[]", "First.json:1:1: Records stand in an object, by their ids."},
    };
    for (const auto& [text, error] : cases) EXPECT_EQ(ErrorOf(text), error);
}
