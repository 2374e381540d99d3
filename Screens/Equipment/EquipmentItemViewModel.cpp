/*
 * Presents one owned item to the windows and carries out its commands. State is read from the
 * equipment rules by id, while the stat lists, perks and prices sit in a details object that is
 * built on first use. Commands test their condition and then hand over to the equipment model.
 * Services that only some actions need, such as dialogs, funds and analytics, are resolved from
 * the scope at the time of the call.
 */
#include "Screens/Equipment/EquipmentItemViewModel.h"

#include <chrono>

namespace Kvd::Features::Equipment::Presentation {

DESCRIBE(IEquipmentItemViewModel, PROPERTIES(itemRef, fusionLevelIndex, upgradeLevelIndex, outfitSummary, equipmentSet,
                                      visibleStats, perks, fusionStepRef, rarityRef, maxUpgradeLevelIndex, upgradeLevel,
                                      maxUpgradeLevel) ACTIONS(ShowItemDetails) IMMUTABLE(equipmentSet))
DESCRIBE(EquipmentItemViewModel,
    INTERFACES(IEquipmentItemViewModel, Mvvm::IVersioned) PROPERTIES(name, description, nextVisibleStats,
        previousVisibleStats, maxLevelStat, isEquipped, isRecommendedToEquip, isMaxUpgradeLevel, canUpgradeLevel,
        canUpgradeLevelWhilePossible, canUpgradeLevelAndTakePrice, upgradeLevelPrice, affordableLevel,
        affordableLevelPrice, canUpgradeSeveralLevels, canRecycle, canDowngradeLevel, downgradeLevelRefund,
        maxFusionLevelIndex, isMaxFusionLevel, isMaxFusionAndLevel, nextFusionStepRef, nextRarityRef, isAutoFusionReady,
        isFusionReady, isElementHighlighted, isFusionElementHighlighted, isRecycleHighlighted,
        isCommitRecycleHighlighted, isMaxUpgradeHighlighted, isUpgradeHighlighted, isEquipHighlighted) ACTIONS(TryEquip,
        TryUnEquip, CheckPriceAndUpgradeLevel, CheckPriceAndMaxUpgradeLevel, ShowRecycle, DowngradeLevel)
        VOLATILE(isRecommendedToEquip, isElementHighlighted, isFusionElementHighlighted, isRecycleHighlighted,
            isCommitRecycleHighlighted, isMaxUpgradeHighlighted, isUpgradeHighlighted, isEquipHighlighted))

EquipmentItemViewModel::Details::Details(EquipmentId id, std::shared_ptr<EquipmentModel> equipment,
    std::shared_ptr<EquipmentStatViewModelFactory> makeStat, std::shared_ptr<EquipmentPerkViewModelFactory> makePerk,
    std::shared_ptr<InventoryPriceViewModelFactory> makePrice,
    std::shared_ptr<InventoryRewardsViewModelFactory> makeRewards)
    : visibleStats(MakeViewModels<EquipmentStatViewModel>(
          [=] { return equipment->rules.GetVisibleStats(id); }, *makeStat, equipment)),
      nextVisibleStats(MakeViewModels<EquipmentStatViewModel>(
          [=] { return equipment->rules.GetNextVisibleStats(id); }, *makeStat, equipment)),
      previousVisibleStats(MakeViewModels<EquipmentStatViewModel>(
          [=] { return equipment->rules.GetPreviousVisibleStats(id); }, *makeStat, equipment)),
      perks(
          MakeViewModels<EquipmentPerkViewModel>([=] { return equipment->rules.GetPerks(id); }, *makePerk, equipment)),
      maxLevelStat([=] { return equipment->GetMaxLevelStat(id); }, *makeStat, equipment),
      price([=] { return &equipment->rules.GetUpgradeLevelPrice(id); }, ByIdentity(makePrice), equipment),
      affordablePrice(
          [=] { return (*makePrice)(equipment->GetPriceUpToLevel(id, equipment->GetAffordableLevelIndex(id))); },
          equipment),
      refund([=] { return &equipment->rules.GetDowngradeLevelRefund(id); }, ByIdentity(std::move(makeRewards)),
          equipment) {}

// _rules binds to the member and not to the parameter, which is empty after the move. This
// requires _equipment to be declared before _rules.
EquipmentItemViewModel::EquipmentItemViewModel(EquipmentId id, std::shared_ptr<EquipmentModel> equipment,
    std::shared_ptr<BadgesModel> badges, std::shared_ptr<MetaNavigator> uiModel, OwnScope scope)
    : equipmentId(id), _equipment(std::move(equipment)), _rules(_equipment->rules), _badges(std::move(badges)),
      _uiModel(std::move(uiModel)), _scope(std::move(scope)) {}

const EquipmentItemViewModel::Details& EquipmentItemViewModel::GetDetails() const {
    // The scope supplies the factories that Details asks for, and the id is passed by hand. An
    // item whose details are never read does not pay for them. Later calls return the same object,
    // so the returned reference is good only as long as this view model.
    if (!_details) _details.reset(Jub::DI::Construct<Details>(*_scope, equipmentId));
    return *_details;
}

std::shared_ptr<IEquipmentSetViewModel> EquipmentItemViewModel::equipmentSet() const {
    // Built at the first request and then kept. An item without a set yields nullptr, and the
    // check simply runs again on the next call.
    if (!_equipmentSet && itemRef()->equipmentSetRef)
        _equipmentSet = (*_scope->Resolve<EquipmentSetViewModelFactory>())(itemRef()->equipmentSetRef);
    return _equipmentSet;
}

// Detached, so the call returns without waiting for the window to finish.
void EquipmentItemViewModel::ShowItemDetails() const {
    (*_scope->Resolve<ShowEquipmentInstanceDetails>())(equipmentId, {}).Detach();
}

void EquipmentItemViewModel::ShowRecycle() const {
    (*_scope->Resolve<ShowEquipmentRecycleDialog>())(equipmentId, {}).Detach();
}

void EquipmentItemViewModel::TryEquip() const {
    // The guard turns a repeated press into a no-op instead of a second command to the model.
    if (!isEquipped()) _equipment->Equip(equipmentId);
}

void EquipmentItemViewModel::TryUnEquip() const {
    if (isEquipped()) _equipment->UnEquip(equipmentId);
}

void EquipmentItemViewModel::DowngradeLevel() const {
    // The recycle window calls this without asking first, so the condition has to be tested here.
    if (canDowngradeLevel()) _equipment->DowngradeLevel(equipmentId);
}

bool EquipmentItemViewModel::canUpgradeLevelAndTakePrice() const {
    // The order matters: the price is requested only for an item that can be upgraded. Unlike
    // CheckPriceAndRun, this only answers the question and starts no upgrade.
    return canUpgradeLevel() && _scope->Resolve<IFundsRegulator>()->Check(_rules.GetUpgradeLevelPrice(equipmentId));
}

// Runs the given upgrade between two analytics events and reports how long it took. The funds are
// checked against the price of the next single level, however many levels the upgrade goes on to
// buy.
void EquipmentItemViewModel::CheckPriceAndRun(const std::function<void(EquipmentId)>& upgrade) const {
    // Leaves before the start event when funds are short, so no start is logged for an upgrade
    // that is not attempted.
    if (_scope->Resolve<IFundsRegulator>()->TryShowInsufficientFunds(_rules.GetUpgradeLevelPrice(equipmentId))) return;
    const auto analytics = _scope->Resolve<IClientGameAnalytics>();
    analytics->LogUpgradeStartTechStuff();
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;
    // A steady clock, so a change of the system time during the upgrade cannot distort the
    // duration.
    const auto start = std::chrono::steady_clock::now();
    upgrade(equipmentId);
    // One tick is a ten-millionth of a second, so 3 ms become 30,000 ticks. The cast drops any
    // fraction of a tick.
    const auto elapsed = std::chrono::duration_cast<Ticks>(std::chrono::steady_clock::now() - start);
    analytics->LogUpgradeFinishTechStuff(TimeSpan(elapsed.count()));
}

} // namespace Kvd::Features::Equipment::Presentation
