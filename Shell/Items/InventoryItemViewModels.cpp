#include "Shell/Items/InventoryItemViewModels.h"

#include "BattlePass/BattlePassRules.h"
#include "Equipment/EquipmentRules.h"
#include "Inventory/InventoryModel.h"
#include "Records/Armory.h"
#include "Records/Campaign.h"
#include "Records/Currencies.h"
#include "Records/Damage.h"
#include "Records/Equipment.h"
#include "Records/EquipmentFusion.h"
#include "Records/Heroes.h"
#include "Records/HordeEvents.h"
#include "Records/Player.h"
#include "Records/RandomDrops.h"
#include "Records/Weapons.h"
#include "Rules/MetaScopeEntry.h"

namespace Kvd::Inventory::Presentation {

DESCRIBE(IInventoryItemViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(inventoryRef, name, description, icon, rarityColor, rarityMarker, isCountable)
        IMMUTABLE(inventoryRef, name, description, icon, rarityColor, rarityMarker, isCountable))
DESCRIBE(InventoryItemCountPairViewModel, BASE(Mvvm::IVersioned) PROPERTIES(inventoryItemCountPair, count, canTake,
                                              item) IMMUTABLE(inventoryItemCountPair, count, item))
DESCRIBE(InventoryRewardsViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(inventoryRewards, items, evaluateReward) IMMUTABLE(inventoryRewards, items))

namespace {

// An item that has no view model of its own kind.
class DefaultInventoryItemViewModel final : public IInventoryItemViewModel {
public:
    DefaultInventoryItemViewModel(Ref<InventoryRef> item, std::shared_ptr<MetaModel> meta)
        : _item(item), _meta(std::move(meta)) {}

    int32_t version() const override { return _meta->version(); }
    Ref<InventoryRef> inventoryRef() const override { return _item; }
    std::optional<BattlePassId> findBattlePassIdByInventoryRef() const {
        return _meta->rules.Get<BattlePassRules>().FindBattlePassIdByInventoryRef(_item);
    }

private:
    const Ref<InventoryRef> _item;
    const std::shared_ptr<MetaModel> _meta;
};
DESCRIBED(DefaultInventoryItemViewModel)
DESCRIBE(DefaultInventoryItemViewModel, BASE(IInventoryItemViewModel) PROPERTIES(findBattlePassIdByInventoryRef))

const ShowsItems<InventoryRef, DefaultInventoryItemViewModel> defaultEntry;

InventoryItemViewModelFactory MakeItemFactory(Jub::DI::IScope& scope) {
    auto entries = std::make_shared<Meta::ByClass<ItemViewModelEntry::Make>>();
    for (const ItemViewModelEntry* entry : ItemViewModelEntry::All()) entries->Add(entry->record(), entry->make);
    return [entries, scope = scope.weak_from_this()](Ref<InventoryRef> item) {
        const auto make = *entries->Find(TypeOf(*item));
        return std::shared_ptr<IInventoryItemViewModel>(make(*Jub::DI::Lock(scope), item));
    };
}

const MetaScopeEntry inventoryItemViewModelsRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Share<InventoryItemViewModelFactory>(MakeItemFactory);
    scope.BindFactory<InventoryItemCountPairViewModelFactory, InventoryItemCountPairViewModel>();
    scope.BindFactory<InventoryRewardsViewModelFactory, InventoryRewardsViewModel>();
});

Ref<ColorRef> FirstColor(const List<std::shared_ptr<InventoryItemCountPairViewModel>>& items,
    Ref<ColorRef> (*colorOf)(Ref<EntityRef> item)) {
    for (const auto& item : items)
        if (const Ref<ColorRef> color = colorOf(item->inventoryItemCountPair.item)) return color;
    return {};
}

// Returns what `pick` reads from the record that has the item's colours. A weapon's element goes before its rarity,
// if asked for.
template<bool byElement = true, class F> Ref<ColorRef> ColorOf(Ref<EntityRef> item, F pick) {
    const auto of = [&](const auto& look) { return look ? pick(*look) : Ref<ColorRef>(); };
    if (const auto currency = item.As<CurrencyRef>()) return of(currency->rarity);
    if (const auto fill = item.As<FillOutCurrencyInventoryRef>()) return of(fill->currencyRef->rarity);
    if (const auto experience = item.As<PlayerExpRef>()) return of(experience->rarity);
    if (const auto equipment = item.As<EquipmentInventoryRef>()) return of(equipment->rarity);
    if (const auto box = item.As<RandomDropCollectionRef>()) return of(box->rarity);
    if (const auto reward = item.As<RareWeaponRewardRef>()) return of(reward->rarityRef);
    if (const auto skin = item.As<WeaponSkinRef>()) {
        if constexpr (byElement)
            if (!skin->elementalDamageTagRefs.IsEmpty()) return of(skin->elementalDamageTagRefs[0]->visualRef);
        return of(skin->rarityRef);
    }
    if (const auto hero = item.As<HeroRef>()) return of(hero->visualRef);
    if (const auto pack = item.As<RegionPackRef>()) return of(pack->rarity);
    return {};
}

} // namespace

