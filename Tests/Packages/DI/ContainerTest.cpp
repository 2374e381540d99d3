#include "DI/Container.h"

#include "DI/Exceptions.h"

#include <gtest/gtest.h>

namespace Sample {

struct IEngine {
    virtual ~IEngine() = default;
    virtual int32_t Power() = 0;
};
struct IWheel {
    virtual ~IWheel() = default;
};
struct ICar {
    virtual ~ICar() = default;
    virtual int32_t Speed() = 0;
};
struct Honk : std::function<String(int32_t)> {
    using function::function;
};

// In which order things were disposed and destroyed.
struct Log {
    std::string text;
};

struct Engine : IEngine, IDisposable, std::enable_shared_from_this<Engine> {
    explicit Engine(std::shared_ptr<Log> log) : log(std::move(log)) {}
    ~Engine() override { log->text += "~engine "; }
    int32_t Power() override { return shared_from_this() ? 100 : 0; }
    void Dispose() override { log->text += "engine "; }

    std::shared_ptr<Log> log;
};

struct Wheel : IWheel {};

struct Car : ICar, IDisposable {
    Car(std::shared_ptr<IEngine> engine, Jub::DI::Provider<IWheel> newWheel, Jub::DI::Keyed<int32_t, "limit"> limit,
        const String& name, Honk honk, std::shared_ptr<Log> log)
        : engine(std::move(engine)), newWheel(std::move(newWheel)), limit(limit), name(name), honk(std::move(honk)),
          log(std::move(log)) {}
    ~Car() override { log->text += "~car "; }
    int32_t Speed() override { return std::min(engine->Power(), limit); }
    void Dispose() override { log->text += "car "; }

    std::shared_ptr<IEngine> engine;
    Jub::DI::Provider<IWheel> newWheel;
    int32_t limit;
    String name;
    Honk honk;
    std::shared_ptr<Log> log;
};

struct CarFactory : std::function<std::shared_ptr<ICar>(int32_t, String)> {
    using function::function;
};
struct Taxi : ICar {
    Taxi(int32_t seats, String name, std::shared_ptr<IEngine> engine) : seats(seats), name(name), engine(engine) {}
    int32_t Speed() override { return engine->Power() / seats; }

    int32_t seats;
    String name;
    std::shared_ptr<IEngine> engine;
};

// Needs itself, by way of the other.
struct Hen;
struct Egg {
    explicit Egg(std::shared_ptr<Hen>) {}
};
struct Hen {
    explicit Hen(std::shared_ptr<Egg>) {}
};

} // namespace Sample

using namespace Jub::DI;
using namespace Sample;

namespace {

template<class E, class F> String MessageOf(F call) {
    try {
        call();
    } catch (const E& error) {
        return error.Message();
    }
    return nullptr;
}

struct Named : IDisposable {
    Named(std::string name, Log& log) : name(std::move(name)), log(log) {}
    void Dispose() override { log.text += name + " "; }

    std::string name;
    Log& log;
};

} // namespace

TEST(Container, MakesServicesFromTheParametersOfTheirConstructors) {
    Container container;
    IScopeConfiguration& garage = container.Scope("garage");
    garage.Bind<ICar, Car>();
    garage.Bind<IEngine, Sample::Engine>();
    garage.Bind<IWheel, Wheel>().ReuseNone();
    garage.Register<int32_t>([](IScope&) { return 7; });
    garage.Register<Honk>([](IScope&) { return [](int32_t times) { return String(std::string(times, '!')); }; });

    const auto log = std::make_shared<Log>();
    {
        const auto scope = container.OpenScope("garage");
        scope->SetContext<Log>(log);
        scope->SetContext<int32_t>("limit", 80);
        scope->SetContext<String>("Bess");
        const auto car = std::dynamic_pointer_cast<Car>(scope->Resolve<ICar>());
        EXPECT_EQ(car->Speed(), 80);
        EXPECT_EQ(car->name, "Bess");
        EXPECT_EQ(car->honk(3), "!!!");
        EXPECT_EQ(car, scope->Resolve<ICar>());
        EXPECT_EQ(car->engine, scope->Resolve<IEngine>());
        EXPECT_NE(car->newWheel(), car->newWheel());
        EXPECT_EQ(*scope->Resolve<int32_t>(), 7);
        EXPECT_FALSE(scope->TryResolve<Car>());
        EXPECT_NE(container.OpenScope("garage")->Resolve<IWheel>(), nullptr);
        scope->Dispose();
        scope->Dispose();
    }
    // In order of registration, then in the reverse order of creation.
    EXPECT_EQ(log->text, "car engine ~car ~engine ");
}

