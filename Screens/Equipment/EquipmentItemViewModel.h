#pragma once
#include "Rules/ClientGameAnalytics.h"
#include "Screens/Equipment/BadgesModel.h"
#include "Screens/Equipment/IEquipmentItemViewModel.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Funds/FundsRegulator.h"
#include "Shell/Items/InventoryPriceViewModel.h"

namespace Kvd::Features::Equipment::Presentation {

// Each opens a window of an owned item, and completes when that window is closed.
struct ShowEquipmentInstanceDetails : std::function<Async<>(EquipmentId id, CancellationToken token)> {
    using function::function;
};
struct ShowEquipmentRecycleDialog : std::function<Async<>(EquipmentId id, CancellationToken token)> {
    using function::function;
};

// An item that the player owns. Its queries throw once the item was consumed by a fusion.
class EquipmentItemViewModel final : public IEquipmentItemViewModel, public Mvvm::IVersioned {
public:
    EquipmentItemViewModel(EquipmentId id, std::shared_ptr<EquipmentModel> equipment,
        std::shared_ptr<BadgesModel> badges, std::shared_ptr<MetaNavigator> uiModel, OwnScope scope);

    int32_t version() const override { return _equipment->version(); }

    const EquipmentId equipmentId;
    LocalizedStringId name() const { return itemRef()->itemNameLid; }
    LocalizedStringId description() const { return itemRef()->itemDescriptionLid; }
    Ref<EquipmentItemRef> itemRef() const override { return _rules.GetItemRef(equipmentId); }
    OutfitSummary outfitSummary() const override { return _rules.GetOutfitSummary(equipmentId); }
    std::shared_ptr<IEquipmentSetViewModel> equipmentSet() const override;
    ViewModels<EquipmentStatViewModel> visibleStats() const override { return GetDetails().visibleStats; }
    // The stats one fusion level higher, and one lower.
    ViewModels<EquipmentStatViewModel> nextVisibleStats() const { return GetDetails().nextVisibleStats; }
    ViewModels<EquipmentStatViewModel> previousVisibleStats() const { return GetDetails().previousVisibleStats; }
    std::shared_ptr<EquipmentStatViewModel> maxLevelStat() const { return GetDetails().maxLevelStat.value(); }
    ViewModels<EquipmentPerkViewModel> perks() const override { return GetDetails().perks; }
    void ShowItemDetails() const override;

    bool isEquipped() const { return _rules.IsEquipped(equipmentId); }
    bool isRecommendedToEquip() const { return _badges->equipBadgesModel.IsRecommendedToEquip(equipmentId); }
    void TryEquip() const;
    void TryUnEquip() const;

    int32_t upgradeLevelIndex() const override { return _rules.GetUpgradeLevelIndex(equipmentId); }
    bool isMaxUpgradeLevel() const { return _rules.IsMaxUpgradeLevel(equipmentId); }
    bool canUpgradeLevel() const { return _rules.CanUpgradeLevel(equipmentId); }
    bool canUpgradeLevelWhilePossible() const { return _rules.CanUpgradeLevelWhilePossible(equipmentId); }
    bool canUpgradeLevelAndTakePrice() const;
    std::shared_ptr<InventoryPriceViewModel> upgradeLevelPrice() const { return GetDetails().price.value(); }
    // The level that CheckPriceAndMaxUpgradeLevel reaches, and what all levels up to it cost.
    int32_t affordableLevel() const { return _equipment->GetAffordableLevelIndex(equipmentId) + 1; }
    std::shared_ptr<InventoryPriceViewModel> affordableLevelPrice() const {
        return GetDetails().affordablePrice.value();
    }
    bool canUpgradeSeveralLevels() const { return affordableLevel() > upgradeLevel() + 1; }
    // Buys one level, or all that the player can pay. Shows what is missing when he can't pay one.
    void CheckPriceAndUpgradeLevel() const { CheckPriceAndRun(_equipment->UpgradeLevel); }
    void CheckPriceAndMaxUpgradeLevel() const { CheckPriceAndRun(_equipment->UpgradeLevelWhilePossible); }

