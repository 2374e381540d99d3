#include "Screens/Settings/PublisherPages.h"

#include "BuildTag/BuildInfo.h"
#include "Environment/SystemCalls.h"
#include "Errors/IRootExceptionProcessor.h"
#include "Partners/GdprWrapper.h"
#include "Purchases/IapModel.h"
#include "Records/Interface.h"
#include "Scene/Application.h"
#include "Screens/PromoCode/ApplyPromoCodeDialogViewModel.h"
#include "Shell/Blockers/LoadingWithProgressBar.h"
#include "Shell/Common/Hints.h"
#include "Shell/Dialogs/SoftRestart.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"
#include "Shell/LocalNotifications/LocalNotificationController.h"
#include "Shell/Navigation/ShowScreens.h"
#include "Subscriptions/SubscriptionRules.h"

namespace Kvd::Settings::Presentation {

using Ibo::UI::DialogsStack;
using Ibo::UI::Meta::ShowBankSubscriptionManager;
using LoginFlow::SocialNetworkCredentialsModel;

DESCRIBE(OLVASupportViewModel,
    PROPERTIES(haveUnreadSupportTickets) ACTIONS(OnShowButtonPressed) VOLATILE(haveUnreadSupportTickets))
DESCRIBE(SettingsWindowAccountPageViewModel,
    BASE(ISettingsWindowPageViewModel) PROPERTIES(
        notificationsToggle, playerId, gpgAuth, gameCenterAuth, olvaSupportViewModel, isSubscriptionFeatureAvailable)
        ACTIONS(ShowPromoCode, ShowSubscriptionManager, RestorePurchase, ShowRemoveAccount)
            IMMUTABLE(notificationsToggle, playerId, gpgAuth, gameCenterAuth, olvaSupportViewModel))
DESCRIBE(
    SettingsWindowSocialPageViewModel, BASE(ISettingsWindowPageViewModel) PROPERTIES(inquirers) IMMUTABLE(inquirers))
DESCRIBE(SettingsWindowLegalPageViewModel,
    BASE(ISettingsWindowPageViewModel) PROPERTIES(isTcfRequired, showCCPA, ccpaToggle) ACTIONS(
        ShowTcf, ShowLegalInfo, ShowCredits, ShowCommunity, ShowPrivacy, ShowTermsOfUse) VOLATILE(isTcfRequired))
DESCRIBE(CreditsPopupViewModel, BASE(Ibo::UI::IRootDialogNoRxViewModel))
DESCRIBE(LegalInfoPopupViewModel, BASE(Ibo::UI::IRootDialogNoRxViewModel)
                                      PROPERTIES(content, appVersion, engineVersion, bundleVersion, secretPageLauncher)
                                          IMMUTABLE(content, appVersion, engineVersion, bundleVersion))

static Async<Ref<GenericWindowResultRef>> AskOnAccountPage(OwnScope scope, Ref<GenericWindowRef> window) {
    return (*scope->Resolve<ShowGenericWindow>())(window, DialogsStack::dialogsWithTopBar, {}, {});
}

static auto MakeSignIn(LoginFlow::CredentialsType type, OwnScope scope) {
    LoginFlow::Presentation::AccountPage page{.showHint = [show = scope->Resolve<ShowLocalizedTextHint>()](
                                                              const String& id) { (*show)(LocalizedStringId(id)); },
        .showGenericWindow = std::bind_front(AskOnAccountPage, scope),
        .doSoftRestart = *scope->Resolve<DoSoftRestart>()};
    return std::make_shared<LoginFlow::Presentation::SocialNetworkCredentialsViewModel>(type,
        scope->Resolve<SocialNetworkCredentialsModel>(), scope->Resolve<MetaModel>(),
        *scope->Resolve<Ref<GameConfigRef>>(), std::move(page));
}

void OLVASupportViewModel::OnShowButtonPressed() const {
    _support->AddCommonExtraParams();
    _support->Show(Support::WidgetPage::Home);
}

static std::shared_ptr<SettingsToggleViewModel> MakeNotificationsToggle(
    const std::shared_ptr<ILocalNotificationController>& notifications, std::function<void()> toggle) {
    if (!notifications->backEnd->isAvailable()) return nullptr;
    return std::make_shared<SettingsToggleViewModel>(
        [notifications] { return notifications->isNotificationsEnabled(); }, [toggle](bool) { toggle(); });
}

static std::shared_ptr<OLVASupportViewModel> MakeSupportButton(std::shared_ptr<ITarnlineSupport> support) {
    return support->isAvailable() ? std::make_shared<OLVASupportViewModel>(std::move(support)) : nullptr;
}

SettingsWindowAccountPageViewModel::SettingsWindowAccountPageViewModel(OwnScope scope)
    : notificationsToggle(MakeNotificationsToggle(
          scope->Resolve<ILocalNotificationController>(), [this] { ToggleNotifications().Detach(); })),
      playerId((*scope->Resolve<PlayerIdViewModelFactory>())()),
      gpgAuth(MakeSignIn(LoginFlow::CredentialsType::GooglePlay, scope)),
      gameCenterAuth(MakeSignIn(LoginFlow::CredentialsType::GameCenter, scope)),
      olvaSupportViewModel(MakeSupportButton(scope->Resolve<ITarnlineSupport>())), _scope(scope) {}

bool SettingsWindowAccountPageViewModel::isSubscriptionFeatureAvailable() const {
    return _scope->Resolve<MetaModel>()->rules.Get<SubscriptionRules>().IsSubscriptionsAvailable();
}

Async<> SettingsWindowAccountPageViewModel::ToggleNotifications() {
    if (std::exchange(_isNotificationsToggleProcessing, true)) co_return;
    const Disposable processing([this] { _isNotificationsToggleProcessing = false; });
    const auto notifications = _scope->Resolve<ILocalNotificationController>();
    if (notifications->isNotificationsEnabled()) co_return notifications->backEnd->DisableNotifications();
    notifications->backEnd->ConfirmAllowPushNotifications();
    co_await Application::Get().NextFrame(); // for the system's answer
    if (notifications->backEnd->isSystemNotificationsEnabled()) co_return;
    co_await AskOnAccountPage(
        _scope, (*_scope->Resolve<Ref<GameConfigRef>>())->notificationsConfigRef->disabledBySystemWindowRef);
}

void SettingsWindowAccountPageViewModel::RestorePurchase() const {
    const Ref<GameConfigRef> config = *_scope->Resolve<Ref<GameConfigRef>>();
    const auto iap = _scope->Resolve<IIapModel>();
    if (!iap->isBankAvailable())
        return (*_scope->Resolve<ShowLocalizedTextHint>())(
            LocalizedStringId(config->storeSettings->restorePurchaseNotAvailableLid));
    iap->RestorePurchases();
    AskOnAccountPage(_scope, config->restorePurchaseGenericWindowRef).Detach();
}

void SettingsWindowAccountPageViewModel::ShowPromoCode() const {
    (*_scope->Resolve<Features::PromoCode::ShowApplyPromoCodeDialog>())({}).Detach();
}

void SettingsWindowAccountPageViewModel::ShowSubscriptionManager() const {
    (*_scope->Resolve<ShowBankSubscriptionManager>())({}).Detach();
}

// Nothing that closes meanwhile may keep the game from restarting: it would go on with an account that is gone.
static Async<> RemoveAndRestart(
    std::shared_ptr<SocialNetworkCredentialsModel> account, std::shared_ptr<IRootExceptionProcessor> errors) {
    co_await account->RequestRemoveAccount();
    errors->ProcessException(std::make_exception_ptr(Ibo::SuspendTimeoutException()), false);
}

Async<> SettingsWindowAccountPageViewModel::RemoveAccount() {
    if (std::exchange(_isRemoveAccountLocked, true)) co_return;
    const Ref<GameConfigRef> config = *_scope->Resolve<Ref<GameConfigRef>>();
    const auto answer = co_await AskOnAccountPage(_scope, config->confirmRemoveAccountGenericWindowRef);
    _isRemoveAccountLocked = answer && answer == config->confirmRemoveAccountGenericWindowResultRef;
    if (!_isRemoveAccountLocked) co_return;
    _scope->Resolve<LoadingWithProgressBarProvider>()->ShowLoading("LID_ACCOUNT_REMOVE_DIALOG_TITLE");
    RemoveAndRestart(_scope->Resolve<SocialNetworkCredentialsModel>(), _scope->Resolve<IRootExceptionProcessor>())
        .Detach();
}

SettingsWindowSocialPageViewModel::SettingsWindowSocialPageViewModel(OwnScope scope) {
    using enum InquirerTags;
    for (const InquirerTags tag : {Interview, Discord, Youtube, Facebook, VK, Twitter})
        inquirers.Add(std::make_shared<Inquirer::Presentation::InquirerViewModel>(tag, scope));
}

static std::shared_ptr<SettingsToggleViewModel> MakeCcpaToggle(const std::shared_ptr<IGdpr>& gdpr) {
    using enum Features::Olva::CCPAUserPreference;
    if (!gdpr->ShouldShowCCPAButton()) return nullptr;
    const ReactiveProperty<bool> isOn(gdpr->CurrentCCPAUserPreference() == NotSharing);
    return std::make_shared<SettingsToggleViewModel>([isOn] { return isOn.value(); }, [isOn, gdpr](bool value) {
        isOn.value(value);
        gdpr->SetUserChangedCCPAPreference(value ? NotSharing : Share);
    });
}

SettingsWindowLegalPageViewModel::SettingsWindowLegalPageViewModel(
    Ref<GameConfigRef> config, std::shared_ptr<ITcfService> consent, OwnScope scope)
    : ccpaToggle(MakeCcpaToggle(scope->Resolve<IGdpr>())), _config(config), _consent(std::move(consent)),
      _scope(scope) {}

void SettingsWindowLegalPageViewModel::ShowLegalInfo() const {
    const auto popup = std::make_shared<LegalInfoPopupViewModel>(
        _config->legalInfoConfig, _scope->Resolve<SecretPageLauncherViewModel>());
    _scope->Resolve<Ibo::UI::Root::IRootViewModel>()->ShowDialog(popup, true).Detach();
}

void SettingsWindowLegalPageViewModel::ShowCredits() const {
    _scope->Resolve<Ibo::UI::Root::IRootViewModel>()
        ->ShowDialog(std::make_shared<CreditsPopupViewModel>(), true)
        .Detach();
}

void SettingsWindowLegalPageViewModel::Open(const String& url) const { (*_scope->Resolve<OpenUrl>())(url); }

LegalInfoPopupViewModel::LegalInfoPopupViewModel(
    Ref<LegalInfoConfigRef> config, std::shared_ptr<SecretPageLauncherViewModel> secretPageLauncher)
    : content(config->legalInfoContentAndroidLid), appVersion(EngineBuildSystem::BuildInfo::bundleVersion),
      engineVersion(appVersion), // the engine is a part of the game
      bundleVersion(EngineBuildSystem::BuildInfo::buildTag().Replace("QEL_", "")),
      secretPageLauncher(std::move(secretPageLauncher)) {}

} // namespace Kvd::Settings::Presentation
