#pragma once
#include "LoginFlow/Credentials.h"
#include "LoginFlow/IAuthServerProtocol.h"

namespace Kvd::LoginFlow {

class IAuthenticator {
public:
    virtual ~IAuthenticator() = default;
    virtual Async<AuthData> Authenticate() = 0;
};

// Identifies players by their device alone.
class DeviceIdAuthenticator final : public IAuthenticator {
public:
    DeviceIdAuthenticator(std::shared_ptr<IAuthServerProtocol> server, std::shared_ptr<ICredentialsSource> device)
        : _server(std::move(server)), _device(std::move(device)) {}

    Async<AuthData> Authenticate() override;

private:
    std::shared_ptr<IAuthServerProtocol> _server;
    std::shared_ptr<ICredentialsSource> _device;
};

// Logs in as the player did the last time. The first time it ties the device's account to the player's own one with the
// platform, or goes on with the account that this one has already.
class Authenticator final : public IAuthenticator {
public:
    Authenticator(std::shared_ptr<IAuthServerProtocol> server, std::shared_ptr<CredentialsHistory> history,
        std::shared_ptr<ICredentialsSource> device, std::shared_ptr<ICredentialsSource> platform,
        std::shared_ptr<Preferences> preferences)
        : _server(std::move(server)), _history(std::move(history)), _device(std::move(device)),
          _platform(std::move(platform)), _preferences(std::move(preferences)) {}

    Async<AuthData> Authenticate() override;

private:
    Async<AuthData> LogIn(AuthCredentials credentials);
    bool NeedToAttachPlatformSpecificCredentials(const AuthCredentials& used) const;

    std::shared_ptr<IAuthServerProtocol> _server;
    std::shared_ptr<CredentialsHistory> _history;
    std::shared_ptr<ICredentialsSource> _device, _platform;
    std::shared_ptr<Preferences> _preferences;
};

} // namespace Kvd::LoginFlow