    bool canRecycle() const { return upgradeLevelIndex() > 0; }
    bool canDowngradeLevel() const { return _rules.CanDowngradeLevel(equipmentId); }
    std::shared_ptr<InventoryRewardsViewModel> downgradeLevelRefund() const { return GetDetails().refund.value(); }
    void ShowRecycle() const;
    void DowngradeLevel() const;

    int32_t fusionLevelIndex() const override { return _rules.GetFusionLevelIndex(equipmentId); }
    int32_t maxFusionLevelIndex() const { return _rules.GetMaxFusionLevelIndex(equipmentId); }
    bool isMaxFusionLevel() const { return _rules.IsMaxFusionLevel(equipmentId); }
    bool isMaxFusionAndLevel() const { return _rules.IsMaxFusionAndLevel(equipmentId); }
    Ref<EquipmentFusionStepRef> nextFusionStepRef() const { return _rules.GetNextFusionStepRef(equipmentId); }
    Ref<EquipmentRarityGroupRef> nextRarityRef() const { return nextFusionStepRef()->rarity; }
    bool isAutoFusionReady() const { return _rules.IsAutoFusionReady(equipmentId); }
    bool isFusionReady() const { return _rules.IsFusionReady(equipmentId); }

    bool isElementHighlighted() const { return Is(UIElementIdFactory::EquipmentItem(equipmentId)); }
    bool isFusionElementHighlighted() const { return Is(UIElementIdFactory::FusionComponentsItem(equipmentId)); }
    bool isRecycleHighlighted() const { return Is(UIElementIdFactory::EquipmentItemRecycleButton()); }
    bool isCommitRecycleHighlighted() const { return Is(UIElementIdFactory::EquipmentCommitRecycleButton()); }
    bool isMaxUpgradeHighlighted() const { return Is(UIElementIdFactory::EquipmentItemMaxUpgradeButton()); }
    // A lesson points to the button for one level when the other one would do the same.
    bool isUpgradeHighlighted() const { return isMaxUpgradeHighlighted() && !canUpgradeSeveralLevels(); }
    bool isEquipHighlighted() const { return Is(UIElementIdFactory::EquipmentItemEquipButton()); }

private:
    // What only windows show. A list of hundreds of items does not create it.
    struct Details {
        Details(EquipmentId id, std::shared_ptr<EquipmentModel> equipment,
            std::shared_ptr<EquipmentStatViewModelFactory> makeStat,
            std::shared_ptr<EquipmentPerkViewModelFactory> makePerk,
            std::shared_ptr<InventoryPriceViewModelFactory> makePrice,
            std::shared_ptr<InventoryRewardsViewModelFactory> makeRewards);

        const ViewModels<EquipmentStatViewModel> visibleStats, nextVisibleStats, previousVisibleStats;
        const ViewModels<EquipmentPerkViewModel> perks;
        const CachedChild<EquipmentStatViewModel> maxLevelStat;
        const CachedChild<InventoryPriceViewModel> price, affordablePrice;
        const CachedChild<InventoryRewardsViewModel> refund;
    };

    const Details& GetDetails() const;
    bool Is(const UIElementId& highlighted) const { return _uiModel->IsElementHighlighted(highlighted); }
    void CheckPriceAndRun(const std::function<void(EquipmentId)>& upgrade) const;

    const std::shared_ptr<EquipmentModel> _equipment;
    const EquipmentRules& _rules;
    const std::shared_ptr<BadgesModel> _badges;
    const std::shared_ptr<MetaNavigator> _uiModel;
    const OwnScope _scope;
    mutable std::unique_ptr<Details> _details;
    mutable std::shared_ptr<IEquipmentSetViewModel> _equipmentSet;
};
DESCRIBED(EquipmentItemViewModel)
using EquipmentItemViewModelFactory = ViewModelFactory<EquipmentItemViewModel, EquipmentId>;

} // namespace Kvd::Features::Equipment::Presentation
