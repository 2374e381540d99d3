#include "Mvvm/TimeVersionSource.h"
#include "Mvvm/ValueQuery.h"

#include <gtest/gtest.h>

using namespace Kvd::Mvvm;

namespace {

struct Counter : IVersioned {
    int32_t version() const override { return current; }

    int32_t current = 0;
};

struct Clock : ITimeProvider {
    DateTime now() const override { return time; }

    DateTime time = DateTime(2024, 5, 1);
};

} // namespace

TEST(Versioned, ChangesWithItsSources) {
    const auto a = std::make_shared<Counter>(), b = std::make_shared<Counter>(), gate = std::make_shared<Counter>();
    List<VersionSource> sources = {a};
    VersionTracker both(Versioned::Combine({a, b})), list(Versioned::Combine([&]() -> auto& { return sources; })),
        gated(Versioned::Combine([&]() -> auto& { return sources; }, gate));
    const auto update = [&] { return std::array{both.Update(), list.Update(), gated.Update()}; };
    EXPECT_EQ(update(), (std::array{true, true, true})); // the first time
    EXPECT_EQ(update(), (std::array{false, false, false}));
    a->current++;
    EXPECT_EQ(update(), (std::array{true, true, false}));
    gate->current++;
    EXPECT_EQ(update(), (std::array{false, false, true}));
    sources.Add(b);
    EXPECT_EQ(update(), (std::array{false, true, false}));
    sources.Clear();
    gate->current++;
    EXPECT_EQ(update(), (std::array{false, true, true}));
}

TEST(Versioned, ChangesWithTime) {
    const auto clock = std::make_shared<Clock>();
    const DateTime start = clock->time;
    const TimeVersionSource seconds(clock, TimeSpan::Second), once(clock, start + TimeSpan::Minute);
    clock->time = start + 500 * TimeSpan::Millisecond;
    EXPECT_EQ(seconds.version(), 0);
    clock->time = start + 3500 * TimeSpan::Millisecond;
    EXPECT_EQ(seconds.version(), 1);
    EXPECT_EQ(seconds.version(), 1);
    EXPECT_EQ(seconds.nextTickTime(), start + 4 * TimeSpan::Second);
    EXPECT_EQ(once.version(), 0);
    clock->time = start + TimeSpan::Minute;
    EXPECT_EQ(seconds.version(), 2);
    EXPECT_EQ(once.version(), 1);
}

TEST(ValueQuery, WorksOutAValueAgainWhenTheVersionHasChanged) {
    const auto source = std::make_shared<Counter>();
    int model = 0, calls = 0;
    const ValueQuery<int> query([&] {
        calls++;
        if (model < 0) throw InvalidOperationException("below zero");
        return model;
    }, source);
    const ValueQuery<std::shared_ptr<int>> converted(
        [&] { return model; }, [](int value) { return std::make_shared<int>(value); }, source);
    const auto first = std::shared_ptr(converted.value());
    EXPECT_EQ(query.value() + query.value() + calls, 1);
    EXPECT_EQ(*first, 0);

    source->current++;
    EXPECT_EQ(converted.value(), first); // the model is the same
    model = -1;
    EXPECT_THROW(query.value(), InvalidOperationException);
    EXPECT_THROW(query.value(), InvalidOperationException); // an old value does not pass for the new one
    model = 5;
    EXPECT_EQ(query.value(), 5);
    source->current--;
    EXPECT_EQ(*converted.value(), 5);
}
