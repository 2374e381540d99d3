#include "Mvvm/BoundValue.h"
#include "Mvvm/ComparisonBuilder.h"
#include "Mvvm/Conversion.h"
#include "Mvvm/VersionedList.h"
#include "Mvvm/ViewModelCollection.h"
#include "Text/ToText.h"

#include <gtest/gtest.h>

namespace Kvd::Mvvm {

struct Row {
    String name;
};
DESCRIBED(Row)
DESCRIBE(Row, FIELDS(name))

struct Table : IVersioned {
    int32_t version() const override { return current; }
    List<int32_t> evenNumbers() const {
        List<int32_t> even;
        for (int32_t number : numbers)
            if (number % 2 == 0) even.Add(number);
        return even;
    }

    List<int32_t> numbers = {1, 2, 3, 4};
    std::shared_ptr<ViewModelCollection<std::shared_ptr<Row>>> rows;
    int32_t current = 0;
};
DESCRIBED(Table)
DESCRIBE(Table, BASE(IVersioned) FIELDS(numbers, rows) PROPERTIES(evenNumbers))

namespace {

std::string Script(std::string_view original, std::string_view modified) {
    std::string script;
    for (const EditOperation& edit :
        Diff(original.size(), modified.size(), [&](int32_t a, int32_t b) { return original[a] == modified[b]; }))
        script += edit.kind == EditOperation::Kind::Insert
                      ? std::string("+") + modified[edit.modifiedIndex] + std::to_string(edit.originalIndex) + " "
                      : "-" + std::to_string(edit.originalIndex) + " ";
    return script;
}

// What a list control would show that only hears of changes.
struct Shown {
    explicit Shown(CollectionAdapter& adapter) : adapter(adapter) {
        for (int32_t i = 0; i < adapter.Count(); i++) items.Add(adapter.GetItem(i));
        subscription = adapter.ObserveChanges().Subscribe([this](const CollectionChange& change) {
            using enum CollectionChange::Kind;
            if (change.kind == ItemInserted) items.Insert(change.index, this->adapter.GetItem(change.index));
            if (change.kind == ItemDeleted) items.RemoveAt(change.index);
            changes += change.kind == ItemInserted || change.kind == ItemDeleted;
        });
    }

    std::string Text() const {
        std::string text;
        for (const Any& item : items) text.append(Convert<String>(item)).append(" ");
        return text;
    }

