#pragma once
#include "LoginFlow/Credentials.h"
#include "LoginFlow/IAuthServerProtocol.h"
#include "Platform/TaskExtensions.h"
#include "Rules/SharedAnalytics.h"

namespace Kvd::LoginFlow {

using ServerProtocol::AttachCredentialsResult;

// What the player can do about his account. Without a source of the platform he has only that of his device.
class SocialNetworkCredentialsModel {
public:
    SocialNetworkCredentialsModel(std::shared_ptr<IAuthServerProtocol> server,
        std::shared_ptr<CredentialsHistory> history, std::shared_ptr<PlatformCredentialsSource> platform,
        std::shared_ptr<ISharedAnalytics> analytics)
        : _server(std::move(server)), _history(std::move(history)), _platform(std::move(platform)),
          _analytics(std::move(analytics)) {}

    bool IsAuthenticateTypeAvailable(CredentialsType type) const;
    bool IsAuthenticatedWithCredentials(CredentialsType type) const;

    // Ties the account to the player's own one with the platform.
    Async<AttachCredentialsResult> AttachCredentialsForType(CredentialsType type);
    // The next login is that of the platform's account.
    Async<> SwitchToCredentialsType(CredentialsType type);

    // Asks for the removal of the account, or takes the request back. Completes normally when it is cancelled; the
    // request is reported where there is a platform.
    Async<> RequestRemoveAccount();
    Async<> CancelRemoveAccountRequest(String restrictionId);

private:
    std::shared_ptr<IAuthServerProtocol> _server;
    std::shared_ptr<CredentialsHistory> _history;
    std::shared_ptr<PlatformCredentialsSource> _platform;
    std::shared_ptr<ISharedAnalytics> _analytics;
};

} // namespace Kvd::LoginFlow
