#include "Streams/Tasks.h"

#include "Streams/Subject.h"
#include "Tasks/WhenAll.h"

#include <gtest/gtest.h>

TEST(StreamTasks, GiveTheFirstValue) {
    const Subject<int> source;
    const Async<int> first = First(source), orDefault = FirstOrDefault(source.Skip(1));
    EXPECT_FALSE(first.IsCompleted());
    source.OnNext(4);
    source.OnNext(5);
    EXPECT_EQ(first.Result(), 4);
    EXPECT_EQ(orDefault.Result(), 5);
    EXPECT_FALSE(source.HasObservers());
}

TEST(StreamTasks, EndWithTheStreamOrTheToken) {
    auto source = std::make_optional<Subject<int>>();
    CancellationSource cancellation;
    const Async<int> first = First(*source), orDefault = FirstOrDefault(*source);
    const Async<int> cancelled = FirstOrDefault(*source, cancellation.Token());
    cancellation.Cancel();
    EXPECT_TRUE(cancelled.IsCanceled());
    EXPECT_TRUE(First(*source, cancellation.Token()).IsCanceled());
    EXPECT_FALSE(first.IsCompleted());
    source.reset();
    EXPECT_TRUE(first.IsCanceled());
    EXPECT_EQ(orDefault.Result(), 0);
    EXPECT_THROW(
        (void)First(Observable<int>::Return(1).Select([](int) -> int { throw FormatException("bad"); })).Result(),
        FormatException);
}

TEST(StreamTasks, TellOnTheMainThreadsNextRound) {
    const Subject<int> source;
    std::string log;
    Disposable subscription = ObserveOnMainThread(source).Subscribe(
        [&](int value) { log += std::to_string(value); }, nullptr, [&] { log += "."; });
    source.OnNext(1);
    EXPECT_EQ(log, "");
    MainThread::RunPosted();
    EXPECT_EQ(log, "1");
    source.OnNext(2);
    source.OnCompleted();
    MainThread::RunPosted();
    EXPECT_EQ(log, "12.");
    const Subject<int> other;
    subscription = ObserveOnMainThread(other).Subscribe([&] { log += "late"; });
    other.OnNext(3);
    subscription.Dispose();
    MainThread::RunPosted();
    EXPECT_EQ(log, "12.");
}
