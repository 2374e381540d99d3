#include "Streams/BehaviorSubject.h"
#include "Tasks/MainThread.h"

#include <gtest/gtest.h>

namespace {

// A subject with the subscribers a, b and c, who write down what they hear; b does something when it hears 1.
struct Scene {
    std::optional<Subject<int>> subject = Subject<int>();
    std::string log;
    std::map<char, Disposable> subscriptions;
    std::function<void(Scene&)> onOne;

    void Subscribe(char name) {
        subscriptions[name] = subject->Subscribe([this, name](int value) {
            log += name + std::to_string(value) + " ";
            if (name == 'b' && value == 1) onOne(*this);
        }, [this, name](const std::exception_ptr&) { log += name + std::string("! "); }, [this, name] {
            log += name + std::string(". ");
        });
    }
    void Push(int value) {
        const Subject<int> pushed = *subject;
        pushed.OnNext(value);
    }
};

struct SceneCase {
    const char* name;
    std::function<void(Scene&)> onOne;
    const char* heard; // when 1 and then 2 are pushed
};

const SceneCase sceneCases[] = {
    {"nothing", [](Scene&) {}, "a1 b1 c1 a2 b2 c2 "},
    {"leaves", [](Scene& scene) { scene.subscriptions['b'].Dispose(); }, "a1 b1 c1 a2 c2 "},
    {"takes another one away", [](Scene& scene) { scene.subscriptions['c'].Dispose(); }, "a1 b1 a2 b2 "},
    {"takes the one before away", [](Scene& scene) { scene.subscriptions['a'].Dispose(); }, "a1 b1 c1 b2 c2 "},
    {"takes all away", [](Scene& scene) { scene.subscriptions.clear(); }, "a1 b1 "},
    {"brings another one", [](Scene& scene) { scene.Subscribe('d'); }, "a1 b1 c1 a2 b2 c2 d2 "},
    {"puts itself at the end", [](Scene& scene) { scene.Subscribe('b'); }, "a1 b1 c1 a2 c2 b2 "},
    {"pushes", [](Scene& scene) { scene.subject->OnNext(5); }, "a1 b1 a5 b5 c5 c1 a2 b2 c2 "},
    {"ends the stream", [](Scene& scene) { scene.subject->OnCompleted(); }, "a1 b1 a. b. c. "},
    {"fails the stream", [](Scene& scene) { scene.subject->OnError(std::make_exception_ptr(1)); }, "a1 b1 a! b! c! "},
    {"leaves and pushes", [](Scene& scene) { scene.subscriptions.erase('b'), scene.subject->OnNext(5); },
        "a1 b1 a5 c5 c1 a2 c2 "},
};

} // namespace

TEST(Subject, TellsInOrderWhateverASubscriberDoes) {
    for (const SceneCase& test : sceneCases) {
        Scene scene;
        scene.onOne = test.onOne;
        for (const char name : {'a', 'b', 'c'}) scene.Subscribe(name);
        scene.Push(1);
        scene.Push(2);
        EXPECT_EQ(scene.log, test.heard) << test.name;
    }
}

TEST(Subject, IsOverWhenItsLastCopyGoes) {
    Scene scene;
    scene.onOne = [](Scene& scene) { scene.subject.reset(); };
    for (const char name : {'a', 'b', 'c'}) scene.Subscribe(name);
    scene.subject->OnNext(1);
    EXPECT_EQ(scene.log, "a1 b1 c1 a. b. c. ") << "those behind still hear the value";
}

TEST(Subject, TellsWhoComesLateOfTheEnd) {
    Scene scene;
    scene.subject->OnCompleted();
    scene.subject->OnNext(1);
    scene.Subscribe('a');
    EXPECT_EQ(scene.log, "a. ");
    scene.subject.emplace().OnError(std::make_exception_ptr(FormatException("gone")));
    scene.Subscribe('b');
    EXPECT_EQ(scene.log, "a. b! ");
    EXPECT_THROW((void)scene.subject->Subscribe([] {}), FormatException);
}

TEST(Subject, RaisesToWhoeverPushedAfterAllWereTold) {
    const Subject<int> subject;
    std::string log;
    const auto fail = [](int value) {
        if (value == 1) throw FormatException("handler");
    };
    const Disposable failing = subject.Subscribe(fail);
    const Disposable writing =
        subject.Subscribe([&](int value) { log += std::to_string(value); }, [&](auto&) { log += "!"; });
    EXPECT_THROW(subject.OnNext(1), FormatException);
    EXPECT_NO_THROW(subject.OnNext(2));
    EXPECT_THROW(subject.OnError(std::make_exception_ptr(IOException("stream"))), IOException)
        << "the first has no handler for it";
    EXPECT_EQ(log, "12!");
}

TEST(Subject, LetsGoOfWhatASubscriberHeld) {
    const Subject<> subject;
    auto held = std::make_shared<int>();
    const std::weak_ptr<int> watched = held;
    Disposable subscription;
    subscription = subject.Subscribe([&subscription, held = std::move(held), &watched] {
        subscription.Dispose();
        EXPECT_FALSE(watched.expired()) << "the handler still runs";
    });
    EXPECT_TRUE(subject.HasObservers());
    subject.OnNext();
    EXPECT_TRUE(watched.expired());
    EXPECT_FALSE(subject.HasObservers());
}

TEST(BehaviorSubject, RepeatsTheLatestValue) {
    std::string log;
    CompositeDisposable subscriptions;
    const BehaviorSubject<int> subject;
    subject.Subscribe([&](int value) { log += "a" + std::to_string(value); }).AddTo(subscriptions);
    EXPECT_EQ(log, "") << "there is no value yet";
    subject.OnNext(3);
    subject.OnNext(3);
    subject.Subscribe([&](int value) { log += "b" + std::to_string(value); }).AddTo(subscriptions);
    EXPECT_EQ(log, "a3a3b3");
}
