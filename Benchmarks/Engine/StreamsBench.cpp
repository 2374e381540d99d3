#include "Benchmarks/Support/Compare.h"
#include "Streams/ReactiveProperty.h"

#include <list>

BENCH(ground, Streams) {
    int64_t ours = 0, theirs = 0;
    const Subject<int> subject;
    const ReactiveProperty<String> text("");
    CompositeDisposable subscriptions;
    std::vector<std::function<void(const int&)>> functions;
    for (int i = 0; i < 10; i++) {
        subject.Subscribe([&ours, i](int value) { ours += value ^ i; }).AddTo(subscriptions);
        text.Subscribe([&ours](const String& value) { ours += value.Length(); }).AddTo(subscriptions);
        functions.emplace_back([&theirs, i](int value) { theirs += value ^ i; });
    }
    Bench::Compare("Subject: tell 10 subscribers, beside std::function", 2.5, 1000, [&] {
        for (int i = 0; i < 1000; i++) subject.OnNext(i);
        Bench::Keep(ours);
    }, [&] {
        for (int i = 0; i < 1000; i++)
            for (const auto& function : functions) function(i);
        Bench::Keep(theirs);
    });

    const String texts[] = {"one", "another"};
    const int64_t before = Bench::Allocations();
    for (int i = 0; i < 1000; i++) {
        subject.OnNext(i);
        text.value(texts[i % 2]);
    }
    Bench::Count("Allocations of 2,000 notifications", Bench::Allocations() - before, 0);

    std::list<std::function<void(const int&)>> handlers;
    Bench::Compare("Subject: subscribe and dispose, beside a std::list", 3, 1000, [&] {
        for (int i = 0; i < 1000; i++) subject.Subscribe([&ours, i](int value) { ours += value ^ i; }).Dispose();
    }, [&] {
        for (int i = 0; i < 1000; i++)
            handlers.erase(handlers.emplace(handlers.end(), [&theirs, i](int value) { theirs += value ^ i; }));
    });
}
