#pragma once
#include "LoginFlow/LoginRecords.h"
#include "Tasks/Async.h"

namespace Kvd::Meta::Protocol {

using LoginFlow::AuthCredentials;
using LoginFlow::AuthData;
using LoginFlow::ServerProtocol::AttachCredentialsResult;

struct ABTestingResolveResponsePayload {
    Map<String, String> abTesting; // settings by their names
    String version;                // of the content that they lead to; none without a backend
};

// The requests to a server that need no session.
class IAuthServerProtocol {
public:
    virtual ~IAuthServerProtocol() = default;

    // Which of the game's variants this player has.
    virtual Async<ABTestingResolveResponsePayload> ABTestingResolve() = 0;

    virtual Async<AuthData> AuthenticateWithCredentials(AuthCredentials credentials) = 0;
    // Adds another way to log in to the same account.
    virtual Async<AttachCredentialsResult> AttachCredentials(AuthCredentials credentials) = 0;
    // The player wants to be forgotten.
    virtual Async<> RequestRemoveAccount() = 0;
    virtual Async<> CancelRemoveAccountRequest(String restrictionId) = 0;
};

} // namespace Kvd::Meta::Protocol

using Kvd::Meta::Protocol::IAuthServerProtocol;
