#pragma once
#include "BattlePass/BattlePassModel.h"
#include "Shell/Common/ViewModelLists.h"
#include "Shell/Items/InventoryItemViewModels.h"

// What the store sells for a pass.
namespace Kvd::BattlePass::Presentation {

// An offer of the premium track.
class BattlePassPremiumItemViewModel final : public Mvvm::IVersioned {
public:
    BattlePassPremiumItemViewModel(BattlePassPremiumBoostId id, const std::shared_ptr<BattlePassModel>& model,
        const InventoryItemCountPairViewModelFactory& makeItem)
        : battlePassPremiumBoostId(id), premiumBoost(model->rules.GetPremiumBoost(id)),
          instantPremiumBoostRewards(MakeViewModels<InventoryItemCountPairViewModel>(
              [=] { return model->rules.GetInstantPremiumBoostRewards(id); }, makeItem, model)),
          premiumBoostRewards(MakeViewModels<InventoryItemCountPairViewModel>(
              [=] { return model->rules.GetPremiumBoostRewards(id); }, makeItem, model)),
          _model(model) {}

    int32_t version() const override { return _model->version(); }

    // Throws when the product is not in the catalogue.
    StoreProductId premiumBoostStoreProductId() const {
        return _model->rules.GetPremiumBoostStoreProductId(battlePassPremiumBoostId);
    }
    bool hasInstantRewards() const { return instantPremiumBoostRewards->Count() > 0; }

    const BattlePassPremiumBoostId battlePassPremiumBoostId;
    const Ref<BattlePassPremiumBoostRef> premiumBoost;
    // What the product gives besides experience and the premium, and the premium rewards that it makes claimable.
    const ViewModels<InventoryItemCountPairViewModel> instantPremiumBoostRewards, premiumBoostRewards;

private:
    std::shared_ptr<BattlePassModel> _model;
};
DESCRIBED(BattlePassPremiumItemViewModel)

using BattlePassPremiumItemViewModelFactory =
    ViewModelFactory<BattlePassPremiumItemViewModel, BattlePassPremiumBoostId>;

// An offer of experience.
class BattlePassLevelsBoostItemViewModel final : public Mvvm::IVersioned {
public:
    BattlePassLevelsBoostItemViewModel(BattlePassLevelBoostId id, std::shared_ptr<BattlePassModel> model)
        : battlePassLevelBoostId(id), levelsBoost(model->rules.GetLevelsBoost(id)), _model(std::move(model)) {}

    int32_t version() const override { return _model->version(); }

    // Returns none when the product is not in the catalogue.
    std::optional<StoreProductId> levelsBoostStoreProductId() const {
        return _model->rules.GetLevelsBoostStoreProductId(battlePassLevelBoostId);
    }

    const BattlePassLevelBoostId battlePassLevelBoostId;
    const Ref<BattlePassLevelBoostRef> levelsBoost;

private:
    std::shared_ptr<BattlePassModel> _model;
};
DESCRIBED(BattlePassLevelsBoostItemViewModel)

using BattlePassLevelsBoostItemViewModelFactory =
    ViewModelFactory<BattlePassLevelsBoostItemViewModel, BattlePassLevelBoostId>;

// The premium track as an item in a list of rewards.
class BattlePassPremiumRefViewModel final : public IInventoryItemViewModel {
public:
    explicit BattlePassPremiumRefViewModel(Ref<BattlePassPremiumRef> premium) : battlePassPremiumRef(premium) {}

    int32_t version() const override { return 0; }
    Ref<InventoryRef> inventoryRef() const override { return battlePassPremiumRef; }
    LocalizedStringId name() const override { return "LID_BATTLE_PASS_PREMIUM"; }
    LocalizedStringId description() const override { return battlePassPremiumRef->lidName; }

    const Ref<BattlePassPremiumRef> battlePassPremiumRef;
};
DESCRIBED(BattlePassPremiumRefViewModel)

} // namespace Kvd::BattlePass::Presentation
