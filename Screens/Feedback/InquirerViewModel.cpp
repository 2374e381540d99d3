#include "Screens/Feedback/InquirerViewModel.h"

#include "Environment/SystemCalls.h"
#include "Partners/GeoIpInfo.h"
#include "Records/Feedback.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Text/Format.h"

namespace Kvd::Inquirer::Presentation {

DESCRIBE(InquirerViewModel, BASE(Mvvm::IVersioned) PROPERTIES(title, isOffered, isNewBadgeVisible, claimAvailable,
                                rewards) ACTIONS(ShowWindow) IMMUTABLE(title, rewards))

static std::shared_ptr<InventoryRewardsViewModel> MakeLinkRewards(InquirerTags tag, OwnScope scope) {
    const Ref<InquirerConfigRef> config = scope->Resolve<InquirerModel>()->rules.GetConfigRef(tag);
    const InventoryRewards none;
    return (*scope->Resolve<InventoryRewardsViewModelFactory>())(config ? config->rewards : none);
}

InquirerViewModel::InquirerViewModel(InquirerTags tag, OwnScope scope)
    : rewards(MakeLinkRewards(tag, scope)), _tag(tag), _scope(scope), _model(scope->Resolve<InquirerModel>()) {}

LocalizedStringId InquirerViewModel::title() const {
    return LocalizedStringId(Format("LID_INQUIRER_LINK_{0}", static_cast<int32_t>(_tag)));
}

bool InquirerViewModel::isOffered() const {
    if (!isBannerVisible()) return false;
    const Ref<InquirerConfigRef> config = _model->rules.GetConfigRef(_tag);
    return _tag < InquirerTags::Facebook ||
           _scope->Resolve<IGeoIpInfo>()->IsMatch(config->allowedLocales, config->allowedCountries);
}

void InquirerViewModel::ShowWindow() const {
    if (!isBannerVisible()) return;
    const Ref<InquirerConfigRef> config = _model->rules.GetConfigRef(_tag);
    (*_scope->Resolve<OpenUrl>())(config->url);
    if (!claimAvailable()) return;
    (*_scope->Resolve<ShowGenericReward>())(LocalizedStringId(config->rewardsTitleLid), _model->Claim(_tag)).Detach();
}

} // namespace Kvd::Inquirer::Presentation
