/*
 * Builds the window that sells the premium track and carries out its reward preview. The pass's
 * premium boosts are wrapped with store buttons when the window is constructed, and the converters
 * at the end turn commands on a single offer into calls on the parent window.
 */
#include "Screens/BattlePass/BattlePassBoostPremiumWindowViewModel.h"

#include "Mvvm/ParentCommandConverter.h"

namespace Kvd::BattlePass::Presentation {

DESCRIBE(BattlePassBoostPremiumItemWrapper, PROPERTIES(item, button))
DESCRIBE(BattlePassBoostPremiumWindowViewModel,
    BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(battlePassViewModel, items) IMMUTABLE(items))

BattlePassBoostPremiumWindowViewModel::BattlePassBoostPremiumWindowViewModel(BattlePassId id,
    std::shared_ptr<BattlePassModel> model, const std::shared_ptr<IStoreUIModel>& storeUIModel,
    const BattlePassViewModelFactory& makePass, Ibo::UI::Meta::ShowMoreReward showMoreReward,
    std::shared_ptr<IStoreModel> store, const BattlePassBoostPremiumItemWrapperFactory& makeWrapper)
    : battlePassViewModel(makePass(id)), items(ViewModelsOf(battlePassViewModel->premiumBoosts, makeWrapper)),
      _model(std::move(model)), _store(std::move(store)), _showMoreReward(std::move(showMoreReward)) {
    // Reached only when each offer got its button; an offer whose product is missing throws while
    // items is being built.
    storeUIModel->OnBattlePassShown();
}

void BattlePassBoostPremiumWindowViewModel::ShowRewards(const BattlePassPremiumItemViewModel& item) const {
    InventoryRewards rewards;
    // Adds up the counts by inventory record: two pairs of the same item with counts 2 and 3
    // become one entry of 5.
    for (const auto& pair : *item.premiumBoostRewards)
        rewards._items.GetOrAdd(pair->item->inventoryRef()) += pair->count();
    // Detached, so this method returns without waiting for the reward dialog to close, and the
    // default token gives the caller no way to cancel it.
    _showMoreReward(std::move(rewards), Ibo::UI::DialogsStack::rewardsFanfare, {}).Detach();
}

static void PurchasePremiumOf(
    BattlePassBoostPremiumWindowViewModel& window, const std::shared_ptr<BattlePassPremiumItemViewModel>& item) {
    window.PurchasePremium(item->battlePassPremiumBoostId);
}
// Not used by the game.
struct BattlePassPremiumBoostToSelectConverter final : Mvvm::ParentCommandConverter<BattlePassPremiumItemViewModel,
                                                           BattlePassBoostPremiumWindowViewModel, PurchasePremiumOf> {};
DESCRIBE(BattlePassPremiumBoostToSelectConverter, BASE(Mvvm::ValueConverter))

static void ShowPremiumRewardsOf(
    BattlePassBoostPremiumWindowViewModel& window, const std::shared_ptr<BattlePassPremiumItemViewModel>& item) {
    // Passes the offer itself and not its id, because the rewards are read from the view model.
    window.ShowRewards(*item);
}
struct BattlePassPremiumBoostToShowRewardsConverter final
    : Mvvm::ParentCommandConverter<BattlePassPremiumItemViewModel, BattlePassBoostPremiumWindowViewModel,
          ShowPremiumRewardsOf> {};
DESCRIBE(BattlePassPremiumBoostToShowRewardsConverter, BASE(Mvvm::ValueConverter))

} // namespace Kvd::BattlePass::Presentation