TEST(Container, BindsDelegatesThatMakeObjects) {
    Container container;
    container.Scope("garage").Bind<IEngine, Sample::Engine>();
    container.Scope("garage").BindFactory<CarFactory, Taxi>();
    auto scope = container.OpenScope("garage");
    scope->SetContext<Log>(std::make_shared<Log>());
    const CarFactory newCar = *scope->Resolve<CarFactory>();
    const auto car = newCar(4, "Bess");
    EXPECT_EQ(car->Speed(), 25);
    EXPECT_NE(newCar(4, "Bess"), car);
    scope.reset();
    EXPECT_THROW(newCar(4, "Bess"), ObjectDisposedException);
}

TEST(Container, ScopesOfOneNameShareNothing) {
    Container container;
    int made = 0;
    container.Scope("match").Share<int>([&made](IScope&) { return ++made; });
    const auto first = container.OpenScope("match"), second = container.OpenScope("match");
    EXPECT_EQ(*first->Resolve<int>(), 1);
    EXPECT_EQ(*second->Resolve<int>(), 2);
    first->Dispose();
    EXPECT_EQ(*second->Resolve<int>(), 2);
    EXPECT_EQ(*first->Resolve<int>(), 3);
}

TEST(Container, ContextComesBeforeRegistrations) {
    Container container;
    container.Scope("a").Register<int>([](IScope&) { return 1; });
    const auto scope = container.OpenScope("a");
    scope->SetContext<int>(2);
    EXPECT_EQ(*scope->Resolve<int>(), 2);
}

TEST(Container, NoneIsMadeOnlyOnce) {
    Container container;
    int calls = 0;
    container.Scope("a").Share<IWheel>([&calls](IScope&) {
        calls++;
        return std::shared_ptr<IWheel>();
    });
    const auto scope = container.OpenScope("a");
    EXPECT_EQ(scope->Resolve<IWheel>(), nullptr);
    EXPECT_EQ(scope->Resolve<IWheel>(), nullptr);
    EXPECT_EQ(calls, 1);
}

TEST(Container, ErrorsTellTheWayToTheirCause) {
    Container container;
    IScopeConfiguration& a = container.Scope("a");
    a.Bind<Hen>();
    a.Bind<Egg>();
    a.Register<ICar>("fast", [](IScope& scope) {
        scope.Resolve<IEngine>();
        return std::shared_ptr<ICar>();
    });
    bool fails = true;
    a.Register<IWheel>([&fails](IScope&) {
        if (std::exchange(fails, false)) throw FormatException("flat");
        return std::make_shared<Wheel>();
    });
    const auto scope = container.OpenScope("a");

    EXPECT_EQ(MessageOf<CircularDependancyException>([&] { scope->Resolve<Hen>(); }),
        "Circular dependancy encountered during resolution\nResolution stack was:\nSample.Hen from scope root\n"
        "Sample.Egg from scope root\nSample.Hen from scope root\n\n");
    EXPECT_EQ(MessageOf<ResolutionException>([&] { scope->Resolve<ICar>("fast"); }),
        "Registration not found\nResolution stack was:\nSample.IEngine from scope root\n"
        "Sample.ICar(\"fast\") from scope root\n\n");
    EXPECT_EQ(MessageOf<ResolutionException>([&] { scope->Resolve<IWheel>(); }),
        "flat\nResolution stack was:\nSample.IWheel from scope root\n\n");
    // The failure left no trace.
    EXPECT_NE(scope->Resolve<IWheel>(), nullptr);
    EXPECT_THROW(container.OpenScope("nobody configured it")->Resolve<IWheel>(), ResolutionException);
}

TEST(Container, NothingChangesWhatIsInUse) {
    Container container;
    IScopeConfiguration& a = container.Scope("a");
    IRegistrationFluid& wheel = a.Bind<IWheel, Wheel>();
    const auto scope = container.OpenScope("a");
    EXPECT_THROW(container.Scope("b"), RegistrationAfterResolutionException);
    EXPECT_THROW(a.Bind<Wheel>(), RegistrationAfterResolutionException);
    IContextFluid& number = scope->SetContext<int>(1);
    scope->TryResolve<ICar>();
    EXPECT_THROW(scope->SetContext<int>(2), RegistrationAfterResolutionException);
    number.ExternallyOwned();
    scope->Resolve<int>();
    EXPECT_THROW(number.ExternallyOwned(), RegistrationAfterResolutionException);
    wheel.ReuseNone();
    scope->Resolve<IWheel>();
    EXPECT_THROW(wheel.ReuseScope(), RegistrationAfterResolutionException);
}

