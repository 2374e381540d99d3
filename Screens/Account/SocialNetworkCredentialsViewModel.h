#pragma once
#include "LoginFlow/SocialNetworkCredentialsModel.h"
#include "Mvvm/Versioned.h"
#include "Records/GameConfig.h"

namespace Kvd::LoginFlow::Presentation {

// What the account page needs of the game around it.
struct AccountPage {
    std::function<void(const String& lid)> showHint;
    // Gives the player's answer.
    std::function<Async<Ref<GenericWindowResultRef>>(Ref<GenericWindowRef> window)> showGenericWindow;
    std::function<void()> doSoftRestart;
};

// A button that ties the account to the player's own one with a platform.
class SocialNetworkCredentialsViewModel final : public Mvvm::IVersioned,
                                                public std::enable_shared_from_this<SocialNetworkCredentialsViewModel> {
public:
    SocialNetworkCredentialsViewModel(CredentialsType type, std::shared_ptr<SocialNetworkCredentialsModel> credentials,
        Mvvm::VersionSource version, Ref<GameConfigRef> config, AccountPage page)
        : _type(type), _credentials(std::move(credentials)), _version(std::move(version)), _config(config),
          _page(std::move(page)) {}

    int32_t version() const override { return _version->version(); }

    CredentialsType credentialsType() const { return _type; }
    bool isAuthenticateTypeAvailable() const { return _credentials->IsAuthenticateTypeAvailable(_type); }
    bool isAuthProcessing() const { return _isAuthProcessing; }
    bool isAuthenticatedWithCredentials() const { return _credentials->IsAuthenticatedWithCredentials(_type); }
    bool showLoginWith() const;
    // When the platform's account has a game of its own, the player may go on with that.
    void LoginWith();

private:
    Async<> LogIn();
    Async<> OfferToSwitchAccount();

    CredentialsType _type;
    std::shared_ptr<SocialNetworkCredentialsModel> _credentials;
    Mvvm::VersionSource _version;
    Ref<GameConfigRef> _config;
    AccountPage _page;
    bool _isAuthProcessing = false;
};
DESCRIBED(SocialNetworkCredentialsViewModel)

} // namespace Kvd::LoginFlow::Presentation
