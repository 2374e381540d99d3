#include "Screens/Feedback/InquirerViewModel.h"

#include "Environment/SystemCalls.h"
#include "Partners/GeoIpInfo.h"
#include "Records/Feedback.h"
#include "Records/GameConfig.h"
#include "Rules/ClientGameAnalytics.h"
#include "Rules/MetaScopeEntry.h"
#include "Scene/Application.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Text/Format.h"

namespace Kvd::Inquirer::Presentation {

DESCRIBE(InquirerViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(title, isBannerVisible, isBannerVisibleAndGeoIpMatch, hasRewards, isOffered,
        isNewBadgeVisible, claimAvailable, rewards) ACTIONS(ShowWindow) IMMUTABLE(title, rewards))

// Runs the press on a link, which outlives the page of the settings that it was made on.
class InquirerService final {
public:
    InquirerService(std::shared_ptr<InquirerModel> model, OwnScope scope) : _model(std::move(model)), _scope(scope) {}
    TaskScope& GetTaskScope() const { return _tasks; }

    Async<> ShowInquirerWindow(InquirerTags tag) {
        if (!_model->rules.IsBannerVisible(tag) || !_activeInquirerWindows.Add(tag)) co_return;
        const Disposable active([this, tag] { _activeInquirerWindows.Remove(tag); });
        const Ref<InquirerConfigRef> config = _model->rules.GetConfigRef(tag);
        (*_scope->Resolve<OpenUrl>())(config->url);
        co_await Application::Get().NextFrame();
        if (_model->rules.CanClaim(tag) != InquirerRewardsCanClaimError::None) co_return;

        const InventoryGiveReport report = _model->Claim(tag);
        const auto analytics = _scope->Resolve<IClientGameAnalytics>();
        analytics->LogInquirerClaimed(tag);
        if (report.IsEmpty()) co_return;
        analytics->StartEcoTransaction(tag == InquirerTags::Interview ? EcoSource::Interview : EcoSource::Discord)
            ->LogItemsReceived(report.ToInventoryRewards());
        co_await (*_scope->Resolve<ShowGenericReward>())(LocalizedStringId(config->rewardsTitleLid), report);
    }

private:
    const std::shared_ptr<InquirerModel> _model;
    const OwnScope _scope;
    Set<InquirerTags> _activeInquirerWindows;
    mutable TaskScope _tasks;
};

static const MetaScopeEntry inquirerServiceRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<InquirerService>(); });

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

bool InquirerViewModel::isGeoIpMatch() const {
    const Ref<InquirerConfigRef> config = _model->rules.GetConfigRef(_tag);
    return config && _scope->Resolve<IGeoIpInfo>()->IsMatch(config->allowedLocales, config->allowedCountries);
}

bool InquirerViewModel::isOffered() const {
    return _tag < InquirerTags::Facebook ? isBannerVisible() : isBannerVisibleAndGeoIpMatch();
}

void InquirerViewModel::ShowWindow() const { _scope->Resolve<InquirerService>()->ShowInquirerWindow(_tag).Detach(); }

} // namespace Kvd::Inquirer::Presentation
