#include "RxMvvm/SelectionCollection.h"
#include "Tasks/MainThread.h"
#include "Types/Hash.h"

#include <gtest/gtest.h>

using namespace Jub::RxMvvm;

namespace {

// "=1 +2 -3": replaced, inserted and removed at these places.
std::string Script(std::string_view source, std::string_view dest, int32_t limit = 10) {
    const auto edits =
        FindEditSequence(source.size(), dest.size(), [&](int32_t a, int32_t b) { return source[a] == dest[b]; }, limit);
    if (!edits) return "none";
    std::string script, edited(source);
    for (const auto& [kind, index, destIndex] : *edits) {
        using enum EditOperation::Kind;
        script += (kind == Replace ? "=" : kind == Insert ? "+" : "-") + std::to_string(index) + " ";
        if (kind == Replace) edited[index] = dest[destIndex];
        if (kind == Insert) edited.insert(index, 1, dest[destIndex]);
        if (kind == Remove) edited.erase(index, 1);
    }
    EXPECT_EQ(edited, dest) << source;
    return script;
}

struct Item : IDisposable {
    Item(char name, std::string& log) : name(name), log(log) { log += name; }
    void Dispose() override { log += std::string("~") + name; }

    char name;
    std::string& log;
};

List<char> Letters(std::string_view letters) {
    List<char> list;
    list.AddRange(letters);
    return list;
}

} // namespace

TEST(WagnerFischer, FindsShortScripts) {
    struct Case {
        std::string_view source, dest, script;
        int32_t limit = 10;
    };
    for (const auto& [source, dest, script, limit] : {
             Case{"abc", "abc", ""},
             {"ab", "b", "-0 "},
             {"a", "aa", "+1 "},
             {"", "ab", "+0 +1 "},
             {"ab", "", "-0 -0 "},
             {"abcd", "acbd", "=1 =2 "},
             {"abcde", "eabcd", "+0 -5 "},
             {"kitten", "sitting", "=0 =4 +6 "},
             {"cccaaa", "aabc", "-0 -0 =0 =2 =3 ", 4},
             {"cccaaa", "aabc", "none", 3},
             {"a", "b", "none", 0},
             {"abcdefghijk", "bcdefghijka", "-0 +10 ", 1},
             {"abcdefghijk", "", "none"},
         })
        EXPECT_EQ(Script(source, dest, limit), script) << source << " " << dest;

    uint32_t random = 1;
    for (int i = 0; i < 300; i++) {
        std::string lists[2];
        for (std::string& list : lists)
            for (int length = (random = HashNumber(random)) % 12; length > 0; length--)
                list += 'a' + (random = HashNumber(random)) % 4;
        Script(lists[0], lists[1], 3);
        Script(lists[0], lists[1]);
    }
    const auto never = [](int32_t, int32_t) { return false; };
    EXPECT_THROW(FindEditSequence(40'000, 40'001, never, 10), ArgumentException);
    EXPECT_EQ(FindEditSequence(0, 40'000, never, 10), std::nullopt);
}

TEST(SelectionCollection, KeepsTheItemsOfWhatStays) {
    std::string log, events;
    const Subject<List<char>> source;
    {
        const auto items = ToSelectionCollection(source, [&](char name) { return std::make_shared<Item>(name, log); });
        const Disposable adds = items.ObserveAdd().Subscribe(
                             [&](const auto& event) { events += "+" + std::to_string(event.index); }),
                         resets = items.ObserveReset().Subscribe([&] { events += "!"; });
        const auto push = [&](std::string_view letters) {
            log = events = "";
            source.OnNext(Letters(letters));
            return log + " " + events;
        };
        EXPECT_EQ(push("abc"), "abc +0+1+2");
        EXPECT_EQ(push("abc"), " ");
        EXPECT_EQ(push("axc"), "~bx ");
        EXPECT_EQ(push("ac"), "~x ");
        EXPECT_EQ(push("caxxxxxxxxxxx"), "~a~ccaxxxxxxxxxxx !+0+1+2+3+4+5+6+7+8+9+10+11+12");
        push("ab");
        log = "";
        items.Dispose();
        items.Dispose();
        EXPECT_EQ(log, "~a~b");
        source.OnNext(Letters("x"));
        EXPECT_EQ(items.Count(), 2);
        EXPECT_EQ(items.selectionIndex().value(), -1);
    }
    {
        const auto dropped = ToSelectionCollection(
            Observable<List<char>>::Return(Letters("q")), [&](char name) { return std::make_shared<Item>(name, log); });
        log = "";
    }
    EXPECT_EQ(log, "~q");
    EXPECT_FALSE(source.HasObservers());
}

TEST(SelectionCollection, GoesOnAfterItemsThatFail) {
    struct Fragile {
        Fragile(char name, std::string& log) : name(name), log(log) {
            if (name == 'x') throw InvalidOperationException("x can't be made");
        }
        void Dispose() {
            log += name;
            if (name == 'b') throw InvalidOperationException("b doesn't want to go");
        }

        char name;
        std::string& log;
    };
    std::string log;
    int32_t errors = 0;
    const auto before = SetUnhandledErrorHandler([&](const std::exception_ptr&) { errors++; });
    const Subject<List<char>> source;
    {
        const auto items =
            ToSelectionCollection(source, [&](char name) { return std::make_shared<Fragile>(name, log); });
        source.OnNext(Letters("axbc"));
        ASSERT_EQ(items.Count(), 4);
        EXPECT_EQ(items[1], nullptr);
        source.OnNext(Letters("abc"));
        EXPECT_EQ(items[1]->name, 'b');
        const auto fail = [] { throw InvalidOperationException("busy"); };
        Disposable removals = items.ObserveRemove().Subscribe(fail);
        EXPECT_THROW(source.OnNext(Letters("")), InvalidOperationException);
        EXPECT_EQ(log, "abc");
        removals.Dispose();
        source.OnNext(Letters("bd"));
        log = "";
    }
    EXPECT_EQ(log, "bd");
    EXPECT_EQ(errors, 5);
    SetUnhandledErrorHandler(before);
}

TEST(SelectionCollection, SelectsAPlace) {
    ReactiveCollection<int32_t> numbers(List<int32_t>{1, 2, 3});
    const SelectionCollection<int32_t> items(numbers);
    std::vector<int32_t> selected, second;
    const Disposable first = items.ObserveSelectedElement().Subscribe([&](int32_t item) { selected.push_back(item); }),
                     other = items.ObserveElementAt(1).Subscribe([&](int32_t item) { second.push_back(item); });
    items.selectionIndex().value(items.IndexOf(2));
    numbers.Insert(0, 9);
    numbers.Replace(1, 8);
    numbers.Clear();
    EXPECT_EQ(selected, (std::vector{0, 2, 1, 8, 0}));
    EXPECT_EQ(second, (std::vector{2, 1, 8, 0}));
    EXPECT_EQ(items.selectionIndex().value(), 1);
    EXPECT_EQ(items.IndexOf(2), -1);
}

TEST(Follow, KeepsWhatHasTheSameKey) {
    const Subject<List<std::pair<int, int>>> source;
    const auto items = Follow(source, SameKey(&std::pair<int, int>::first));
    source.OnNext({{1, 10}, {2, 20}});
    source.OnNext({{1, 11}, {3, 30}});
    EXPECT_EQ(items[0].second, 10);
    EXPECT_EQ(items[1].second, 30);
}
