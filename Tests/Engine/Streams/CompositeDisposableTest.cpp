#include "Streams/CompositeDisposable.h"

#include "Tasks/MainThread.h"

#include <gtest/gtest.h>

namespace {

// Notes in what order things were let go.
struct Log {
    std::string text;

    Disposable Item(char name) {
        return Disposable([this, name] { text += name; });
    }
    Disposable Failing(char name) {
        return Disposable([this, name] {
            text += name;
            throw FormatException(std::string(1, name));
        });
    }
};

struct Child : IDisposable {
    explicit Child(Log& log) : log(log) {}
    void Dispose() override { log.text += "child"; }

    Log& log;
};

} // namespace

TEST(Disposable, LetsGoOnceHoweverItEnds) {
    Log log;
    {
        Disposable told = log.Item('a'), gone = log.Item('b'), replaced = log.Item('c');
        told.Dispose();
        told.Dispose();
        EXPECT_EQ(log.text, "a");
        replaced = std::move(gone);
        EXPECT_EQ(log.text, "ac");
    }
    EXPECT_EQ(log.text, "acb");
}

TEST(CompositeDisposable, LetsGoInOrderOfAddingAndAtOnceAfterwards) {
    Log log;
    CompositeDisposable owner;
    log.Item('0').AddTo(owner);
    owner.Clear();
    EXPECT_EQ(std::exchange(log.text, ""), "0");
    log.Item('a').AddTo(owner);
    const std::shared_ptr<Child> child = owner.Add(std::make_shared<Child>(log));
    log.Item('b').AddTo(owner);
    Disposable([&] { log.Item('d').AddTo(owner); }).AddTo(owner);
    log.Item('c').AddTo(owner);
    EXPECT_THROW(owner.Add(std::shared_ptr<Child>()), ArgumentNullException);
    EXPECT_FALSE(owner.IsDisposed());
    owner.Dispose();
    owner.Dispose();
    EXPECT_EQ(log.text, "achildbdc");
    EXPECT_TRUE(owner.IsDisposed());
    log.Item('e').AddTo(owner);
    EXPECT_EQ(log.text, "achildbdce");
}

TEST(CompositeDisposable, LetsGoOfAllAndRaisesTheFirstError) {
    std::vector<String> unhandled;
    const auto before =
        SetUnhandledErrorHandler([&](const std::exception_ptr& error) { unhandled.push_back(ErrorText(error)); });
    Log log;
    {
        CompositeDisposable told, gone;
        for (CompositeDisposable* owner : {&told, &gone}) {
            log.Item('a').AddTo(*owner);
            log.Failing('b').AddTo(*owner);
            log.Failing('c').AddTo(*owner);
            log.Item('d').AddTo(*owner);
        }
        try {
            told.Dispose();
            FAIL() << "the error was lost";
        } catch (const FormatException& error) {
            EXPECT_EQ(error.Message(), "b");
        }
        EXPECT_EQ(log.text, "abcd");
        EXPECT_EQ(unhandled.size(), 1u);
    }
    SetUnhandledErrorHandler(before);
    EXPECT_EQ(log.text, "abcdabcd");
    EXPECT_EQ(unhandled.size(), 3u) << "nobody can catch what is thrown while the owner goes away";
}

TEST(CompositeDisposable, MayGoAwayWhileItLetsGo) {
    Log log;
    auto owner = std::make_unique<CompositeDisposable>();
    CompositeDisposable& composite = *owner;
    Disposable([&] { owner.reset(); }).AddTo(composite);
    log.Item('a').AddTo(composite);
    composite.Dispose();
    EXPECT_EQ(log.text, "a");
}