    CollectionAdapter& adapter;
    List<Any> items;
    int changes = 0;
    Disposable subscription;
};

} // namespace

TEST(MyersDiffAlgorithm, FindsTheShortestScript) {
    const std::pair<std::array<std::string_view, 2>, std::string_view> cases[] = {{{"", "pq"}, "+p0 +q0 "},
        {{"pq", ""}, "-0 -1 "}, {{"abc", "abc"}, ""}, {{"ab", "ba"}, "-0 +a2 "}, {{"abc", "azc"}, "-1 +z2 "},
        {{"a", "cb"}, "+c0 +b0 -0 "}, {{"ab", "cd"}, "-0 -1 +c2 +d2 "}, {{"abc", "cba"}, "-0 -1 +b3 +a3 "},
        {{"abc", "bca"}, "-0 +a3 "}, {{"aab", "ab"}, "-1 "}, {{"ab", "aab"}, "+a1 "}, {{"bcd", "abcd"}, "+a0 "},
        {{"abcd", "abc"}, "-3 "}};
    for (const auto& [lists, script] : cases) EXPECT_EQ(Script(lists[0], lists[1]), script) << lists[0] << lists[1];

    // Any script leads from one list to the other.
    uint32_t random = 1;
    for (int i = 0; i < 300; i++) {
        std::string lists[2];
        for (std::string& list : lists)
            for (int length = (random = HashNumber(random)) % 12; length > 0; length--)
                list += 'a' + (random = HashNumber(random)) % 4;
        std::string edited = lists[0];
        ForEachEdit(
            Diff(lists[0].size(), lists[1].size(), [&](int32_t a, int32_t b) { return lists[0][a] == lists[1][b]; }),
            [&](const EditOperation& edit, int32_t index) {
            if (edit.kind == EditOperation::Kind::Insert)
                edited.insert(index, 1, lists[1][edit.modifiedIndex]);
            else
                edited.erase(index, 1);
        });
        EXPECT_EQ(edited, lists[1]) << lists[0];
    }
}

TEST(ViewModelCollection, KeepsTheItemsOfModelsThatStay) {
    const auto models = std::make_shared<VersionedList<String>>(List<String>{"b", "a", "c"});
    int made = 0;
    const auto rows = ViewModelCollection<std::shared_ptr<Row>>::Create(
        [models]() -> auto& { return *models; }, [&](const String& name) {
        made++;
        if (name == "bad") throw InvalidOperationException("a bad name");
        return std::make_shared<Row>(name);
    }, models);
    Shown shown(*rows);
    const auto names = [&] {
        std::string text;
        for (const auto& row : *rows) text.append(row->name).append(" ");
        return text;
    };
    EXPECT_EQ(names(), "b a c ");
    const std::shared_ptr<Row> b = (*rows)[0];

    rows->sortingComparison(ComparisonBuilder<std::shared_ptr<Row>>().Descending(&Row::name).Build());
    EXPECT_EQ(names(), "c b a ");
    models->RemoveAt(2);
    models->Add("d");
    EXPECT_EQ(names(), "d b a ");
    EXPECT_EQ((*rows)[1], b);
    EXPECT_EQ(made, 4);

    const int32_t version = rows->version();
    rows->filter([](const auto& row) { return row->name != "a"; });
    EXPECT_EQ(rows->Count(), 2);
    EXPECT_NE(rows->version(), version);
    EXPECT_EQ(shown.items.Count(), 2);

    models->Add("bad");
    EXPECT_THROW(rows->Count(), InvalidOperationException);
    EXPECT_THROW(rows->Count(), InvalidOperationException); // old items do not pass for new ones
    models->Remove("bad");
    EXPECT_EQ(names(), "d b ");
}

TEST(ViewModelCollection, OthersShowItInTheirOwnOrder) {
    const auto numbers = std::make_shared<VersionedList<int32_t>>(List<int32_t>{3, 1, 2});
    const auto sorted = ToSorted(numbers, ComparisonBuilder<int32_t>().Ascending(std::identity()).Build());
    const auto odd = ToFiltered(sorted, [](int32_t number) { return number % 2 != 0; });
    Shown shown(*odd);
    EXPECT_EQ(shown.Text(), "1 3 ");
    numbers->AddRange(List<int32_t>{0, 5, 4});
    odd->Update();
    EXPECT_EQ(shown.Text(), "1 3 5 ");
    EXPECT_EQ(shown.changes, 1);
    EXPECT_EQ(odd->IndexOf(5), 2);
    EXPECT_EQ(sorted->Count(), 6);

    // A subscriber that throws keeps no other from being notified, and reading meanwhile does not begin anew.
    const Disposable failing = odd->ObserveChanges().Take(1).Subscribe([&] {
        numbers->Add(7);
        EXPECT_GT(odd->Count(), 0);
        throw InvalidOperationException("a view failed");
    });
    numbers->RemoveAll([](int32_t number) { return number == 1 || number == 5; });
    EXPECT_THROW(odd->Update(), InvalidOperationException);
    EXPECT_EQ(shown.Text(), "3 ");
}

TEST(ListCollectionAdapter, FollowsAListOfAViewModel) {
    const auto table = std::make_shared<Table>();
    table->rows = ViewModelCollection<std::shared_ptr<Row>>::Create(
        [] { return List<std::shared_ptr<Row>>{std::make_shared<Row>("a")}; }, Versioned::immutable);
    const auto bound = [&](const char* path) { return BoundValue(table, BindingPath::Find(TypeOf<Table>(), path)); };
    BoundValue numbers = bound("numbers"), even = bound("evenNumbers"), rows = bound("rows"),
               count = bound("rows.Count"), length = bound("numbers.Count");
    for (BoundValue* value : {&numbers, &even, &rows, &count, &length}) EXPECT_TRUE(value->Update());
    const auto adapter = Convert<std::shared_ptr<CollectionAdapter>>(numbers.value()),
               evenAdapter = Convert<std::shared_ptr<CollectionAdapter>>(even.value());
    EXPECT_EQ(Convert<std::shared_ptr<CollectionAdapter>>(rows.value())->Count(), 1);
    EXPECT_EQ(count.value(), 1);
    EXPECT_EQ(length.value(), 4);

    Shown shown(*adapter), shownEven(*evenAdapter);
    table->numbers = {1, 3, 4, 6};
    table->current++;
    EXPECT_FALSE(numbers.Update() || even.Update()) << "it is the same collection";
    adapter->Update();
    evenAdapter->Update();
    EXPECT_EQ(shown.Text(), "1 3 4 6 ");
    EXPECT_EQ(shown.changes, 2);
    EXPECT_EQ(shownEven.Text(), "4 6 ");
}

TEST(VersionedList, IsAnotherVersionOnlyAfterAChange) {
    VersionedList<int32_t> list;
    const auto changes = [&](auto change) {
        const int32_t before = list.version();
        try {
            change();
        } catch (const InvalidOperationException&) {
        }
        return list.version() - before;
    };
    EXPECT_EQ(changes([&] { list.Clear(); }), 0);
    EXPECT_EQ(changes([&] { list.AddRange(List<int32_t>{1, 2, 3}); }), 1);
    EXPECT_EQ(changes([&] { list.AddRange(List<int32_t>()); }), 0);
    EXPECT_EQ(changes([&] { list.Set(0, 1); }), 1);
    EXPECT_EQ(changes([&] { list.Remove(9); }), 0);
    EXPECT_EQ(changes([&] { list.RemoveAll([](int32_t item) { return item > 1; }); }), 1);
    struct Failing {
        struct Walk {
            int32_t at;
            int32_t operator*() const { return at < 2 ? at : throw InvalidOperationException("no more"); }
            Walk& operator++() { return at++, *this; }
            bool operator!=(const Walk& other) const { return at != other.at; }
        };
        Walk begin() const { return {0}; }
        Walk end() const { return {5}; }
    };
    EXPECT_EQ(changes([&] { list.AddRange(Failing()); }), 1) << "two items came before it failed";
    EXPECT_EQ(list.Count(), 3);
}

} // namespace Kvd::Mvvm
