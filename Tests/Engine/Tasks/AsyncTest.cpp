#include "Support/WaitFor.h"
#include "Tasks/Cancellation.h"
#include "Tasks/WhenAll.h"
#include "Tasks/Workers.h"

#include <gtest/gtest.h>

using namespace Tests;

namespace {

Async<int> AddOne(Async<int> task) { co_return co_await task + 1; }

Async<> FailWith(String message, Async<> after) {
    co_await after;
    throw InvalidOperationException(message);
}

// Collects uncaught errors.
struct Unhandled {
    std::vector<String> texts;
    UnhandledErrorHandler before =
        SetUnhandledErrorHandler([this](const std::exception_ptr& error) { texts.push_back(ErrorText(error)); });

    ~Unhandled() { SetUnhandledErrorHandler(before); }
};

} // namespace

TEST(Async, RunsAtOnceAndResumesEveryoneInOrder) {
    const Completion<int> source;
    String order = "";
    auto watch = [](Async<int> task, String& order, String name) -> Async<> {
        order = order + name;
        co_await task;
        order = order + name;
    };
    const Async<> first = watch(source.Task(), order, "a"), second = watch(source.Task(), order, "b");
    const Async<int> sum = AddOne(AddOne(source.Task()));
    EXPECT_EQ(order, "ab");
    EXPECT_FALSE(sum.IsCompleted());
    EXPECT_THROW((void)sum.Result(), InvalidOperationException);
    EXPECT_TRUE(source.SetResult(5));
    EXPECT_FALSE(source.SetResult(6)) << "the first outcome counts";
    EXPECT_FALSE(source.SetCanceled());
    EXPECT_EQ(order, "abab");
    EXPECT_EQ(sum.Result(), 7);
}

TEST(Async, MovesAResultOutOnlyForItsSoleReader) {
    const Completion<std::unique_ptr<int>> source;
    auto take = [](Async<std::unique_ptr<int>> task) -> Async<int> { co_return *co_await std::move(task); };
    const Async<int> taken = take(source.Task());
    source.SetResult(std::make_unique<int>(3));
    EXPECT_EQ(taken.Result(), 3);
    EXPECT_THROW((void)take(source.Task()).Result(), InvalidOperationException);

    const Completion<std::string> text;
    const Async<std::string> kept = text.Task();
    text.SetResult("a text that is long enough to be moved");
    auto copy = [](Async<std::string> task) -> Async<std::string> { co_return co_await std::move(task); };
    EXPECT_EQ(copy(kept).Result(), kept.Result());
}

TEST(Async, ReportsAForgottenFailureOnceAndNoCancellation) {
    Unhandled unhandled;
    {
        const Completion<> start;
        FailWith("nobody looks", start.Task()).Detach();
        const Async<> seen = FailWith("somebody looks", start.Task());
        start.SetResult();
        EXPECT_TRUE(seen.IsFaulted());
        EXPECT_THROW(seen.Result(), InvalidOperationException);
        FailWith("never gets there", Completion<>().Task()).Detach();
    }
    ASSERT_EQ(unhandled.texts.size(), 1u);
    EXPECT_EQ(unhandled.texts[0], "Engine::InvalidOperationException: nobody looks");
}

TEST(Async, IsCancelledWhenItsSourceGoesAway) {
    auto source = std::make_optional<Completion<int>>();
    const Async<int> waiting = AddOne(source->Task());
    source.reset();
    EXPECT_TRUE(waiting.IsCanceled());
    EXPECT_THROW((void)waiting.Result(), OperationCanceledException);
}

TEST(Async, KeepsTheObjectAliveWhoseMemberRuns) {
    struct Service : std::enable_shared_from_this<Service> {
        int value = 4;

        Async<int> Read(Async<> after) {
            co_await after;
            co_return value;
        }
    };
    auto service = std::make_shared<Service>();
    const std::weak_ptr<Service> watched = service;
    const Completion<> start;
    const Async<int> reading = service->Read(start.Task());
    service.reset();
    start.SetResult();
    EXPECT_EQ(reading.Result(), 4);
    EXPECT_TRUE(watched.expired());
}

