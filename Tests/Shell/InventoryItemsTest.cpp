#include "Records/Armory.h"
#include "Records/Campaign.h"
#include "Records/Equipment.h"
#include "Records/Inventory.h"
#include "Records/Weapons.h"
#include "Rules/MetaScopeEntry.h"
#include "Scene/Application.h"
#include "Shell/Items/CurrencyViewModel.h"
#include "Shell/Items/ItemInfoButtonViewModel.h"
#include "Shell/Items/ItemViewModels.h"
#include "Shell/Items/PersistentTokenViewModel.h"
#include "Shell/Items/RegionPackViewModel.h"
#include "Support/TestTexts.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {
namespace {

struct ItemsTest : testing::Test {
    ItemsTest() {
        gold.locName = "LID_GOLD";
        gold.icon = "Sprites/Gold";
        gold.interval = 60;
        gold.countPerInterval = 1;
        gold.limit = 10;
        gold.rarity = &records.Add<CurrencyRarityRef>("common");
        ring.iconPath = "Sprites/Ring";
        drop.item = &ring;
        endless.item = &endless;
        pack.rewardRef = &gold;
        pack.regionalAmounts = {7};
        dayPass.tokenRef = &records.Add<PersistentTokenRef>("token");
        dayPass.duration = TimeSpan::Day;
        game.emplace(std::make_shared<IReference>(std::move(records.records), ""));
        game->rules.StartSession();

        MetaScopeEntry::RegisterAll(container.Scope("meta"));
        const auto opened = container.OpenScope("meta");
        opened->SetContext<MetaModel>(std::make_shared<MetaModel>(game->rules, nullptr, ticks));
        opened->SetContext<ILocalization>(std::make_shared<Tests::TestTexts>(Map<String, String>()));
        scope = opened;
    }

    void Give(int64_t count) {
        game->rules.inventory.Give(InventoryRewards(&gold, count));
        scope->Resolve<MetaModel>()->NotifyChanged();
    }

    Application application;
    TestRecords records;
    CurrencyRef& gold = records.Add<CurrencyRef>("gold");
    CurrencyRef& plain = records.Add<CurrencyRef>("plain");
    EquipmentItemRef& ring = records.Add<EquipmentItemRef>("ring");
    SimpleDropRef& drop = records.Add<SimpleDropRef>("drop");
    SimpleDropRef& endless = records.Add<SimpleDropRef>("endless");
    EvaluableRewardRef& formula = records.Add<EvaluableRewardRef>("formula");
    RegionPackRef& pack = records.Add<RegionPackRef>("pack");
    PersistentTokenItemRef& dayPass = records.Add<PersistentTokenItemRef>("day_pass");
    std::optional<TestGame> game;
    Subject<> ticks;
    Jub::DI::Container container;
    std::shared_ptr<Jub::DI::IScope> scope;
};

template<class T> std::shared_ptr<std::vector<T>> Record(const Observable<T>& stream, CompositeDisposable& owner) {
    auto values = std::make_shared<std::vector<T>>();
    stream.Subscribe([values](const T& value) { values->push_back(value); }).AddTo(owner);
    return values;
}

} // namespace

TEST_F(ItemsTest, AreShownByTheViewModelOfTheirClass) {
    const auto makeRewards = scope->Resolve<InventoryRewardsViewModelFactory>();
    InventoryRewards rewards;
    rewards._items = {{&gold, 5}, {&drop, 1}, {&endless, 1}};
    const auto shown = (*makeRewards)(rewards);
    ASSERT_EQ(shown->items.Count(), 3);

    const auto purse = std::dynamic_pointer_cast<CurrencyViewModel>(shown->items[0]->item);
    EXPECT_EQ(purse->name(), LocalizedStringId("LID_GOLD"));
    EXPECT_EQ(purse->icon(), "Sprites/Gold");
    EXPECT_EQ(purse->color(), "#FFFFFF");
    Give(4);
    EXPECT_EQ(purse->quantity(), 4);
    EXPECT_TRUE(purse->isRecoverTimerActive());
    EXPECT_FALSE(shown->items[0]->canTake());
    Give(6);
    EXPECT_FALSE(purse->isRecoverTimerActive());
    EXPECT_TRUE(shown->items[0]->canTake());

    EXPECT_EQ(shown->items[1]->item->icon(), "Sprites/Ring") << "a drop looks like what it gives";
    EXPECT_EQ(shown->items[2]->item->icon(), nullptr);
}

TEST_F(ItemsTest, APackShowsItsReward) {
    const auto shown =
        std::dynamic_pointer_cast<RegionPackViewModel>((*scope->Resolve<InventoryItemViewModelFactory>())(&pack));
    ASSERT_TRUE(shown);
    EXPECT_EQ(shown->reward->icon(), "Sprites/Gold");
    EXPECT_EQ(shown->rewardCount(), 7);
}

TEST_F(ItemsTest, ATokenItemShowsTheTimeLeft) {
    const auto shown = std::dynamic_pointer_cast<PersistentTokenItemRefViewModel>(
        (*scope->Resolve<InventoryItemViewModelFactory>())(&dayPass));
    ASSERT_TRUE(shown);
    EXPECT_FALSE(shown->tokenId->isActive());
    game->rules.inventory.Give(InventoryRewards(&dayPass, 1));
    game->clock->now = game->clock->now + TimeSpan::Hour;
    EXPECT_EQ(shown->tokenId->timeToExpire(), 23 * TimeSpan::Hour);
    game->clock->now = game->clock->now + TimeSpan::Day;
    EXPECT_EQ(shown->tokenId->timeToExpire(), TimeSpan());
}

