/*
 * Pairs each premium offer with a store button and holds them in a dialog that watches the pass
 * for its own end. Nothing here subscribes to a button: a purchase changes the pass, and
 * closeRequested then sees that the premium is owned. PurchasePremium is a direct way to the store
 * by boost id.
 */
#pragma once
#include "Screens/BattlePass/BattlePassViewModel.h"
#include "Screens/Store/StoreViewModelsFactory.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Shell/Navigation/ShowScreens.h"
#include "Store/StoreUIModel.h"

namespace Kvd::BattlePass::Presentation {

// An offer of the premium track with the store's button for it.
struct BattlePassBoostPremiumItemWrapper final {
    // The button's initializer reads item, because boost has already been moved from. This relies
    // on item being declared before button.
    BattlePassBoostPremiumItemWrapper(
        std::shared_ptr<BattlePassPremiumItemViewModel> boost, const std::shared_ptr<IStoreViewModelsFactory>& store)
        : item(std::move(boost)), button(store->GetBuyButton(item->premiumBoostStoreProductId())) {}

    const std::shared_ptr<BattlePassPremiumItemViewModel> item;
    const std::shared_ptr<StoreBuyButtonViewModel> button;
};
DESCRIBED(BattlePassBoostPremiumItemWrapper)

using BattlePassBoostPremiumItemWrapperFactory =
    ViewModelFactory<BattlePassBoostPremiumItemWrapper, std::shared_ptr<BattlePassPremiumItemViewModel>>;

// Sells the premium track of a pass. It closes once the player owns that.
class BattlePassBoostPremiumWindowViewModel final : public Ibo::UI::RootDialog<> {
public:
    BattlePassBoostPremiumWindowViewModel(BattlePassId id, std::shared_ptr<BattlePassModel> model,
        const std::shared_ptr<IStoreUIModel>& storeUIModel, const BattlePassViewModelFactory& makePass,
        Ibo::UI::Meta::ShowMoreReward showMoreReward, std::shared_ptr<IStoreModel> store,
        const BattlePassBoostPremiumItemWrapperFactory& makeWrapper);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }
    // Any one of three causes is enough: a request to the base dialog, the pass running out, or
    // the premium being owned. Keep the base call, or ordinary requests to close are ignored.
    bool closeRequested() const override {
        return RootDialog::closeRequested() || battlePassViewModel->isExpired() ||
               battlePassViewModel->isPremiumPurchased();
    }

    // An unknown product throws in the lookup, before the store is asked to buy.
    void PurchasePremium(BattlePassPremiumBoostId id) const {
        _store->Buy(_model->rules.GetPremiumBoostStoreProductId(id));
    }
    // Lists the premium rewards that the offer makes claimable, each item once.
    void ShowRewards(const BattlePassPremiumItemViewModel& item) const;

    const std::shared_ptr<BattlePassViewModel> battlePassViewModel;
    // Must stay declared after battlePassViewModel, because it is built from that pass's
    // premiumBoosts.
    const List<std::shared_ptr<BattlePassBoostPremiumItemWrapper>> items;

private:
    std::shared_ptr<BattlePassModel> _model;
    std::shared_ptr<IStoreModel> _store;
    Ibo::UI::Meta::ShowMoreReward _showMoreReward;
};
DESCRIBED(BattlePassBoostPremiumWindowViewModel)

struct ShowBattlePassBoostPremiumWindowViewModel : std::function<Async<>(BattlePassId id, CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::BattlePass::Presentation