TEST(Async, EndsWhereItWaitsWithTheObjectWhoseMemberItIs) {
    struct Owner {
        mutable TaskScope tasks;
        String calls = "";

        TaskScope& GetTaskScope() const { return tasks; }
        Async<> Wait(Async<> first, Async<int> second) {
            co_await first;
            try {
                co_await second;
            } catch (const OperationCanceledException&) {
                calls = calls + "cancelled";
            }
            co_await second;
            calls = calls + "never";
        }
    };
    Unhandled unhandled;
    const Completion<> start;
    auto late = std::make_optional<Completion<int>>();
    auto end = [](Owner& owner, Async<> after) -> Async<> {
        co_await after;
        owner.tasks.End();
    };
    Owner owner, other;
    const Async<> waiting = owner.Wait(start.Task(), late->Task()), ending = end(other, start.Task()),
                  due = other.Wait(start.Task(), late->Task());
    start.SetResult();
    EXPECT_TRUE(due.IsCanceled()) << "its turn to go on had come, but its object was gone";
    EXPECT_FALSE(waiting.IsCompleted());
    owner.tasks.End();
    EXPECT_TRUE(waiting.IsCanceled());
    EXPECT_EQ(owner.calls, "cancelled");
    late->SetError(std::make_exception_ptr(IOException("late")));
    late.reset();
    EXPECT_TRUE(unhandled.texts.empty()) << "whoever asked is gone";
}

TEST(Async, WaitsForAllAndForAny) {
    const Completion<int> sources[3];
    const std::vector<Async<int>> tasks = {sources[0].Task(), sources[1].Task(), sources[2].Task()};
    const Async<> all = WhenAll(tasks);
    const Async<int32_t> any = WhenAny(tasks);
    sources[1].SetCanceled();
    EXPECT_EQ(any.Result(), 1);
    EXPECT_FALSE(all.IsCompleted());
    sources[0].SetResult(1);
    sources[2].SetError(std::make_exception_ptr(FormatException("bad")));
    EXPECT_THROW(all.Result(), FormatException) << "a failure counts more than a cancellation";
    EXPECT_EQ(tasks[0].Result(), 1);
    EXPECT_TRUE(WhenAny<int>({}).IsCanceled());
}

TEST(Async, BringsAWorkersResultToTheMainThread) {
    const Async<bool> worked = Workers::Run([] { return !MainThread::IsCurrent(); });
    const Async<> failed = Workers::Run([] { throw IOException("no disk"); });
    EXPECT_FALSE(worked.IsCompleted());
    WaitFor(worked);
    WaitFor(failed);
    EXPECT_TRUE(worked.Result());
    EXPECT_THROW(failed.Result(), IOException);

    std::atomic<int> done = 0;
    for (int i = 0; i < 100; i++) Workers::Run([&] { done++; }).Detach();
    Workers::Finish();
    EXPECT_EQ(done, 100);
}

TEST(ParallelFor, DoesEachPartOnceAndRaisesAnError) {
    std::vector<std::atomic<int>> visits(100000);
    ParallelFor(100000, 100, [&](int32_t first, int32_t end) {
        for (int32_t i = first; i < end; i++) visits[i]++;
    });
    EXPECT_TRUE(std::all_of(visits.begin(), visits.end(), [](auto& count) { return count == 1; }));
    EXPECT_THROW(ParallelFor(1000, 1,
                     [](int32_t first, int32_t) {
        if (first > 500) throw FormatException("late part");
    }),
        FormatException);
}

TEST(Cancellation, ReachesLinkedSourcesAndCallbacksOnce) {
    CancellationSource parent, other;
    CancellationSource linked{parent.Token(), other.Token()};
    String calls = "";
    const auto first = linked.Token().Register([&] { calls = calls + "1"; });
    auto taken = linked.Token().Register([&] { calls = calls + "2"; });
    const auto failing = linked.Token().Register([] { throw FormatException("callback"); });
    const auto last = linked.Token().Register([&] { calls = calls + "3"; });
    taken.Unregister();
    EXPECT_THROW(parent.Cancel(), FormatException);
    other.Cancel();
    EXPECT_EQ(calls, "13");
    EXPECT_TRUE(linked.IsCancellationRequested());
    EXPECT_THROW(linked.Token().ThrowIfCancellationRequested(), OperationCanceledException);
    const auto late = linked.Token().Register([&] { calls = calls + "4"; });
    EXPECT_EQ(calls, "134");
    EXPECT_FALSE(CancellationToken().IsCancellationRequested());
}
