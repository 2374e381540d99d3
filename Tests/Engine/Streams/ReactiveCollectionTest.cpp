#include "Streams/ReactiveCollection.h"

#include <gtest/gtest.h>

namespace {

using Letters = ReactiveCollection<char>;

std::string Text(const CollectionAddEvent<char>& event) { return "+" + std::to_string(event.index) + event.value; }
std::string Text(const CollectionRemoveEvent<char>& event) { return "-" + std::to_string(event.index) + event.value; }
std::string Text(const CollectionReplaceEvent<char>& event) {
    return "=" + std::to_string(event.index) + event.oldValue + event.newValue;
}
std::string Text(const CollectionMoveEvent<char>& event) {
    return ">" + std::to_string(event.oldIndex) + std::to_string(event.newIndex) + event.value;
}
std::string Text(Unit) { return "0"; }
std::string Text(int32_t count) { return "#" + std::to_string(count); }

struct Case {
    const char* name;
    std::function<void(Letters&)> change;
    const char *items, *events;
};

const Case cases[] = {
    {"add", [](Letters& letters) { letters.Add('x'); }, "abcx", "+3x #4 "},
    {"insert", [](Letters& letters) { letters.Insert(1, 'x'); }, "axbc", "+1x #4 "},
    {"remove at", [](Letters& letters) { letters.RemoveAt(1); }, "ac", "-1b #2 "},
    {"remove", [](Letters& letters) { EXPECT_TRUE(letters.Remove('c')); }, "ab", "-2c #2 "},
    {"remove what isn't there", [](Letters& letters) { EXPECT_FALSE(letters.Remove('x')); }, "abc", ""},
    {"replace", [](Letters& letters) { letters.Replace(2, 'x'); }, "abx", "=2cx "},
    {"move up", [](Letters& letters) { letters.Move(0, 2); }, "bca", ">02a "},
    {"move down", [](Letters& letters) { letters.Move(2, 0); }, "cab", ">20c "},
    {"clear", [](Letters& letters) { letters.Clear(); }, "", "0 #0 "},
    {"clear twice", [](Letters& letters) { letters.Clear(), letters.Clear(); }, "", "0 #0 0 "},
    {"insert too far", [](Letters& letters) { EXPECT_THROW(letters.Insert(4, 'x'), ArgumentOutOfRangeException); },
        "abc", ""},
    {"move too far", [](Letters& letters) { EXPECT_THROW(letters.Move(0, 3), ArgumentOutOfRangeException); }, "abc",
        ""},
    {"change after disposal", [](Letters& letters) { letters.Dispose(), letters.Add('x'); }, "abcx", ""},
};

} // namespace

TEST(ReactiveCollection, TellsOfEachChange) {
    for (const Case& test : cases) {
        Letters letters({'a', 'b', 'c'});
        std::string events;
        CompositeDisposable subscriptions;
        const auto write = [&](const auto& stream) {
            stream.Subscribe([&](const auto& event) { events += Text(event) + " "; }).AddTo(subscriptions);
        };
        write(letters.ObserveAdd());
        write(letters.ObserveRemove());
        write(letters.ObserveReplace());
        write(letters.ObserveMove());
        write(letters.ObserveReset());
        write(letters.ObserveCountChanged());
        test.change(letters);
        EXPECT_EQ(std::string(letters.begin(), letters.end()), test.items) << test.name;
        EXPECT_EQ(events, test.events) << test.name;
    }
}

TEST(ReactiveCollection, TellsItsCountOnRequest) {
    ReactiveCollection<int> numbers({1, 2});
    std::vector<int32_t> counts;
    const Disposable subscription =
        numbers.ObserveCountChanged(true).Subscribe([&](int32_t count) { counts.push_back(count); });
    numbers.Add(3);
    EXPECT_EQ(counts, (std::vector<int32_t>{2, 3}));
}

TEST(ReactiveCollection, TellsItsCountWhoeverFails) {
    ReactiveCollection<int> items;
    std::vector<int> counts;
    const auto fail = [] { throw InvalidOperationException("busy"); };
    const Disposable adds = items.ObserveAdd().Subscribe(fail), removals = items.ObserveRemove().Subscribe(fail),
                     resets = items.ObserveReset().Subscribe(fail),
                     counting = items.ObserveCountChanged().Subscribe([&](int count) { counts.push_back(count); });
    EXPECT_THROW(items.Add(1), InvalidOperationException);
    EXPECT_THROW(items.Add(2), InvalidOperationException);
    EXPECT_THROW(items.RemoveAt(0), InvalidOperationException);
    EXPECT_THROW(items.Clear(), InvalidOperationException);
    EXPECT_EQ(counts, (std::vector{1, 2, 1, 0}));
}

TEST(ReactiveCollection, MayGoAwayWhileItTells) {
    auto letters = std::make_optional<Letters>();
    const Disposable subscription = letters->ObserveAdd().Subscribe([&] { letters.reset(); });
    letters->Add('a');
    EXPECT_FALSE(letters);
}
