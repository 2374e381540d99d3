#include "Screens/HordeEvent/HordeEventUIModel.h"

#include "Rules/Currencies/CurrencyRules.h"

namespace Kvd::Features::HordeEvent::Presentation {

DESCRIBE(HordeEventBadgesViewModel, BASE(Mvvm::IVersioned) PROPERTIES(CanClaimRewardForAnyMilestone,
                                        IsStorePurchaseAvailable, CanClaimEventReward, IsAnyBadgeActive))

static bool CanClaimRankReward(const HordeEventRules& rules, HordeEventId id) {
    return rules.CanClaimHordeEventReward(id) == CanClaimHordeEventRewardErrorCode::None;
}

bool HordeEventUIModel::IsStorePurchaseAvailable(HordeEventId id) const {
    const HordeEventRef& event = *_rules.GetEventRef(id);
    const HordeEventBadgeRef& badge = *event.hordeEventBadgeRef;
    return (_rules.IsInLastCallState(id) ? badge.canShowStoreBadgeInLastCallState
                                         : badge.canShowStoreBadgeInActiveState) &&
           _meta->rules.Get<CurrencyRules>().GetQuantity(event.eventCurrency) >= badge.storeBadgeCurrencyCount &&
           _store->CanBuyAnyProductInCategory(event.storeCategoryRef);
}

bool HordeEventUIModel::isBadgeActive() const {
    return std::ranges::any_of(_rules.GetActiveEvents(), [this](HordeEventId id) {
        return _rules.HasClaimableMilestoneRewards(id) || CanClaimRankReward(_rules, id) ||
               IsStorePurchaseAvailable(id);
    });
}

HordeEventBadgesViewModel::HordeEventBadgesViewModel(
    HordeEventId id, const std::shared_ptr<HordeEventModel>& model, std::shared_ptr<HordeEventUIModel> uiModel)
    : _versions(model), _canClaimMilestone([=] { return model->rules.HasClaimableMilestoneRewards(id); }, model),
      _canPurchase([id, uiModel = std::move(uiModel)] { return uiModel->IsStorePurchaseAvailable(id); }, model),
      _canClaimEventReward([=] { return CanClaimRankReward(model->rules, id); }, model) {}

} // namespace Kvd::Features::HordeEvent::Presentation
