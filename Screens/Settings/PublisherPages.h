#pragma once
#include "Partners/TarnlineSupport.h"
#include "Partners/TcfService.h"
#include "Screens/Account/SocialNetworkCredentialsViewModel.h"
#include "Screens/Feedback/InquirerViewModel.h"
#include "Screens/Settings/DevicePages.h"
#include "Shell/Dialogs/DialogViewModels.h"

// The pages of the settings window that lead to the publisher and his servers.
namespace Kvd::Settings::Presentation {

class SettingsWindowAccountPageViewModel final : public ISettingsWindowPageViewModel {
public:
    explicit SettingsWindowAccountPageViewModel(OwnScope scope);

    bool haveUnreadSupportTickets() const { return _support->newTickets(); }
    bool isSubscriptionFeatureAvailable() const;
    void CopyPlayerId() const;
    void ShowSupport() const;
    void ShowPromoCode() const;
    void ShowSubscriptionManager() const;
    // Asks first. A removal that the server has accepted reloads the meta game.
    void ShowRemoveAccount() { RemoveAccount().Detach(); }

    TaskScope& GetTaskScope() const { return _tasks; }

    const String playerId;
    const std::shared_ptr<LoginFlow::Presentation::SocialNetworkCredentialsViewModel> gpgAuth;

private:
    Async<> RemoveAccount();

    const OwnScope _scope;
    const std::shared_ptr<ITarnlineSupport> _support;
    bool _isRemoveAccountLocked = false;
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
    SettingsWindowLegalPageViewModel(Ref<GameConfigRef> config, std::shared_ptr<ITcfService> consent, OwnScope scope)
        : _config(config), _consent(std::move(consent)), _scope(scope) {}

    bool isTcfRequired() const { return _consent->state() >= TcfState::ConsentNotAccepted; }
    void ShowTcf() const { _consent->ShowAgreement(); }
    void ShowLegalInfo() const;
    void ShowCredits() const;
    void ShowCommunity() const { Open(_config->communityUrl); }
    void ShowPrivacy() const { Open(_config->privacyUrl); }
    void ShowTermsOfUse() const { Open(_config->eulaUrl); }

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
    explicit LegalInfoPopupViewModel(Ref<LegalInfoConfigRef> config);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }

    const LocalizedStringId content;
    const String appVersion, bundleVersion;
};
DESCRIBED(LegalInfoPopupViewModel)

} // namespace Kvd::Settings::Presentation
