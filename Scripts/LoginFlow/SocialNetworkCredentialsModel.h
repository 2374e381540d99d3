#pragma once
#include "LoginFlow/Credentials.h"
#include "LoginFlow/IAuthServerProtocol.h"
#include "Platform/TaskExtensions.h"

namespace Kvd::LoginFlow {

using ServerProtocol::AttachCredentialsResult;

// What the player can do about his account. Without a source of the platform he has only that of his device.
class SocialNetworkCredentialsModel {
public:
    SocialNetworkCredentialsModel(std::shared_ptr<IAuthServerProtocol> server,
        std::shared_ptr<CredentialsHistory> history, std::shared_ptr<PlatformCredentialsSource> platform)
        : _server(std::move(server)), _history(std::move(history)), _platform(std::move(platform)) {}

    bool IsAuthenticateTypeAvailable(CredentialsType type) const;
    bool IsAuthenticatedWithCredentials(CredentialsType type) const;

    // Ties the account to the player's own one with the platform.
    Async<AttachCredentialsResult> AttachCredentialsForType(CredentialsType type);
    // The next login is that of the platform's account.
    Async<> SwitchToCredentialsType(CredentialsType type);

    // These finish well when they are cancelled.
    Async<> RequestRemoveAccount() { return Threading::SuppressTaskCanceledException(_server->RequestRemoveAccount()); }
    Async<> CancelRemoveAccountRequest(String restrictionId) {
        return Threading::SuppressTaskCanceledException(_server->CancelRemoveAccountRequest(std::move(restrictionId)));
    }

private:
    std::shared_ptr<IAuthServerProtocol> _server;
    std::shared_ptr<CredentialsHistory> _history;
    std::shared_ptr<PlatformCredentialsSource> _platform;
};

} // namespace Kvd::LoginFlow