TEST(Container, DisposesContextFirstAndThenByTypeInOrderOfRegistration) {
    Log log;
    Container container;
    IScopeConfiguration& a = container.Scope("a");
    int count = 0;
    a.Register<Named>([&](IScope&) { return std::make_shared<Named>("new" + std::to_string(++count), log); });
    a.Register<IDisposable>([&](IScope&) { return std::make_shared<Named>("other", log); });
    a.Share<Named>("late", [&](IScope&) { return std::make_shared<Named>("late", log); });
    a.Register<Named>("forwarded", [](IScope& scope) { return scope.Resolve<Named>("late"); });
    const auto scope = container.OpenScope("a");
    scope->SetContext<Named>("mine", std::make_shared<Named>("mine", log));
    scope->SetContext<Named>("foreign", std::make_shared<Named>("foreign", log)).ExternallyOwned();

    scope->Resolve<IDisposable>();
    for (int i = 0; i < 3; i++) scope->Resolve<Named>();
    for (int i = 0; i < 3; i++) scope->Resolve<Named>("forwarded");
    scope->Dispose();
    // Two entries know the one that was forwarded, each once.
    EXPECT_EQ(log.text, "mine new1 new2 new3 late late other ");
    EXPECT_EQ(scope->Resolve<Named>("mine"), nullptr);
    EXPECT_NE(scope->Resolve<Named>("foreign"), nullptr);

    log.text.clear();
    scope->Dispose();
    EXPECT_EQ(log.text, "");
}

TEST(Container, AFailureToDisposeEndsTheDisposal) {
    struct Failing : IDisposable {
        void Dispose() override { throw FormatException("stuck"); }
    };
    Log log;
    Container container;
    container.Scope("a").Share<Failing>([](IScope&) { return std::make_shared<Failing>(); });
    container.Scope("a").Register<Named>([&](IScope&) { return std::make_shared<Named>("next", log); });
    const auto scope = container.OpenScope("a");
    const auto failing = scope->Resolve<Failing>();
    scope->Resolve<Named>();
    const String message = MessageOf<ObjectDisposeException>([&] { scope->Dispose(); });
    EXPECT_TRUE(message.StartsWith("Dispose() excepted\nObject type: ")) << message.View();
    EXPECT_TRUE(message.Contains("stuck"));
    EXPECT_EQ(log.text, "");
    EXPECT_EQ(scope->Resolve<Failing>(), failing);
}

TEST(Container, AScopeTakesFromThoseAboveItWhatIsMeantForIt) {
    Container game, match;
    int made = 0;
    IScopeConfiguration& above = game.Scope("game");
    above.Register<int>([&made](IScope&) { return ++made; }).ReuseHierarchy();
    above.Share<int>("own", [](IScope&) { return 1; });
    above.Register<IEngine>([](IScope& scope) { return scope.Resolve<IEngine>("missing"); }).ReuseHierarchy();
    match.Scope("match").Register<String>([](IScope& scope) { return String(std::to_string(*scope.Resolve<int>())); });
    const auto root = game.OpenScope("game");
    root->SetContext<String>("context", "of the game");
    const auto first = match.OpenScope("match", root), second = match.OpenScope("match", match.OpenScope("none", root));

    EXPECT_EQ(*first->Resolve<String>(), "1");
    EXPECT_EQ(second->Resolve<int>(), root->Resolve<int>());
    first->Dispose();
    EXPECT_EQ(*first->Resolve<int>(), 1);
    EXPECT_EQ(MessageOf<ResolutionException>([&] { first->Resolve<int>("own"); }),
        "Registration not found\nResolution stack was:\nint(\"own\") from scope match\n\n");
    EXPECT_THROW(first->Resolve<String>("context"), ResolutionException);
    EXPECT_EQ(MessageOf<ResolutionException>([&] { first->Resolve<IEngine>(); }),
        "Registration not found\nResolution stack was:\nSample.IEngine(\"missing\") from scope root\n"
        "Sample.IEngine from scope root\n\n");
}

TEST(Container, AProviderDoesNotOutliveItsScope) {
    Container container;
    container.Scope("a").Bind<IWheel, Wheel>();
    auto scope = container.OpenScope("a");
    const Provider<IWheel> wheel(*scope);
    EXPECT_EQ(wheel(), scope->Resolve<IWheel>());
    scope.reset();
    EXPECT_THROW(wheel(), ObjectDisposedException);
}
