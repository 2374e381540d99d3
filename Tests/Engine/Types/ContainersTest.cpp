#include "Types/List.h"
#include "Types/Map.h"
#include "Types/Set.h"

#include <gtest/gtest.h>

namespace {

template<class T> String Keys(const T& map) {
    List<String> keys;
    for (const auto& [key, value] : map) keys.Add(key);
    return String::Join(" ", keys);
}

} // namespace

TEST(List, ChecksAccessAndIsMovedOrCloned) {
    List<String> list = {"a", "b", "c"};
    list.Add(list[0]);
    list.Insert(1, "x");
    list.RemoveAt(0);
    EXPECT_EQ(String::Join("", list), "xbca");
    EXPECT_THROW((void)list[4], ArgumentOutOfRangeException);
    EXPECT_THROW((void)list[-1], ArgumentOutOfRangeException);
    EXPECT_THROW(list.Insert(6, ""), ArgumentOutOfRangeException);

    List<String> copy = list.Clone();
    const List<String> moved = std::move(list);
    copy.RemoveIf([](const String& item) { return item == "b"; });
    EXPECT_EQ(copy.Count(), 3);
    EXPECT_EQ(moved.Count(), 4);
}

TEST(List, KeepsItemsWhileItGrowsFromItself) {
    List<String> list = {"first"};
    for (int i = 0; i < 100; i++) list.Emplace(list[0]);
    list.AddRange(list);
    EXPECT_EQ(list.Count(), 202);
    EXPECT_EQ(list.Last(), "first");
}

TEST(List, HoldsNothingThatWasNotMade) {
    struct Refusing {
        explicit Refusing(bool isRefused) {
            if (isRefused) throw FormatException("no");
        }
        String text = "made";
    };
    List<Refusing> list;
    list.Emplace(false);
    EXPECT_THROW(list.Emplace(true), FormatException);
    EXPECT_EQ(list.Count(), 1);
}

TEST(List, SortsAndKeepsTheOrderOfEqualItems) {
    List<String> list = {"b1", "a2", "b3", "a4"};
    list.Sort([](const String& a, const String& b) { return a.View()[0] < b.View()[0]; });
    EXPECT_EQ(String::Join(" ", list), "a2 a4 b1 b3");
}

TEST(List, AbsentWalksAsEmpty) {
    List<int> absent = nullptr;
    for (int item : absent) FAIL() << item;
    EXPECT_TRUE(absent == nullptr && absent.Clone() == nullptr);
    EXPECT_FALSE(List<int>() == nullptr);
    EXPECT_THROW(absent.Add(1), NullReferenceException);
}

TEST(Map, FillsVacatedPlacesLastOutFirstIn) {
    Map<String, int> map = {{"a", 1}, {"b", 2}, {"c", 3}, {"d", 4}};
    EXPECT_TRUE(map.Remove("b"));
    EXPECT_TRUE(map.Remove("d"));
    EXPECT_FALSE(map.Remove("d"));
    map.Add("x", 5);
    EXPECT_EQ(Keys(map), "a c x");
    map.Add("y", 6);
    map.Add("z", 7);
    EXPECT_EQ(Keys(map), "a y c x z");
    EXPECT_EQ(Keys(map.Clone()), "a y c x z");
}

TEST(Map, RefusesDoubleKeysMissingKeysAndChangesWhileWalked) {
    Map<String, int> map = {{"a", 1}};
    EXPECT_THROW(map.Add("a", 2), ArgumentException);
    EXPECT_THROW((void)map.Get("b"), KeyNotFoundException);
    EXPECT_EQ(map.Set("a", 3), 3);
    EXPECT_EQ(map.Count(), 1);
    EXPECT_THROW(for (auto& [key, value] : map) map.Add(key + "!", value), InvalidOperationException);
    auto take = [](Map<String, int>& from) { return std::move(from); };
    EXPECT_THROW(for ([[maybe_unused]] auto& entry : map) take(map), InvalidOperationException);
    Map<String, int> absent = nullptr;
    EXPECT_EQ(absent.Find("a"), nullptr);
    EXPECT_THROW(absent.Add("a", 1), NullReferenceException);
}

TEST(Map, MayBeChangedByTheEndOfWhatIsRemoved) {
    struct Successor {
        Map<String, std::unique_ptr<Successor>>& map;
        ~Successor() {
            for (int i = 0; i < 10; i++) map.Add("after " + std::to_string(i), nullptr);
        }
    };
    Map<String, std::unique_ptr<Successor>> map;
    map.Add("before", nullptr);
    map.Add("removed", std::make_unique<Successor>(map));
    map.Remove("removed");
    EXPECT_EQ(Keys(map), "before after 0 after 1 after 2 after 3 after 4 after 5 after 6 after 7 after 8 after 9");
}

TEST(Map, NamesTheKeyInItsErrors) {
    enum class Metal { Gold = 7 };
    try {
        (void)Map<Metal, int>().Get(Metal::Gold);
        FAIL();
    } catch (const KeyNotFoundException& error) {
        EXPECT_EQ(error.Message(), "There is no entry with the key \"7\".");
    }
}

// The map against the simplest list of pairs that does the same.
TEST(Map, AgreesWithAPlainListThroughRandomChanges) {
    Map<int32_t, int> map;
    std::vector<std::optional<std::pair<int32_t, int>>> places;
    std::vector<size_t> vacant;
    uint32_t random = 1;
    for (int step = 0; step < 20000; step++) {
        random = random * 1664525 + 1013904223;
        const int32_t key = static_cast<int32_t>(random >> 16) % 300;
        const auto at =
            std::find_if(places.begin(), places.end(), [&](auto& place) { return place && place->first == key; });
        ASSERT_EQ(map.Contains(key), at != places.end());
        if (at != places.end()) {
            ASSERT_EQ(map.Get(key), (*at)->second);
            if (random & 0x8000) {
                map.Remove(key);
                at->reset();
                vacant.push_back(static_cast<size_t>(at - places.begin()));
            }
        } else {
            map.Add(key, step);
            if (vacant.empty())
                places.push_back(std::pair(key, step));
            else
                places[vacant.back()] = std::pair(key, step), vacant.pop_back();
        }
    }
    std::vector<int> expected, walked;
    for (auto& place : places)
        if (place) expected.push_back(place->second);
    for (auto& [key, value] : map) walked.push_back(value);
    EXPECT_EQ(walked, expected);
}

TEST(Set, HoldsEachItemOnce) {
    Set<String> set = {"a", "b", "a"};
    EXPECT_EQ(set.Count(), 2);
    EXPECT_FALSE(set.Add("b"));
    EXPECT_TRUE(set.Contains("b"));
    EXPECT_TRUE(set.Remove("a"));
    for (const String& item : set) EXPECT_EQ(item, "b");
}
