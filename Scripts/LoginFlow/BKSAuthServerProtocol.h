/*
 * Declares the backend's side of the login protocol, which shares an authenticator, a messenger
 * and a JSON decoder with its creator and keeps its own description of the device.
 */
#pragma once
#include "LoginFlow/IAuthServerProtocol.h"
#include "NewTransport/BKSAuthenticator.h"
#include "NewTransport/BKSMessenger.h"

namespace Kvd::Meta::Protocol {

// What the backend is told of a device.
struct DeviceInfo {
    // The country may be null, and is used only for the request to remove the account; the other
    // two go with each login.
    String locale, platform, country;
    String appId, deviceId; // as the publisher counts them
};

// The login at the backend.
class BKSAuthServerProtocol final : public IAuthServerProtocol {
public:
    BKSAuthServerProtocol(std::shared_ptr<NewTransport::BKSAuthenticator> authenticator,
        std::shared_ptr<NewTransport::BKSMessenger> messenger, std::shared_ptr<JSON::IJSON> json, DeviceInfo device)
        : _authenticator(std::move(authenticator)), _messenger(std::move(messenger)), _json(std::move(json)),
          _device(std::move(device)) {}

    // Credentials are taken by value because the call is a coroutine: it may still need them after
    // the caller's object is gone.
    Async<AuthData> AuthenticateWithCredentials(AuthCredentials credentials) override;
    Async<AttachCredentialsResult> AttachCredentials(AuthCredentials credentials) override;
    Async<> RequestRemoveAccount() override;
    Async<> CancelRemoveAccountRequest(String restrictionId) override;

private:
    std::shared_ptr<NewTransport::BKSAuthenticator> _authenticator;
    std::shared_ptr<NewTransport::BKSMessenger> _messenger;
    std::shared_ptr<JSON::IJSON> _json;
    // Set once by the constructor, so later logins send the same locale and ids.
    DeviceInfo _device;
};

} // namespace Kvd::Meta::Protocol
