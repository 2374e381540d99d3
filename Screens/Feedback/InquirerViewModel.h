#pragma once
#include "DI/OwnScope.h"
#include "Feedback/InquirerModel.h"
#include "Shell/Items/InventoryItemViewModels.h"

namespace Kvd::Inquirer::Presentation {

// A link to a questionnaire or a community, which is rewarded once.
class InquirerViewModel final : public Mvvm::IVersioned {
public:
    InquirerViewModel(InquirerTags tag, OwnScope scope);

    int32_t version() const override { return _model->version(); }

    LocalizedStringId title() const;
    bool isBannerVisible() const { return _model->rules.IsBannerVisible(_tag); }
    bool isGeoIpMatch() const;
    bool isBannerVisibleAndGeoIpMatch() const { return isBannerVisible() && isGeoIpMatch(); }
    // Some communities are only offered in certain languages and countries.
    bool isOffered() const;
    bool isNewBadgeVisible() const { return _model->rules.IsNewBadgeVisible(_tag); }
    bool claimAvailable() const { return _model->rules.CanClaim(_tag) == InquirerRewardsCanClaimError::None; }
    bool hasRewards() const { return claimAvailable() && !rewards->items.IsEmpty(); }
    // Opens the page, and then claims the reward if that is possible.
    void ShowWindow() const;

    const std::shared_ptr<InventoryRewardsViewModel> rewards;

private:
    const InquirerTags _tag;
    const OwnScope _scope;
    const std::shared_ptr<InquirerModel> _model;
};
DESCRIBED(InquirerViewModel)

} // namespace Kvd::Inquirer::Presentation
