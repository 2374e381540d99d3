#pragma once
#include "Partners/TarnlineSupport.h"
#include "Partners/TcfService.h"
#include "Screens/Account/SocialNetworkCredentialsViewModel.h"
#include "Screens/Feedback/InquirerViewModel.h"
#include "Screens/Settings/DevicePages.h"
#include "Shell/Common/PlayerIdViewModel.h"
#include "Shell/Common/SecretPageLauncherViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"

// The pages of the settings window that lead to the publisher and his servers.
namespace Kvd::Settings::Presentation {

// The button that opens the publisher's support widget.
class OLVASupportViewModel final {
public:
    explicit OLVASupportViewModel(std::shared_ptr<ITarnlineSupport> support) : _support(std::move(support)) {}

    bool haveUnreadSupportTickets() const { return _support->newTickets(); }
    void OnShowButtonPressed() const;

private:
    const std::shared_ptr<ITarnlineSupport> _support;
};
DESCRIBED(OLVASupportViewModel)

class SettingsWindowAccountPageViewModel final : public ISettingsWindowPageViewModel {
public:
    explicit SettingsWindowAccountPageViewModel(OwnScope scope);

    bool isSubscriptionFeatureAvailable() const;
    void ShowPromoCode() const;
    void ShowSubscriptionManager() const;
    void RestorePurchase() const;
    // Asks first. A removal that the server has accepted reloads the meta game.
    void ShowRemoveAccount() { RemoveAccount().Detach(); }

    TaskScope& GetTaskScope() const { return _tasks; }

    SettingsToggle notificationsToggle; // nullptr where nothing can show notifications
    const std::shared_ptr<PlayerIdViewModel> playerId;
    const std::shared_ptr<LoginFlow::Presentation::SocialNetworkCredentialsViewModel> gpgAuth, gameCenterAuth;
    const std::shared_ptr<OLVASupportViewModel> olvaSupportViewModel; // nullptr where there is no support

private:
    Async<> ToggleNotifications();
    Async<> RemoveAccount();

    const OwnScope _scope;
    bool _isNotificationsToggleProcessing = false, _isRemoveAccountLocked = false;
    mutable TaskScope _tasks;
};
DESCRIBED(SettingsWindowAccountPageViewModel)

struct SettingsWindowSocialPageViewModel final : ISettingsWindowPageViewModel {
    explicit SettingsWindowSocialPageViewModel(OwnScope scope);

    List<std::shared_ptr<Inquirer::Presentation::InquirerViewModel>> inquirers; // one for each tag
};
DESCRIBED(SettingsWindowSocialPageViewModel)

class SettingsWindowLegalPageViewModel final : public ISettingsWindowPageViewModel {
public:
    SettingsWindowLegalPageViewModel(Ref<GameConfigRef> config, std::shared_ptr<ITcfService> consent, OwnScope scope);

    bool showCCPA() const { return ccpaToggle != nullptr; }
    bool isTcfRequired() const { return _consent->state() >= TcfState::ConsentNotAccepted; }
    void ShowTcf() const { _consent->ShowAgreement(); }
    void ShowLegalInfo() const;
    void ShowCredits() const;
    void ShowCommunity() const { Open(_config->communityUrl); }
    void ShowPrivacy() const { Open(_config->privacyUrl); }
    void ShowTermsOfUse() const { Open(_config->eulaUrl); }

    // Switches off the sharing of personal data. It is nullptr where the law does not ask for it.
    SettingsToggle ccpaToggle;

private:
    void Open(const String& url) const;

    const Ref<GameConfigRef> _config;
    const std::shared_ptr<ITcfService> _consent;
    const OwnScope _scope;
};
DESCRIBED(SettingsWindowLegalPageViewModel)

struct CreditsPopupViewModel final : Ibo::UI::RootDialog<> {
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }
};
DESCRIBED(CreditsPopupViewModel)

struct LegalInfoPopupViewModel final : Ibo::UI::RootDialog<> {
    LegalInfoPopupViewModel(
        Ref<LegalInfoConfigRef> config, std::shared_ptr<SecretPageLauncherViewModel> secretPageLauncher);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }

    const LocalizedStringId content;
    const String appVersion, engineVersion, bundleVersion;
    const std::shared_ptr<SecretPageLauncherViewModel> secretPageLauncher;
};
DESCRIBED(LegalInfoPopupViewModel)

} // namespace Kvd::Settings::Presentation
