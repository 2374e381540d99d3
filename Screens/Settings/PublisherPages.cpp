#include "Screens/Settings/PublisherPages.h"

#include "BuildTag/BuildInfo.h"
#include "Environment/PlayerInfoHolder.h"
#include "Environment/SystemCalls.h"
#include "Errors/IRootExceptionProcessor.h"
#include "Input/Input.h"
#include "Screens/PromoCode/ApplyPromoCodeDialogViewModel.h"
#include "Shell/Common/Hints.h"
#include "Shell/Dialogs/SoftRestart.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"
#include "Shell/Navigation/ShowScreens.h"

namespace Kvd::Settings::Presentation {

using Ibo::UI::DialogsStack;
using Ibo::UI::Meta::ShowBankSubscriptionManager;
using LoginFlow::SocialNetworkCredentialsModel;

DESCRIBE(SettingsWindowAccountPageViewModel,
    BASE(ISettingsWindowPageViewModel)
        PROPERTIES(playerId, gpgAuth, haveUnreadSupportTickets, isSubscriptionFeatureAvailable)
            ACTIONS(CopyPlayerId, ShowSupport, ShowPromoCode, ShowSubscriptionManager, ShowRemoveAccount)
                IMMUTABLE(playerId, gpgAuth) VOLATILE(haveUnreadSupportTickets))
DESCRIBE(
    SettingsWindowSocialPageViewModel, BASE(ISettingsWindowPageViewModel) PROPERTIES(inquirers) IMMUTABLE(inquirers))
DESCRIBE(SettingsWindowLegalPageViewModel,
    BASE(ISettingsWindowPageViewModel) PROPERTIES(isTcfRequired) ACTIONS(
        ShowTcf, ShowLegalInfo, ShowCredits, ShowCommunity, ShowPrivacy, ShowTermsOfUse) VOLATILE(isTcfRequired))
DESCRIBE(CreditsPopupViewModel, BASE(Ibo::UI::IRootDialogNoRxViewModel))
DESCRIBE(LegalInfoPopupViewModel, BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(content, appVersion, bundleVersion)
                                      IMMUTABLE(content, appVersion, bundleVersion))

static Async<Ref<GenericWindowResultRef>> AskOnAccountPage(OwnScope scope, Ref<GenericWindowRef> window) {
    return (*scope->Resolve<ShowGenericWindow>())(window, DialogsStack::dialogsWithTopBar, {}, {});
}

static auto MakeSignIn(OwnScope scope) {
    LoginFlow::Presentation::AccountPage page{.showHint = [show = scope->Resolve<ShowLocalizedTextHint>()](
                                                              const String& id) { (*show)(LocalizedStringId(id)); },
        .showGenericWindow = std::bind_front(AskOnAccountPage, scope),
        .doSoftRestart = *scope->Resolve<DoSoftRestart>()};
    return std::make_shared<LoginFlow::Presentation::SocialNetworkCredentialsViewModel>(
        LoginFlow::CredentialsType::GooglePlay, scope->Resolve<SocialNetworkCredentialsModel>(),
        scope->Resolve<MetaModel>(), *scope->Resolve<Ref<GameConfigRef>>(), std::move(page));
}

SettingsWindowAccountPageViewModel::SettingsWindowAccountPageViewModel(OwnScope scope)
    : playerId(scope->Resolve<IPlayerInfoHolder>()->playerId()), gpgAuth(MakeSignIn(scope)), _scope(scope),
      _support(scope->Resolve<ITarnlineSupport>()) {}

bool SettingsWindowAccountPageViewModel::isSubscriptionFeatureAvailable() const {
    return _scope->TryResolve<ShowBankSubscriptionManager>() != nullptr;
}

void SettingsWindowAccountPageViewModel::CopyPlayerId() const {
    (*_scope->Resolve<ShowLocalizedTextHint>())("LID_PLAYER_ID_COPIED");
    Input::Get().clipboard(playerId);
}

void SettingsWindowAccountPageViewModel::ShowSupport() const {
    _support->AddCommonExtraParams();
    _support->Show(Support::WidgetPage::Home);
}

void SettingsWindowAccountPageViewModel::ShowPromoCode() const {
    (*_scope->Resolve<Features::PromoCode::ShowApplyPromoCodeDialog>())({}).Detach();
}

void SettingsWindowAccountPageViewModel::ShowSubscriptionManager() const {
    (*_scope->Resolve<ShowBankSubscriptionManager>())({}).Detach();
}

Async<> SettingsWindowAccountPageViewModel::RemoveAccount() {
    if (std::exchange(_isRemoveAccountLocked, true)) co_return;
    const Ref<GameConfigRef> config = *_scope->Resolve<Ref<GameConfigRef>>();
    const auto answer = co_await AskOnAccountPage(_scope, config->confirmRemoveAccountGenericWindowRef);
    _isRemoveAccountLocked = answer && answer == config->confirmRemoveAccountGenericWindowResultRef;
    if (!_isRemoveAccountLocked) co_return;
    co_await _scope->Resolve<SocialNetworkCredentialsModel>()->RequestRemoveAccount();
    _scope->Resolve<IRootExceptionProcessor>()->ProcessException(
        std::make_exception_ptr(Ibo::SuspendTimeoutException()), false);
}

SettingsWindowSocialPageViewModel::SettingsWindowSocialPageViewModel(OwnScope scope) {
    using enum InquirerTags;
    for (const InquirerTags tag : {Interview, Discord, Youtube, Facebook, VK, Twitter})
        inquirers.Add(std::make_shared<Inquirer::Presentation::InquirerViewModel>(tag, scope));
}

void SettingsWindowLegalPageViewModel::ShowLegalInfo() const {
    const auto popup = std::make_shared<LegalInfoPopupViewModel>(_config->legalInfoConfig);
    _scope->Resolve<Ibo::UI::Root::IRootViewModel>()->ShowDialog(popup, true).Detach();
}

void SettingsWindowLegalPageViewModel::ShowCredits() const {
    _scope->Resolve<Ibo::UI::Root::IRootViewModel>()
        ->ShowDialog(std::make_shared<CreditsPopupViewModel>(), true)
        .Detach();
}

void SettingsWindowLegalPageViewModel::Open(const String& url) const { (*_scope->Resolve<OpenUrl>())(url); }

LegalInfoPopupViewModel::LegalInfoPopupViewModel(Ref<LegalInfoConfigRef> config)
    : content(config->legalInfoContentAndroidLid), appVersion(EngineBuildSystem::BuildInfo::bundleVersion),
      bundleVersion(EngineBuildSystem::BuildInfo::buildTag().Replace("QEL_", "")) {}

} // namespace Kvd::Settings::Presentation