TEST_F(ItemsTest, ACountIsTheOwnersOrThatOfThePlayer) {
    const auto item = scope->Resolve<Ibo::UI::Meta::ItemViewModelFactory>()->Create(gold.id);
    CompositeDisposable owner;
    const auto texts = Record(item->countStr, owner);
    const auto own = Record(item->defaultCount, owner);
    const auto ranges = Record(item->displayCountRange, owner);
    Give(3);
    EXPECT_EQ(item->count.value(), 3);
    EXPECT_EQ(item->totalCount.value(), 10);
    EXPECT_TRUE(ranges->back());
    item->SetCount(Observable<int64_t>::Return(1'500'000));
    item->SetDisplayCountRange(false);
    EXPECT_EQ(texts->back(), "1.5M");
    EXPECT_EQ(own->back(), 3);
    EXPECT_FALSE(ranges->back());
    item->SetCountColor({1, 0, 0, 0.5f});
    EXPECT_EQ(texts->back(), "<color=#FF0000>1.5M</color>");
    item->SetCount(nullptr);
    EXPECT_EQ(item->count.value(), 3);

    const auto alternatives = Record(item->isAlternative, owner);
    Disposable first = item->SetAlternativeMode(), second = item->SetAlternativeMode();
    first.Dispose();
    EXPECT_TRUE(alternatives->back());
    second.Dispose();
    EXPECT_EQ(*alternatives, (std::vector<bool>{false, true, false}));
}

TEST_F(ItemsTest, ACurrencyNeedsNoColour) {
    const auto item = std::dynamic_pointer_cast<Ibo::UI::Meta::CurrencyItemViewModel>(
        scope->Resolve<Ibo::UI::Meta::ItemViewModelFactory>()->Create(plain.id));
    CompositeDisposable owner;
    EXPECT_EQ(*Record(item->color, owner), std::vector{Ref<ColorRef>()});
}

TEST_F(ItemsTest, AGainIsSeenForAMoment) {
    const auto item = std::dynamic_pointer_cast<Ibo::UI::Meta::CurrencyItemViewModel>(
        scope->Resolve<Ibo::UI::Meta::ItemViewModelFactory>()->Create(gold.id));
    CompositeDisposable owner;
    const auto effects = Record<bool>(item->playVfxWhenGained, owner);
    Give(2);
    application.RunFrame(0.2);
    Give(2); // is seen together with the first
    application.RunFrame(0.1);
    EXPECT_EQ(*effects, (std::vector<bool>{true, false}));
    Give(1);
    EXPECT_EQ(effects->size(), 3u);
}

TEST_F(ItemsTest, ListsLeaveOutWhatIsNeverShown) {
    const auto factory = scope->Resolve<Ibo::UI::Meta::ItemViewModelFactory>();
    Subject<List<InventoryItemCountPair>> items;
    const auto shown = ToSelectionCollection(items, factory);
    items.OnNext({{&gold, 5}, {&formula, 1}});
    ASSERT_EQ(shown.Count(), 1);
    const auto item = std::shared_ptr(shown[0]); // also when it is gone from the list
    EXPECT_EQ(item->count.value(), 5);
    items.OnNext({});
    EXPECT_TRUE(item->IsDisposed());

    EXPECT_FALSE(factory->CanHandle(ring.id));
    const auto messageOf = [&](const EntityRef& record) {
        try {
            factory->Create(record.id);
            return String();
        } catch (const ArgumentException& error) {
            return error.Message();
        }
    };
    EXPECT_EQ(messageOf(formula), "EvaluableRewardRef 'formula' must be skipped");
    EXPECT_EQ(messageOf(ring), "Item factory is not registered for type: 'EquipmentItemRef'");
}

TEST_F(ItemsTest, WeaponsTellMoreInAWindow) {
    using namespace Ibo::UI::Meta;
    WeaponSkinRef skin;
    RareWeaponRewardRef reward;
    WeaponRarityRef rarity;
    reward.weaponSkinRef = &skin;
    reward.rarityRef = &rarity;
    std::pair<Ref<WeaponSkinRef>, Ref<WeaponRarityRef>> shown;
    const auto showWeapon =
        std::make_shared<ShowArmoryGroupPreviewScreen>([&](auto weapon, auto itsRarity, auto, auto) -> Async<> {
        shown = {weapon, itsRarity};
        co_return;
    });
    const auto makeItem = scope->Resolve<InventoryItemViewModelFactory>();
    const ItemInfoButtonViewModel button(&reward, false, nullptr, showWeapon, *makeItem);
    EXPECT_TRUE(button.isShowWindowButtonActive());
    button.ShowInfo();
    EXPECT_EQ(shown, std::pair(Ref(&skin), Ref(&rarity)));

    // Here nobody has a window.
    const auto makeButton = scope->Resolve<ItemInfoButtonViewModelFactory>();
    for (const Ref<InventoryRef> item : std::initializer_list<Ref<InventoryRef>>{&gold, &reward}) {
        const auto other = (*makeButton)(item, true);
        EXPECT_TRUE(other->isTooltipContainerActive());
        EXPECT_EQ(other->inventoryItem->inventoryRef(), item);
        other->ShowInfo();
    }
}

} // namespace Kvd::Test
