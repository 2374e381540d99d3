#include "Streams/Combine.h"
#include "Streams/Interval.h"
#include "Streams/ReactiveProperty.h"

#include <gtest/gtest.h>

namespace {

using Ints = Observable<int>;

// Writes down what a stream brings: its values, "!" for an error and "." for the end.
Disposable Write(const Ints& stream, std::string& log) {
    return stream.Subscribe([&log](int value) { log += std::to_string(value) + " "; },
        [&log](const std::exception_ptr&) { log += "!"; }, [&log] { log += "."; });
}

int Join(int a, int b) { return a * 10 + b; }
int Sum(const List<int>& values) { return std::accumulate(values.begin(), values.end(), 0); }

struct ChainCase {
    const char* name;
    Ints (*make)(Ints source);
    const char* heard; // when 1 2 2 3 are pushed and the source ends
};

const ChainCase chainCases[] = {
    {"where", [](Ints source) { return source.Where([](int value) { return value != 2; }); }, "1 3 ."},
    {"select", [](Ints source) { return source.Select([](int value) { return value + 1; }); }, "2 3 3 4 ."},
    {"select without the value", [](Ints source) { return source.Select([] { return 7; }); }, "7 7 7 7 ."},
    {"select that fails",
        [](Ints source) { return source.Select([](int value) { return value < 3 ? value : throw 3; }); }, "1 2 2 !"},
    {"skip", [](Ints source) { return source.Skip(2); }, "2 3 ."},
    {"take", [](Ints source) { return source.Take(2); }, "1 2 ."},
    {"take of fewer", [](Ints source) { return source.Take(3).Take(1); }, "1 ."},
    {"distinct", [](Ints source) { return source.DistinctUntilChanged(); }, "1 2 3 ."},
    {"pairwise",
        [](Ints source) {
    return source.Pairwise().Select([](auto& pair) { return Join(pair.previous, pair.current); });
}, "12 22 23 ."},
    {"start with", [](Ints source) { return source.StartWith(9); }, "9 1 2 2 3 ."},
    {"merge", [](Ints source) { return Merge(source, source.Take(1)); }, "1 1 2 2 3 ."},
    {"combine", [](Ints source) { return CombineLatest(Join, source, source.Skip(1)); }, "22 22 22 32 33 ."},
    {"combine many", [](Ints source) { return CombineLatest(Sum, List{source, source.Skip(3), source.Take(1)}); },
        "7 ."},
    {"combine none", [](Ints) { return CombineLatest(Sum, List<Ints>()); }, "0 ."},
    {"switch",
        [](Ints source) {
    return source.Select([source](int value) { return source.StartWith(value * 10); }).Switch();
}, "10 20 20 30 ."},
};

} // namespace

TEST(Observable, PassesOnWhatEachStepMakes) {
    for (const ChainCase& test : chainCases) {
        const Subject<int> source;
        std::string heard;
        const Disposable subscription = Write(test.make(source), heard);
        for (const int value : {1, 2, 2, 3}) source.OnNext(value);
        source.OnCompleted();
        EXPECT_EQ(heard, test.heard) << test.name;
    }
}

TEST(Observable, KeepsNothingBetweenSubscriptions) {
    const Subject<int> source;
    const Ints chain = source.Skip(1).DistinctUntilChanged().Take(2);
    std::string first, second;
    const Disposable early = Write(chain, first);
    source.OnNext(1);
    source.OnNext(2);
    const Disposable late = Write(chain, second);
    for (const int value : {2, 2, 3}) source.OnNext(value);
    EXPECT_EQ(first, "2 3 .");
    EXPECT_EQ(second, "2 3 .");
}

TEST(Observable, CallsNobodyAfterDisposal) {
    const Subject<int> source;
    std::string log;
    Disposable subscription;
    const auto leave = [&](int value) {
        if (value == 2) subscription.Dispose();
        return true;
    };
    subscription = Write(Merge(source.Where(leave), source), log);
    for (const int value : {1, 2, 3}) source.OnNext(value);
    EXPECT_EQ(log, "1 1 ");
    EXPECT_FALSE(source.HasObservers());
}

TEST(Observable, GoesOnWhenAHandlerBehindItFails) {
    const Subject<int> source;
    std::string log;
    const Disposable subscription = source.Select([](int value) { return value * 10; }).Subscribe([&](int value) {
        log += std::to_string(value) + " ";
        if (value == 10) throw FormatException("ten");
    }, [&](const std::exception_ptr&) { log += "!"; });
    EXPECT_THROW(source.OnNext(1), FormatException);
    source.OnNext(2);
    EXPECT_EQ(log, "10 20 ");
}

