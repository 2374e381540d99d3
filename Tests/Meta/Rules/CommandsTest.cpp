#include "Current/GameState.h"
#include "Json/Converters.h"
#include "Records/GameConfig.h"
#include "Records/RandomDrops.h"
#include "Reference/EntityRefConverter.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Rules/MetaFeature.h"
#include "Rules/Protocol/ServerHandlers.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

#include <random>

// The sanitizers tell of all memory that is taken.
extern "C" __attribute__((weak)) int __sanitizer_install_malloc_and_free_hooks(
    void (*onMalloc)(const volatile void*, size_t), void (*onFree)(const volatile void*));

namespace Kvd::Test {

namespace {

// A bonus that can be claimed once a day.
class DailyBonusRules final : public IStartupRules, public IUpdateRules {
public:
    explicit DailyBonusRules(PlayRules& rules) : _rules(rules), _state(rules.state) {}

    bool CanClaim() const { return !_state->isClaimedTodayRegular; }

    InventoryGiveReport Claim(Ref<InventoryRef> item, int32_t count) {
        if (!CanClaim()) throw InvalidOperationException("Claimed already");
        _state.Set(&DailyBonusState::isClaimedTodayRegular, true);
        _state.Set(&DailyBonusState::totalDayClaims, _state->totalDayClaims + 1);
        return _rules.inventory.Give({item, count});
    }
    void Spend(const InventoryItemsPrice& price) { _rules.inventory.Take(price); }
    void GiveAndFail(Ref<InventoryRef> item) {
        _rules.inventory.Give({item, 1});
        throw InvalidOperationException("Halfway");
    }
    void Cheat_Reset() { _state.Set(&DailyBonusState::totalDayClaims, 0); }

private:
    void Start() override { Restart(); }
    void Update() override {
        if (_rules.taskRules.IsCompleted(_state->updateTask)) Restart();
    }
    void Restart() {
        _state.Set(&DailyBonusState::updateTask, _rules.taskRules.Start(_rules.configRef.dailyBonusRef->updateTask));
        _state.Set(&DailyBonusState::isClaimedTodayRegular, false);
    }

    PlayRules& _rules;
    Tracked<DailyBonusState> _state;
};

class DailyBonusModel final : public FeatureModel<DailyBonusRules, "dailyBonus"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(Claim, item, count);
    COMMAND(Spend, price);
    COMMAND(GiveAndFail, item);
    COMMAND(Cheat_Reset);
};

const MetaFeature<DailyBonusRules, DailyBonusModel> dailyBonus;

// Its server lives in the same process, but is reached by texts alone.
struct Commands : testing::Test, IServerProtocolTransport {
    Commands() {
        TestRecords records;
        for (const char* id : {"gold", "gems", "keys"}) currencies.Add(&records.Add<CurrencyRef>(id));
        auto& box = records.Add<RandomDropCollectionRef>("box");
        auto& queue = records.Add<RandomDropQueueRef>("queue");
        for (const Ref<CurrencyRef> currency : currencies) {
            box.dropItems.Add(currency);
            box.itemToWeight.Add(currency, 1);
            queue.dropItems.Add(currency);
            queue.dropCount.Add(2);
            queue.dropWeights.Add(1);
            gifts.Add(currency);
        }
        box.maxCount = 3;
        gifts.Add(&box);
        gifts.Add(&queue);
        reference = std::make_shared<IReference>(std::move(records.records), "");
        codec = std::make_unique<JSON::JSONCodec>(JSON::JSONOptions{
            .converters = {std::make_shared<JSON::DateTimeUtcAsUnixTimeMillisecondsConverter>(),
                std::make_shared<JSON::DecimalConverter>(), std::make_shared<JSON::EntityRefConverter>(reference)}});
        server.emplace(reference);
        server->rules.StartSession();
        client.emplace(reference);
        client->rules.StartSession();
        meta = std::make_unique<MetaModel>(
            client->rules, std::shared_ptr<IServerProtocolTransport>(std::shared_ptr<void>(), this), ticks);
    }

