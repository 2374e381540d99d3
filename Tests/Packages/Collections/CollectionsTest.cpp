#include "Collections/BinarySearchExtension.h"
#include "Collections/OrderedDictionary.h"
#include "Collections/OrderedHashSet.h"

#include <gtest/gtest.h>

using namespace Jub::Qtv::Linq;
using namespace OrderedCollections;

namespace {

std::string TextOf(const auto& items) {
    std::string text;
    for (const auto& item : items)
        if constexpr (requires { item.key; })
            text += std::string(item.key) + std::to_string(item.value) + ' ';
        else
            text += std::string(item) + ' ';
    return text;
}

} // namespace

TEST(BinarySearchExtension, FindsWhereAComparisonBeginsAndEndsToHold) {
    const List<int32_t> list = {1, 3, 3, 3, 7}, none;
    struct Case {
        int32_t value, first, last; // not below the value, not above it
    };
    for (const auto& [value, first, last] : {Case{0, 0, -1}, {1, 0, 0}, {2, 1, 0}, {3, 1, 3}, {7, 4, 4}, {8, 5, 4}}) {
        EXPECT_EQ(FindFirstIndexGreaterThanOrEqualTo(list, value), first) << value;
        EXPECT_EQ(BinarySearchLast(list, value, std::less_equal<>()), last) << value;
    }
    EXPECT_EQ(BinarySearchFirst(none, 1, std::greater<>()), 0);
    EXPECT_EQ(BinarySearchLast(none, 1, std::less<>()), -1);
    EXPECT_THROW(BinarySearchFirst(List<float>(nullptr), 1.0f, std::less<>()), ArgumentNullException);
}

TEST(LinkedList, KeepsItsOrder) {
    Internal::LinkedList<String> list;
    EXPECT_THROW(list.RemoveFirst(), InvalidOperationException);
    const auto b = list.AddFirst("b");
    list.AddAfter(b, "c");
    list.AddBefore(b, "a");
    list.AddLast("d");
    EXPECT_EQ(TextOf(list), "a b c d ");
    EXPECT_EQ(*std::next(list.First()), "b");
    EXPECT_EQ(*std::prev(list.Last()), "c");
    EXPECT_EQ(list.Find("b"), b);
    list.AddLast("b");
    EXPECT_EQ(list.FindLast("b"), list.Last());
    EXPECT_EQ(list.FindLast("x"), list.None());
    list.RemoveLast();
    EXPECT_TRUE(list.Remove("d"));
    EXPECT_FALSE(list.Remove("d"));
    EXPECT_FALSE(list.Contains("d"));
    list.AddLast("d");
    list.Remove(b);
    list.RemoveFirst();
    list.RemoveLast();
    EXPECT_EQ(TextOf(list), "c ");
    for (int i = 0; i < 500; i++) list.AddLast("x");
    list.Clear();
    list.AddLast("y");
    EXPECT_EQ(TextOf(list), "y ");
    EXPECT_THROW(for (const String& item : list) list.AddLast(item), InvalidOperationException);
}

TEST(OrderedDictionary, AKeyThatComesAgainIsTheLast) {
    OrderedDictionary<String, int32_t> ages;
    ages.Add("Ann", 1);
    ages.Add("Bob", 2);
    ages.Add("Cid", 3);
    ages.Set("Ann", 4);
    EXPECT_EQ(TextOf(ages), "Ann4 Bob2 Cid3 ");
    EXPECT_TRUE(ages.Remove("Ann"));
    EXPECT_FALSE(ages.Remove("Ann"));
    ages.Set("Ann", 5);
    EXPECT_EQ(TextOf(ages), "Bob2 Cid3 Ann5 ");
    EXPECT_EQ(TextOf(ages.Keys()), "Bob Cid Ann ");
    EXPECT_EQ(std::ranges::max(ages.Values()), 5);
    EXPECT_FALSE(ages.Remove("Cid", 4));
    EXPECT_TRUE(ages.Contains("Cid", 3));
    EXPECT_EQ(ages.Get("Cid"), 3);
    EXPECT_EQ(ages.Find("Dan"), nullptr);
    EXPECT_THROW(ages.Get("Dan"), KeyNotFoundException);
    try {
        ages.Add("Bob", 9);
        FAIL();
    } catch (const ArgumentException& error) {
        EXPECT_EQ(error.Message(), "Can't add value 9 because there's already key Bob with value 2");
    }
    const auto moved = std::move(ages);
    EXPECT_EQ(moved.Get("Bob"), 2);
}

TEST(OrderedHashSet, AnItemThatComesAgainIsTheLast) {
    OrderedHashSet<String> names;
    for (const char* name : {"a", "b", "c", "d"}) EXPECT_TRUE(names.Add(name));
    EXPECT_FALSE(names.Add("a"));
    EXPECT_TRUE(names.Remove("a"));
    EXPECT_TRUE(names.Add("a"));
    EXPECT_TRUE(names.Add(nullptr));
    EXPECT_TRUE(names.Contains(String()));
    EXPECT_EQ(names.RemoveWhere([](const String& name) { return name == "c" || name == nullptr; }), 2);
    EXPECT_EQ(TextOf(names), "b d a ");
    names.IntersectWith(std::vector<String>{"a", "x", "b", "a"});
    EXPECT_EQ(TextOf(names), "b a ");
    names.Clear();
    EXPECT_EQ(names.Count(), 0);
}