TEST(Observable, CantBeUsedWhenAbsent) {
    const Ints absent;
    EXPECT_TRUE(absent == nullptr);
    EXPECT_FALSE(Ints::Empty() == nullptr);
    EXPECT_THROW((void)absent.Subscribe([] {}), NullReferenceException);
    EXPECT_THROW((void)absent.Where([] { return true; }), NullReferenceException);
}

TEST(Observable, EndsWhatASubscriptionBegan) {
    const Subject<int> source;
    std::string log;
    // One object for each value, which lives until the next one comes.
    const auto make = [&log](int value) {
        return Ints::Create([&log, value](const Observer<int>& observer) {
            log += "make" + std::to_string(value) + " ";
            observer.OnNext(value * 10);
            return Disposable([&log, value] { log += "drop" + std::to_string(value) + " "; });
        });
    };
    Disposable subscription;
    subscription = source.Select(make).Switch().Subscribe([&](int value) {
        log += std::to_string(value) + " ";
        if (value == 20) subscription.Dispose();
    });
    for (const int value : {1, 2, 3}) source.OnNext(value);
    EXPECT_EQ(log, "make1 10 drop1 make2 20 drop2 ");
}

TEST(Observable, SwitchesWhileItSwitches) {
    const Subject<int> source, last;
    std::string log;
    const std::map<int, Observable<int>> streams = {
        {1, Ints::Return(11).StartWith(10)}, {2, Ints::Return(20)}, {3, last.StartWith(30)}};
    const auto switched = source.Select([streams](int value) { return streams.at(value); }).Switch();
    const Disposable subscription = switched.Subscribe([&](int value) {
        log += std::to_string(value) + " ";
        if (value == 10) source.OnNext(2);
        if (value == 20) source.OnNext(3);
    }, nullptr, [&] { log += "."; });
    source.OnNext(1);
    EXPECT_EQ(log, "10 20 30 ") << "a stream that was replaced goes on";
    source.OnCompleted();
    last.OnNext(31);
    last.OnCompleted();
    EXPECT_EQ(log, "10 20 30 31 .");
}

TEST(Observable, IsSharedWhileAnybodyListens) {
    const Subject<int> source;
    std::string log;
    const auto connect = [&](const Observer<int>& observer) {
        log += "on ";
        Disposable passing = source.Subscribe([observer](int value) { observer.OnNext(value); });
        return Disposable([&log, passing = std::move(passing)] { log += "off "; });
    };
    const Ints shared = Ints::Create(connect).Share();
    Disposable first = Write(shared, log), second = Write(shared, log);
    source.OnNext(1);
    first.Dispose();
    source.OnNext(2);
    second.Dispose();
    source.OnNext(3);
    first = Write(shared, log);
    source.OnNext(4);
    first.Dispose();
    EXPECT_EQ(log, "on 1 1 2 off on 4 off ");
    log = "";
    first = Write(shared.Take(1), log);
    source.OnNext(5);
    EXPECT_EQ(log, "on 5 .off ");
    second = Write(shared, log);
    first.Dispose();
    source.OnNext(6);
    EXPECT_EQ(log, "on 5 .off on 6 ");

    std::optional<Ints> last = source.Share();
    first = last->Subscribe([&] {
        last.reset();
        first.Dispose();
    });
    source.OnNext(7);
}

TEST(Interval, CountsByTheLengthOfFrames) {
    const Subject<float> frames;
    std::vector<int64_t> counts;
    int timers = 0;
    const Disposable counting = Interval(frames, 1).Subscribe([&](int64_t count) { counts.push_back(count); });
    const Disposable timer = Interval(frames, 0.5).Take(1).Subscribe([&] { timers++; });
    const std::pair<float, size_t> steps[] = {{0.5f, 0}, {0.25f, 0}, {0.25f, 1}, {3.75f, 2}, {0.25f, 3}, {0.75f, 3}};
    for (const auto& [length, expected] : steps) {
        frames.OnNext(length);
        EXPECT_EQ(counts.size(), expected);
    }
    EXPECT_EQ(counts, (std::vector<int64_t>{0, 1, 2}));
    EXPECT_EQ(timers, 1);
    EXPECT_THROW(Interval(frames, 0), ArgumentOutOfRangeException);
}
