#pragma once
#include "LoginFlow/LoginRecords.h"
#include "Tasks/Async.h"

namespace Kvd::Meta::Protocol {

using LoginFlow::AuthCredentials;
using LoginFlow::AuthData;
using LoginFlow::ServerProtocol::AttachCredentialsResult;

// What can be asked of a server before a session starts.
class IAuthServerProtocol {
public:
    virtual ~IAuthServerProtocol() = default;

    virtual Async<AuthData> AuthenticateWithCredentials(AuthCredentials credentials) = 0;
    // Another way to log in to the same account.
    virtual Async<AttachCredentialsResult> AttachCredentials(AuthCredentials credentials) = 0;
    // The player wants to be forgotten.
    virtual Async<> RequestRemoveAccount() = 0;
    virtual Async<> CancelRemoveAccountRequest(String restrictionId) = 0;
};

} // namespace Kvd::Meta::Protocol

using Kvd::Meta::Protocol::IAuthServerProtocol;
