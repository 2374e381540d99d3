#include "Streams/BehaviorSubject.h"
#include "Streams/ReactiveCommand.h"

#include <gtest/gtest.h>

namespace {

// What a subscriber of a stream hears.
template<class T> struct Heard {
    explicit Heard(const Observable<T>& stream)
        : subscription(stream.Subscribe(
              [this](const T& value) { values.push_back(value); }, nullptr, [this] { isOver = true; })) {}

    std::vector<T> values;
    bool isOver = false;
    Disposable subscription;
};

using Received = std::vector<int>;

} // namespace

TEST(ReactiveProperty, TellsItsValueAndThenEachChange) {
    CompositeDisposable owner;
    const ReactiveProperty<int> property = owner.Add(ReactiveProperty<int>(1));
    const Heard first(property);
    property.value(1);
    property.value(2);
    const Heard second(property);
    property.value(3);
    EXPECT_EQ(first.values, (Received{1, 2, 3}));
    EXPECT_EQ(second.values, (Received{2, 3}));
    owner.Dispose();
    property.value(4);
    const Heard late(property);
    EXPECT_EQ(property.value(), 4);
    EXPECT_EQ(first.values, (Received{1, 2, 3}));
    EXPECT_TRUE(property.IsDisposed());
    EXPECT_TRUE(first.isOver);
    EXPECT_TRUE(late.isOver);
}

TEST(ReactiveProperty, NeverTellsAnOldValueAfterANewOne) {
    const ReactiveProperty<String> property("");
    std::vector<String> corrected;
    const Disposable correcting = property.Subscribe([&](const String& text) {
        if (text == "bad") property.value("good");
        corrected.push_back(text);
    });
    const Heard<String> behind(property);
    property.value("bad");
    EXPECT_EQ(corrected, (std::vector<String>{"", "good", "bad"})) << "who changes it still has the value it was told";
    EXPECT_EQ(behind.values, (std::vector<String>{"", "good"}));
}

TEST(ReactiveProperty, MissesNoChangeThatItsFirstValueCauses) {
    const ReactiveProperty<int> property(1);
    Received values;
    const Disposable subscription = property.Subscribe([&](int value) {
        values.push_back(value);
        if (value < 3) property.value(value + 1);
    });
    EXPECT_EQ(values, (Received{1, 2, 3}));
}

TEST(ReadOnlyReactiveProperty, FollowsAStream) {
    const Subject<int> source;
    const ReadOnlyReactiveProperty<int> changes(source), all(source, Repeats::Told);
    EXPECT_EQ(changes.value(), 0);
    const Heard heardChanges(changes), heardAll(all);
    for (const int value : {5, 5, 6}) source.OnNext(value);
    EXPECT_EQ(heardChanges.values, (Received{5, 6}));
    EXPECT_EQ(heardAll.values, (Received{5, 5, 6}));
    changes.Dispose();
    source.OnNext(7);
    EXPECT_EQ(changes.value(), 6) << "a disposed property follows no more";
    EXPECT_EQ(all.value(), 7);

    const ReadOnlyReactiveProperty<int> once(Observable<int>::Return(8));
    const Heard late(once);
    EXPECT_EQ(late.values, Received{8}) << "the stream was over before anybody came";
}

TEST(ReadOnlyReactiveProperty, RaisesAnErrorThatNobodyHears) {
    const Subject<int> source;
    const auto half = [](int value) {
        if (value % 2) throw ArgumentException("odd", "value");
        return value / 2;
    };
    const ReadOnlyReactiveProperty<int> halves(source.Select(half));
    source.OnNext(4);
    EXPECT_THROW(source.OnNext(5), ArgumentException);
    EXPECT_EQ(halves.value(), 2);
}

TEST(ReactiveCommand, DoesNothingWhileItCantBeExecuted) {
    const Subject<bool> enabled;
    const ReactiveCommand<int> command(enabled);
    const Heard executed(command);
    const Heard canExecute(command.CanExecute());
    command.Execute(1);
    enabled.OnNext(false);
    command.Execute(2);
    enabled.OnNext(true);
    command.Execute(3);
    EXPECT_EQ(executed.values, (Received{1, 3}));
    EXPECT_EQ(canExecute.values, (std::vector<bool>{true, false, true}));
    command.Dispose();
    command.Execute(4);
    EXPECT_EQ(executed.values, (Received{1, 3}));
    EXPECT_TRUE(command.IsDisposed());
    EXPECT_TRUE(executed.isOver);
    EXPECT_TRUE(canExecute.isOver);

    const ReactiveCommand<> always;
    int count = 0;
    const Disposable counting = always.Subscribe([&] { count++; });
    always.Execute();
    EXPECT_EQ(count, 1);
}
