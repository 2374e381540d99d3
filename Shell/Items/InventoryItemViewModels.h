#pragma once
#include "DI/Container.h"
#include "Rules/MetaModel.h"
#include "Shell/Items/UIEntityUtils.h"
#include "Types/Registered.h"

namespace Kvd::Inventory::Presentation {

// An item as screens show it.
struct IInventoryItemViewModel : Mvvm::IVersioned {
    virtual Ref<InventoryRef> inventoryRef() const = 0;

    virtual LocalizedStringId name() const { return UIEntityUtils::GetLidName(inventoryRef()); }
    virtual LocalizedStringId description() const { return UIEntityUtils::GetDescription(inventoryRef()); }
    String icon() const { return UIEntityUtils::GetIcon(inventoryRef()); }
    // Colour of the item's rarity; none for an item without a rarity.
    Ref<ColorRef> rarityColor() const;
    // Signs for the grade and the rarity of equipment, whose colour not all players can tell; absent for all else.
    String rarityMarker() const;
    // Returns false for what is given only once, such as a hero or a full lamp: its count says nothing.
    bool isCountable() const;
};
DESCRIBED(IInventoryItemViewModel)

struct InventoryItemViewModelFactory : std::function<std::shared_ptr<IInventoryItemViewModel>(Ref<InventoryRef>)> {
    using function::function;
};

// Shows the items of a record class by a view model of their own, which is made of the record and then of what else its
// constructor asks for:
//
//     static const ShowsItems<CurrencyRef, CurrencyViewModel> entry;
struct ItemViewModelEntry : Registered<ItemViewModelEntry> {
    using Make = IInventoryItemViewModel* (*)(Jub::DI::IScope& scope, Ref<InventoryRef> item);

    ItemViewModelEntry(std::string_view recordName, TypeFunction record, Make make)
        : Registered(String(recordName)), record(record), make(make) {}

    TypeFunction record;
    Make make;
};
template<class TRecord, class TViewModel> struct ShowsItems : ItemViewModelEntry {
    ShowsItems()
        : ItemViewModelEntry(FullName<TRecord>(), &TypeOf<TRecord>,
              [](Jub::DI::IScope& scope, Ref<InventoryRef> item) -> IInventoryItemViewModel* {
                  return Jub::DI::Construct<TViewModel>(scope, item.As<TRecord>());
              }) {}
};

// Shows an item with a count that is given or wanted.
class InventoryItemCountPairViewModel final : public Mvvm::IVersioned {
public:
    InventoryItemCountPairViewModel(const InventoryItemCountPair& pair, std::shared_ptr<MetaModel> meta,
        std::shared_ptr<InventoryItemViewModelFactory> makeItem);

    int32_t version() const override { return _meta->version(); }
    int64_t count() const { return inventoryItemCountPair.count; }
    // Does the player have so many?
    bool canTake() const {
        return _meta->rules.inventory.CanTake(inventoryItemCountPair.item, inventoryItemCountPair.count);
    }

    const InventoryItemCountPair inventoryItemCountPair;
    const std::shared_ptr<IInventoryItemViewModel> item;

private:
    std::shared_ptr<MetaModel> _meta;
};
DESCRIBED(InventoryItemCountPairViewModel)

struct InventoryItemCountPairViewModelFactory
    : std::function<std::shared_ptr<InventoryItemCountPairViewModel>(const InventoryItemCountPair&)> {
    using function::function;

    List<std::shared_ptr<InventoryItemCountPairViewModel>> CreateAll(const List<InventoryItemCountPair>& pairs) const;
};

class InventoryRewardsViewModel final : public Mvvm::IVersioned {
public:
    InventoryRewardsViewModel(const InventoryRewards& rewards, std::shared_ptr<MetaModel> meta,
        std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem);

    int32_t version() const override { return _meta->version(); }
    // Returns the rewards with each formula replaced by what it gives now. It is the same object while that is the
    // same.
    std::shared_ptr<InventoryRewardsViewModel> evaluateReward() const;

    const InventoryRewards inventoryRewards;
    const List<std::shared_ptr<InventoryItemCountPairViewModel>> items;

private:
    const std::shared_ptr<MetaModel> _meta;
    const std::shared_ptr<InventoryItemCountPairViewModelFactory> _makeItem;
    mutable std::shared_ptr<InventoryRewardsViewModel> _evaluateReward;
};
DESCRIBED(InventoryRewardsViewModel)

struct InventoryRewardsViewModelFactory
    : std::function<std::shared_ptr<InventoryRewardsViewModel>(const InventoryRewards&)> {
    using function::function;
};

// The colours that an item has by its rarity, or none.
namespace InventoryPresentationUtils {

Ref<ColorRef> EvaluateRarityColor(Ref<EntityRef> record);
Ref<ColorRef> EvaluateRewardTitleColor(Ref<EntityRef> record);
Ref<ColorRef> EvaluateRewardBackgroundColor(Ref<EntityRef> record);
// Returns the colour of the first item that has one.
Ref<ColorRef> EvaluateRewardTitleColor(const List<std::shared_ptr<InventoryItemCountPairViewModel>>& items);
Ref<ColorRef> EvaluateRewardBackgroundColor(const List<std::shared_ptr<InventoryItemCountPairViewModel>>& items);
Ref<ColorRef> EvaluateMysteryBoxBackgroundMainColor(Ref<EntityRef> record);
Ref<ColorRef> EvaluateMysteryBoxBackgroundEffectColor(Ref<EntityRef> record);

// Returns none for anything but equipment.
Ref<EquipmentItemGradeRef> EvaluateEquipmentItemGradeRef(Ref<EntityRef> record);
// Replaces each pair that the predicate accepts by as many single items as its count.
List<InventoryItemCountPair> SplitRewards(
    const List<InventoryItemCountPair>& pairs, const std::function<bool(const InventoryItemCountPair&)>& shouldSplit);

} // namespace InventoryPresentationUtils
} // namespace Kvd::Inventory::Presentation

using Kvd::Inventory::Presentation::IInventoryItemViewModel;
using Kvd::Inventory::Presentation::InventoryItemCountPairViewModel;
using Kvd::Inventory::Presentation::InventoryItemCountPairViewModelFactory;
using Kvd::Inventory::Presentation::InventoryItemViewModelFactory;
using Kvd::Inventory::Presentation::InventoryRewardsViewModel;
using Kvd::Inventory::Presentation::InventoryRewardsViewModelFactory;
namespace InventoryPresentationUtils = Kvd::Inventory::Presentation::InventoryPresentationUtils;
