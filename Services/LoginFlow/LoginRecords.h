#pragma once
#include "Portable/ErrorCodeException.h"
#include "Types/DateTime.h"
#include "Types/Describe.h"
#include "Types/List.h"
#include "Types/Map.h"

namespace Kvd::LoginFlow {

enum class CredentialsType : int32_t { DeviceId, GooglePlay, GameCenter };
DESCRIBED(CredentialsType)

// Proves the player's identity. The id must never appear in a log or a report.
struct AuthCredentials {
    String socialId;
    CredentialsType credentialsType{};
};
DESCRIBED(AuthCredentials)

namespace ServerProtocol {

// Keeps a player from playing as usual.
struct Restriction {
    String id, name;
    DateTime until;
};
DESCRIBED(Restriction)

// The body of a login's answer.
struct AuthResponse {
    String sid;
    List<Restriction> restrictions;
};
DESCRIBED(AuthResponse)

enum class AttachCredentialsResult : int32_t {
    Success,
    CredentialsAlreadyAttached,        // to this account
    AnotherCredentialsAlreadyAttached, // they belong to another account
    InternalError,
    NotAuthenticated, // the platform gave none
    NotAllowed
};

} // namespace ServerProtocol

struct AuthData {
    String playerId, sid;
    List<ServerProtocol::Restriction> restrictions;
};

// Shown to players by its number.
struct LoginFlowException : Ibo::ErrorCodeException {
    enum class Type { AuthTimeout = 1, AuthError, AttachLoginTimout, AttachLoginError };

    LoginFlowException(Type type, String message, std::exception_ptr inner = nullptr)
        : ErrorCodeException(5, static_cast<int32_t>(type), std::move(message), std::move(inner)), type(type) {}

    Type type;
};

} // namespace Kvd::LoginFlow
