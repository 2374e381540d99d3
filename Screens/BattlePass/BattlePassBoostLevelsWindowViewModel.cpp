/*
 * Builds the window that sells experience for a pass, pairing each boost with the store's buy
 * button and with a hint command for when buying is locked. A press goes from the store's button
 * through its onBuy subscription to the window's Close, while PurchaseLevels goes straight to the
 * store by boost id. An offer without a product stays in the list but has no button.
 */
#include "Screens/BattlePass/BattlePassBoostLevelsWindowViewModel.h"

#include "Bindings/TemplateSelectors.h"
#include "Mvvm/ParentCommandConverter.h"
#include "Records/GameConfig.h"
#include "Text/Format.h"

namespace Kvd::BattlePass::Presentation {

// canHandleBuy is left out of IMMUTABLE because it asks the button on each read, while the
// constructor sets the button at most once.
DESCRIBE(BattlePassBoostLevelsItemWrapper, PROPERTIES(item, featureConfig, button, showPurchaseLockedHint, canHandleBuy)
                                               IMMUTABLE(item, featureConfig, button, showPurchaseLockedHint))
DESCRIBE(BattlePassBoostLevelsWindowViewModel,
    BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(battlePassViewModel, items) IMMUTABLE(items))

BattlePassBoostLevelsItemWrapper::BattlePassBoostLevelsItemWrapper(
    std::shared_ptr<BattlePassLevelsBoostItemViewModel> boost, std::function<void()> onBuy,
    const std::shared_ptr<IStoreViewModelsFactory>& storeViewModels, ShowLocalizedTextHint showHint,
    Ref<GameConfigRef> config)
    : item(std::move(boost)), featureConfig(config->battlePassFeatureConfig),
      showPurchaseLockedHint(
          std::make_shared<Mvvm::Command>(std::bind_front(std::move(showHint), featureConfig->lidCantBuyLevelsBoost))) {
    const std::optional<StoreProductId> product = item->levelsBoostStoreProductId();
    // Leaves the button null and nothing subscribed, so canHandleBuy returns false for this offer
    // and the window can still be built.
    if (!product) return;
    button = storeViewModels->GetBuyButton(*product);
    _purchases = button->onBuy.Subscribe(std::move(onBuy));
}

BattlePassBoostLevelsWindowViewModel::BattlePassBoostLevelsWindowViewModel(BattlePassId id,
    const BattlePassViewModelFactory& makePass, std::shared_ptr<BattlePassModel> model,
    const std::shared_ptr<IStoreUIModel>& storeUIModel, std::shared_ptr<IStoreModel> store,
    const BattlePassBoostLevelsItemWrapperFactory& makeWrapper)
    : battlePassViewModel(makePass(id)), items(ViewModelsOf(battlePassViewModel->levelBoosts,
                                             [&](const auto& item) { return makeWrapper(item, [this] { Close(); }); })),
      _model(std::move(model)), _store(std::move(store)) {
    // Comes after the pass and its wrappers are built, so an exception from one of the factories
    // means that the store model is not told.
    storeUIModel->OnBattlePassShown();
}

void BattlePassBoostLevelsWindowViewModel::PurchaseLevels(BattlePassLevelBoostId id) const {
    const std::optional<StoreProductId> product = _model->rules.GetLevelsBoostStoreProductId(id);
    if (!product) throw InvalidOperationException(Format("No product found for boost {0}", id.index));
    _store->Buy(*product);
}

// Shows each offer by the template that its record names.
class BattlePassLevelsTemplateSelector final : public Mvvm::IViewTemplateSelector {
    Handle<SceneObject> SelectTemplate(const Mvvm::BindingSource& value, int32_t index, int32_t count,
        const Mvvm::BindingContext& context) const override {
        Mvvm::PrefabPathTemplateSelector byRecord;
        // The path starts at the wrapper's item property and goes on to levelsBoost, so renaming
        // either property means changing this string too.
        byRecord.path = "item.levelsBoost.contentPrefabPath";
        return byRecord.SelectTemplate(value, index, count, context);
    }
};
DESCRIBE(BattlePassLevelsTemplateSelector, BASE(Mvvm::IViewTemplateSelector))

static void PurchaseLevelsOf(
    BattlePassBoostLevelsWindowViewModel& window, const std::shared_ptr<BattlePassLevelsBoostItemViewModel>& item) {
    // Asks for the purchase by id and does not call Close itself, unlike a press on the wrapper's
    // button.
    window.PurchaseLevels(item->battlePassLevelBoostId);
}
// Not used by the game.
struct BattlePassLevelBoostToSelectConverter final : Mvvm::ParentCommandConverter<BattlePassLevelsBoostItemViewModel,
                                                         BattlePassBoostLevelsWindowViewModel, PurchaseLevelsOf> {};
DESCRIBE(BattlePassLevelBoostToSelectConverter, BASE(Mvvm::ValueConverter))

} // namespace Kvd::BattlePass::Presentation
