#include "Shell/Items/InventoryItemViewModels.h"

#include "Records/Armory.h"
#include "Records/Campaign.h"
#include "Records/Currencies.h"
#include "Records/Damage.h"
#include "Records/Equipment.h"
#include "Records/Heroes.h"
#include "Records/Player.h"
#include "Records/RandomDrops.h"
#include "Records/Weapons.h"
#include "Rules/MetaRegistration.h"

namespace Kvd::Inventory::Presentation {

DESCRIBE(IInventoryItemViewModel, BASE(Mvvm::IVersioned) PROPERTIES(inventoryRef, name, description, icon, rarityColor)
                                      IMMUTABLE(inventoryRef, name, description, icon, rarityColor))
DESCRIBE(InventoryItemCountPairViewModel, BASE(Mvvm::IVersioned) PROPERTIES(inventoryItemCountPair, count, canTake,
                                              item) IMMUTABLE(inventoryItemCountPair, count, item))
DESCRIBE(InventoryRewardsViewModel, PROPERTIES(inventoryRewards, items) IMMUTABLE(inventoryRewards, items))

namespace {

// Of which there is nothing to say but what its record says.
class DefaultInventoryItemViewModel final : public IInventoryItemViewModel {
public:
    explicit DefaultInventoryItemViewModel(Ref<InventoryRef> item) : _item(item) {}

    int32_t version() const override { return 0; }
    Ref<InventoryRef> inventoryRef() const override { return _item; }

private:
    Ref<InventoryRef> _item;
};
DESCRIBED(DefaultInventoryItemViewModel)
DESCRIBE(DefaultInventoryItemViewModel, BASE(IInventoryItemViewModel))

const ShowsItems<InventoryRef, DefaultInventoryItemViewModel> defaultEntry;

InventoryItemViewModelFactory MakeItemFactory(Jub::DI::IScope& scope) {
    auto entries = std::make_shared<Meta::ByClass<ItemViewModelEntry::Make>>();
    for (const ItemViewModelEntry* entry : ItemViewModelEntry::All()) entries->Add(entry->record(), entry->make);
    return [entries, scope = scope.weak_from_this()](Ref<InventoryRef> item) {
        const auto make = *entries->Find(TypeOf(*item));
        return std::shared_ptr<IInventoryItemViewModel>(make(*Jub::DI::Lock(scope), item));
    };
}

const MetaRegistration inventoryItemViewModelsRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Register<InventoryItemViewModelFactory>(MakeItemFactory).ReuseScope();
    scope.BindFactory<InventoryItemCountPairViewModelFactory, InventoryItemCountPairViewModel>();
    scope.BindFactory<InventoryRewardsViewModelFactory, InventoryRewardsViewModel>();
});

List<std::shared_ptr<InventoryItemCountPairViewModel>> MakeItems(
    const InventoryRewards& rewards, const InventoryItemCountPairViewModelFactory& makeItem) {
    List<std::shared_ptr<InventoryItemCountPairViewModel>> items;
    for (const auto& [item, count] : rewards.AsDictionary()) items.Add(makeItem({item, count}));
    return items;
}

// What pick says of the record that has the item's colours.
template<class F> Ref<ColorRef> ColorOf(Ref<EntityRef> item, F pick) {
    const auto of = [&](const auto& look) { return look ? pick(*look) : Ref<ColorRef>(); };
    if (const auto currency = item.As<CurrencyRef>()) return of(currency->rarity);
    if (const auto experience = item.As<PlayerExpRef>()) return of(experience->rarity);
    if (const auto equipment = item.As<EquipmentInventoryRef>()) return of(equipment->rarity);
    if (const auto box = item.As<RandomDropCollectionRef>()) return of(box->rarity);
    if (const auto reward = item.As<RareWeaponRewardRef>()) return of(reward->rarityRef);
    if (const auto skin = item.As<WeaponSkinRef>())
        return skin->elementalDamageTagRefs.IsEmpty() ? of(skin->rarityRef)
                                                      : of(skin->elementalDamageTagRefs[0]->visualRef);
    if (const auto hero = item.As<HeroRef>()) return of(hero->visualRef);
    if (const auto pack = item.As<RegionPackRef>()) return of(pack->rarity);
    return {};
}

} // namespace

Ref<ColorRef> IInventoryItemViewModel::rarityColor() const {
    return InventoryPresentationUtils::EvaluateRarityColor(inventoryRef());
}

InventoryItemCountPairViewModel::InventoryItemCountPairViewModel(const InventoryItemCountPair& pair,
    std::shared_ptr<MetaModel> meta, std::shared_ptr<InventoryItemViewModelFactory> makeItem)
    : inventoryItemCountPair(pair), item((*makeItem)(pair.item)), _meta(std::move(meta)) {}

InventoryRewardsViewModel::InventoryRewardsViewModel(
    const InventoryRewards& rewards, std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem)
    : inventoryRewards(rewards.Clone()), items(MakeItems(rewards, *makeItem)) {}

Ref<ColorRef> InventoryPresentationUtils::EvaluateRarityColor(Ref<EntityRef> item) {
    return ColorOf(item, []<class T>(const T& look) {
        if constexpr (std::same_as<T, HeroVisualRef>)
            return look.offerBackgroundColor;
        else if constexpr (std::same_as<T, VisualDamageTagRef>)
            return look.colorRef;
        else
            return look.color;
    });
}

Ref<ColorRef> InventoryPresentationUtils::EvaluateRewardTitleColor(Ref<EntityRef> item) {
    return ColorOf(item, []<class T>(const T& look) {
        if constexpr (std::same_as<T, RegionPackRarityRef>)
            return look.color;
        else
            return look.rewardTitleColor;
    });
}

Ref<ColorRef> InventoryPresentationUtils::EvaluateRewardBackgroundColor(Ref<EntityRef> item) {
    return ColorOf(item, [](const auto& look) { return look.rewardBackgroundColor; });
}

} // namespace Kvd::Inventory::Presentation
