#pragma once
#include "Mvvm/Command.h"
#include "Screens/BattlePass/BattlePassViewModel.h"
#include "Screens/Store/StoreViewModelsFactory.h"
#include "Shell/Common/Hints.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Store/StoreUIModel.h"

namespace Kvd::BattlePass::Presentation {

// An offer of experience with the store's button for it.
class BattlePassBoostLevelsItemWrapper final {
public:
    // `onBuy` is called when the player presses the button and can buy.
    BattlePassBoostLevelsItemWrapper(std::shared_ptr<BattlePassLevelsBoostItemViewModel> item,
        std::function<void()> onBuy, const std::shared_ptr<IStoreViewModelsFactory>& storeViewModels,
        ShowLocalizedTextHint showHint, Ref<GameConfigRef> config);

    bool canHandleBuy() const { return button && button->canHandle(); }

    const std::shared_ptr<BattlePassLevelsBoostItemViewModel> item;
    const Ref<BattlePassFeatureConfigRef> featureConfig;
    std::shared_ptr<StoreBuyButtonViewModel> button; // none when the product is not in the catalogue
    const std::shared_ptr<Mvvm::ICommand> showPurchaseLockedHint;

private:
    Disposable _purchases;
};
DESCRIBED(BattlePassBoostLevelsItemWrapper)

using BattlePassBoostLevelsItemWrapperFactory = ViewModelFactory<BattlePassBoostLevelsItemWrapper,
    std::shared_ptr<BattlePassLevelsBoostItemViewModel>, std::function<void()>>;

// Sells experience for a pass. It closes when a purchase begins.
class BattlePassBoostLevelsWindowViewModel final : public Ibo::UI::RootDialog<> {
public:
    BattlePassBoostLevelsWindowViewModel(BattlePassId id, const BattlePassViewModelFactory& makePass,
        std::shared_ptr<BattlePassModel> model, const std::shared_ptr<IStoreUIModel>& storeUIModel,
        std::shared_ptr<IStoreModel> store, const BattlePassBoostLevelsItemWrapperFactory& makeWrapper);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }
    bool closeRequested() const override { return RootDialog::closeRequested() || battlePassViewModel->isExpired(); }

    // Throws when the boost's product is not in the catalogue.
    void PurchaseLevels(BattlePassLevelBoostId id) const;

    const std::shared_ptr<BattlePassViewModel> battlePassViewModel;
    const List<std::shared_ptr<BattlePassBoostLevelsItemWrapper>> items;

private:
    std::shared_ptr<BattlePassModel> _model;
    std::shared_ptr<IStoreModel> _store;
};
DESCRIBED(BattlePassBoostLevelsWindowViewModel)

struct ShowBattlePassBoostLevelsWindowViewModel : std::function<Async<>(BattlePassId id, CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::BattlePass::Presentation

using Kvd::BattlePass::Presentation::ShowBattlePassBoostLevelsWindowViewModel;