    Async<OwnedValue> SendMessage(String command, Any parameters, TypeFunction response) override {
        sent = sent + command + " ";
        const std::string text = codec->Encode(parameters.GetType(), parameters.Data());
        OwnedValue arrived = handlers.ParametersOf(command).Create();
        codec->Decode(text, handlers.ParametersOf(command), arrived.get());
        const OwnedValue answer = handlers.Handle(server->rules, command, std::move(arrived));
        OwnedValue returned = response().Create();
        codec->Decode(codec->Encode(response(), answer.get()), response(), returned.get());
        co_return std::move(returned);
    }

    std::shared_ptr<IReference> reference;
    List<Ref<CurrencyRef>> currencies;
    List<Ref<InventoryRef>> gifts; // these, and some by chance
    std::unique_ptr<JSON::JSONCodec> codec;
    std::optional<TestGame> server, client;
    ServerHandlers handlers{true};
    Subject<> ticks;
    std::unique_ptr<MetaModel> meta;
    String sent = "";
    int32_t reported = 0;
    UnhandledErrorHandler before = SetUnhandledErrorHandler([this](const std::exception_ptr&) { reported++; });

    ~Commands() override { SetUnhandledErrorHandler(before); }
};

TEST_F(Commands, RunHereFirstAndTellTheServer) {
    DailyBonusModel& bonus = meta->Get<DailyBonusModel>();
    int32_t changes = 0;
    const Disposable watching = meta->changed().Subscribe([&] { changes++; });
    EXPECT_EQ(changes, 1);

    const InventoryGiveReport report = bonus.Claim(currencies[0], 5);
    EXPECT_EQ(report.infos[0].appliedItems.Get(Ref<EntityRef>(currencies[0])), 5);
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(sent, "dailyBonusServerProtocolClaim ");

    EXPECT_THROW(bonus.Claim(currencies[0], 5), InvalidOperationException);
    EXPECT_THROW(bonus.Spend(InventoryItemsPrice::Create(currencies[1], 1)), InvalidOperationException);
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(sent, "dailyBonusServerProtocolClaim ");

    // Time alone changes something once a day.
    for (int32_t hour = 0; hour < 30; hour++) {
        client->clock->now = client->clock->now + TimeSpan::Hour;
        ticks.OnNext();
    }
    EXPECT_EQ(sent, "dailyBonusServerProtocolClaim update ");
}

TEST_F(Commands, AreFoundByWhoeverNeedsThem) {
    Jub::DI::Container container;
    MetaModelScopeConfigurator::Configure(container.Scope("metaScope"));
    const auto scope = container.OpenScope("metaScope");
    scope->SetContext<MetaModel>(std::shared_ptr<MetaModel>(std::move(meta)));
    EXPECT_EQ(scope->Resolve<DailyBonusModel>().get(), &scope->Resolve<MetaModel>()->Get<DailyBonusModel>());
}

TEST_F(Commands, CanBeAwaited) {
    DailyBonusModel& bonus = meta->Get<DailyBonusModel>();
    EXPECT_EQ(bonus.Claim.Confirmed(currencies[0], 5).Result().infos.Count(), 1);

    // The server has nothing to take from any more; here it has been taken.
    server->rules.inventory.Take(InventoryItemsPrice::Create(currencies[0], 5));
    const Async<> spent = bonus.Spend.Confirmed(InventoryItemsPrice::Create(currencies[0], 2));
    EXPECT_THROW(spent.Result(), InvalidOperationException);
    EXPECT_EQ(client->rules.Get<CurrencyRules>().GetQuantity(currencies[0]), 3);
}

TEST_F(Commands, ThatTheServerRefusesStopPlay) {
    DailyBonusModel& bonus = meta->Get<DailyBonusModel>();
    client->rules.inventory.Give({currencies[0], 5}); // the server doesn't have these
    EXPECT_THROW(bonus.Spend(InventoryItemsPrice::Create(currencies[0], 2)), InvalidOperationException);
    EXPECT_EQ(reported, 1);
    EXPECT_THROW(bonus.Claim(currencies[0], 5), InvalidOperationException);
    EXPECT_TRUE(bonus.rules.CanClaim());
}

TEST_F(Commands, ThatFailHalfwayStopPlay) {
    for (int i = 0; i < 3; i++)
        EXPECT_THROW(meta->Get<DailyBonusModel>().GiveAndFail(currencies[0]), InvalidOperationException);
    EXPECT_EQ(reported, 1);
    EXPECT_EQ(client->rules.Get<CurrencyRules>().GetQuantity(currencies[0]), 1);
    EXPECT_EQ(sent, "");
}

TEST_F(Commands, ReachTheServerInTheOrderInWhichTheyRan) {
    DailyBonusModel& bonus = meta->Get<DailyBonusModel>();
    const Disposable watching =
        meta->changed().Skip(1).Take(1).Subscribe([&] { bonus.Spend(InventoryItemsPrice::Create(currencies[0], 2)); });
    bonus.Claim(currencies[0], 5);
    EXPECT_EQ(sent, "dailyBonusServerProtocolClaim dailyBonusServerProtocolSpend ");
    EXPECT_EQ(reported, 0);
}

TEST_F(Commands, ThatAreCheatsOrUnknownAreRefused) {
    const ServerHandlers strict(false);
    const Any none = Any(strict.ParametersOf("dailyBonusServerProtocolCheat_Reset").Create());
    EXPECT_NO_THROW(handlers.Handle(server->rules, "dailyBonusServerProtocolCheat_Reset", none));
    EXPECT_THROW(strict.Handle(server->rules, "dailyBonusServerProtocolCheat_Reset", none), InvalidOperationException);
    EXPECT_THROW(strict.Handle(server->rules, "dailyBonusServerProtocolClaim", none), InvalidCastException);
    EXPECT_THROW(strict.Handle(server->rules, "DailyBonusServerProtocolClaim", none), InvalidOperationException);
}

TEST_F(Commands, LeaveNothingToDoForUpdates) {
    if (!__sanitizer_install_malloc_and_free_hooks) GTEST_SKIP();
    for (int32_t i = 0; i < 3; i++) client->rules.inventory.Give({currencies[i], 5});
    ticks.OnNext();
    static int32_t allocations;
    __sanitizer_install_malloc_and_free_hooks(
        [](const volatile void*, size_t) { allocations++; }, [](const volatile void*) {});
    allocations = 0;
    for (int32_t i = 0; i < 5; i++) {
        client->clock->now = client->clock->now + TimeSpan::Second;
        ticks.OnNext();
    }
    EXPECT_EQ(allocations, 0);
    EXPECT_EQ(sent, "");
}

TEST_F(Commands, LeadClientAndServerToTheSameState) {
    DailyBonusModel& bonus = meta->Get<DailyBonusModel>();
    std::mt19937 random(1);
    int32_t refused = 0;
    for (int32_t i = 0; i < 3000; i++) {
        client->clock->now = server->clock->now = client->clock->now + int32_t(random() % 20) * TimeSpan::Hour;
        ticks.OnNext();
        const Ref<CurrencyRef> currency = currencies[random() % currencies.Count()];
        try {
            if (random() % 2)
                bonus.Claim(gifts[random() % gifts.Count()], random() % 5 + 1);
            else
                bonus.Spend(InventoryItemsPrice::Create(currency, random() % 5 + 1));
        } catch (const InvalidOperationException&) {
            refused++;
        }
        ASSERT_EQ(codec->Encode(*client->state), codec->Encode(*server->state)) << i;
    }
    EXPECT_GT(refused, 100);
    EXPECT_GT(client->state->dailyBonusState.totalDayClaims, 500);
}

} // namespace

} // namespace Kvd::Test
