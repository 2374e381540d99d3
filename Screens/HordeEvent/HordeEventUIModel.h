#pragma once
#include "HordeEvent/HordeEventModel.h"
#include "Shell/Common/ViewModelFactory.h"
#include "Store/IStoreModel.h"

namespace Kvd::Features::HordeEvent::Presentation {

// Decides when the horde event asks for attention.
class HordeEventUIModel final {
public:
    HordeEventUIModel(std::shared_ptr<MetaModel> meta, std::shared_ptr<IStoreModel> store)
        : _meta(std::move(meta)), _rules(_meta->rules.Get<HordeEventRules>()), _store(std::move(store)) {}

    // Returns whether the event's store shows a badge in this phase, and the player has enough to buy something there.
    bool IsStorePurchaseAvailable(HordeEventId id) const;
    // Returns whether any event has something to claim or to buy.
    bool isBadgeActive() const;

private:
    std::shared_ptr<MetaModel> _meta;
    const HordeEventRules& _rules;
    std::shared_ptr<IStoreModel> _store;
};

// The badges of one event, for its landing button and the tabs of its window.
class HordeEventBadgesViewModel final : public Mvvm::IVersioned {
public:
    HordeEventBadgesViewModel(
        HordeEventId id, const std::shared_ptr<HordeEventModel>& model, std::shared_ptr<HordeEventUIModel> uiModel);

    int32_t version() const override { return _versions->version(); }

    bool CanClaimRewardForAnyMilestone() const { return _canClaimMilestone.value(); }
    bool IsStorePurchaseAvailable() const { return _canPurchase.value(); }
    bool CanClaimEventReward() const { return _canClaimEventReward.value(); }
    bool IsAnyBadgeActive() const {
        return CanClaimRewardForAnyMilestone() || IsStorePurchaseAvailable() || CanClaimEventReward();
    }

private:
    Mvvm::VersionSource _versions;
    const Mvvm::ValueQuery<bool> _canClaimMilestone, _canPurchase, _canClaimEventReward;
};
DESCRIBED(HordeEventBadgesViewModel)

using HordeEventBadgesViewModelFactory = ViewModelFactory<HordeEventBadgesViewModel, HordeEventId>;

} // namespace Kvd::Features::HordeEvent::Presentation