Ref<ColorRef> IInventoryItemViewModel::rarityColor() const {
    return InventoryPresentationUtils::EvaluateRarityColor(inventoryRef());
}

String IInventoryItemViewModel::rarityMarker() const {
    const auto equipment = inventoryRef().As<EquipmentInventoryRef>();
    if (!equipment) return nullptr;
    const Ref<EquipmentItemGradeRef> grade = equipment->itemRef->grade;
    return (grade && grade->isSuperiorGrade ? "<sprite=Sprites/GradeSuperior>" : "") +
           ClampedAt(equipment->itemRef->fusionSteps, EquipmentRules::GetInitialFusionLevelIndex(equipment))->marker;
}

bool IInventoryItemViewModel::isCountable() const {
    const Ref<InventoryRef> item = inventoryRef();
    return !item.As<HeroRef>() && !item.As<HeroSkinRef>() && !item.As<FillOutCurrencyInventoryRef>() &&
           !item.As<BattlePassPremiumRef>() && !item.As<HordeEventPremiumRef>();
}

InventoryItemCountPairViewModel::InventoryItemCountPairViewModel(const InventoryItemCountPair& pair,
    std::shared_ptr<MetaModel> meta, std::shared_ptr<InventoryItemViewModelFactory> makeItem)
    : inventoryItemCountPair(pair), item((*makeItem)(pair.item)), _meta(std::move(meta)) {}

List<std::shared_ptr<InventoryItemCountPairViewModel>> InventoryItemCountPairViewModelFactory::CreateAll(
    const List<InventoryItemCountPair>& pairs) const {
    List<std::shared_ptr<InventoryItemCountPairViewModel>> items;
    for (const InventoryItemCountPair& pair : pairs) items.Add((*this)(pair));
    return items;
}

InventoryRewardsViewModel::InventoryRewardsViewModel(const InventoryRewards& rewards, std::shared_ptr<MetaModel> meta,
    std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem)
    : inventoryRewards(rewards.Clone()), items(makeItem->CreateAll(rewards.GetItems())), _meta(std::move(meta)),
      _makeItem(std::move(makeItem)) {}

std::shared_ptr<InventoryRewardsViewModel> InventoryRewardsViewModel::evaluateReward() const {
    const InventoryRewards now = InventoryModel(_meta).EvaluateReward(inventoryRewards);
    if (!_evaluateReward || !std::ranges::equal(_evaluateReward->inventoryRewards.GetItems(), now.GetItems()))
        _evaluateReward = std::make_shared<InventoryRewardsViewModel>(now, _meta, _makeItem);
    return _evaluateReward;
}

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

Ref<ColorRef> InventoryPresentationUtils::EvaluateRewardTitleColor(
    const List<std::shared_ptr<InventoryItemCountPairViewModel>>& items) {
    return FirstColor(items, EvaluateRewardTitleColor);
}

Ref<ColorRef> InventoryPresentationUtils::EvaluateRewardBackgroundColor(
    const List<std::shared_ptr<InventoryItemCountPairViewModel>>& items) {
    return FirstColor(items, EvaluateRewardBackgroundColor);
}

Ref<ColorRef> InventoryPresentationUtils::EvaluateMysteryBoxBackgroundMainColor(Ref<EntityRef> item) {
    return ColorOf<false>(item, [](const auto& look) { return look.mysteryBoxBackgroundMainColor; });
}

Ref<ColorRef> InventoryPresentationUtils::EvaluateMysteryBoxBackgroundEffectColor(Ref<EntityRef> item) {
    return ColorOf<false>(item, [](const auto& look) { return look.mysteryBoxBackgroundEffectColor; });
}

Ref<EquipmentItemGradeRef> InventoryPresentationUtils::EvaluateEquipmentItemGradeRef(Ref<EntityRef> item) {
    const auto equipment = item.As<EquipmentInventoryRef>();
    return equipment ? equipment->itemRef->grade : Ref<EquipmentItemGradeRef>();
}

List<InventoryItemCountPair> InventoryPresentationUtils::SplitRewards(
    const List<InventoryItemCountPair>& pairs, const std::function<bool(const InventoryItemCountPair&)>& shouldSplit) {
    List<InventoryItemCountPair> split;
    for (const InventoryItemCountPair& pair : pairs) {
        if (!shouldSplit(pair))
            split.Add(pair);
        else
            for (int64_t i = 0; i < pair.count; i++) split.Add({pair.item, 1});
    }
    return split;
}

} // namespace Kvd::Inventory::Presentation
