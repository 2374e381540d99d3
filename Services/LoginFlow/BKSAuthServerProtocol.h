#pragma once
#include "Crashlytics/ICrashlytics.h"
#include "Files/Preferences.h"
#include "LoginFlow/IAuthServerProtocol.h"
#include "Rules/Protocol/IServerProtocolTransport.h"
#include "Server/NewTransport/BKSAuthenticator.h"
#include "Server/NewTransport/BKSMessenger.h"

namespace Kvd::Meta::Protocol {

// The data about a device that the backend gets.
struct DeviceInfo {
    String locale, platform, country;
    String appId, deviceId; // as the publisher counts them
};

// The login at the backend.
class BKSAuthServerProtocol final : public IAuthServerProtocol {
public:
    BKSAuthServerProtocol(std::shared_ptr<NewTransport::BKSAuthenticator> authenticator,
        std::shared_ptr<NewTransport::BKSMessenger> messenger, std::shared_ptr<IServerProtocolTransport> transport,
        std::shared_ptr<Preferences> preferences, std::shared_ptr<Crashlytics::ICrashlytics> crashlytics,
        DeviceInfo device)
        : _authenticator(std::move(authenticator)), _messenger(std::move(messenger)), _transport(std::move(transport)),
          _preferences(std::move(preferences)), _crashlytics(std::move(crashlytics)), _device(std::move(device)) {}

    Async<ABTestingResolveResponsePayload> ABTestingResolve() override;
    Async<AuthData> AuthenticateWithCredentials(AuthCredentials credentials) override;
    Async<AttachCredentialsResult> AttachCredentials(AuthCredentials credentials) override;
    Async<> RequestRemoveAccount() override;
    Async<> CancelRemoveAccountRequest(String restrictionId) override;

private:
    std::shared_ptr<NewTransport::BKSAuthenticator> _authenticator;
    std::shared_ptr<NewTransport::BKSMessenger> _messenger;
    std::shared_ptr<IServerProtocolTransport> _transport;
    std::shared_ptr<Preferences> _preferences;
    std::shared_ptr<Crashlytics::ICrashlytics> _crashlytics; // gets the types of logins, not their ids
    DeviceInfo _device;
};

} // namespace Kvd::Meta::Protocol
