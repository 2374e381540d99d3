#include "LoginFlow/Authenticator.h"

namespace Kvd::LoginFlow {

using ServerProtocol::AttachCredentialsResult;

constexpr std::string_view NeedToAttachKey = "NeedToAttachPlatformSpecificCredentials";

Async<AuthData> DeviceIdAuthenticator::Authenticate() {
    const std::optional<AuthCredentials> credentials = co_await _device->Get();
    co_return co_await _server->AuthenticateWithCredentials(credentials.value());
}

Async<AuthData> Authenticator::Authenticate() {
    std::optional<AuthCredentials> credentials = _history->GetLastUsed();
    if (!credentials) credentials = co_await _device->Get();
    AuthData answer = co_await LogIn(*credentials);
    if (!answer.restrictions.IsEmpty() || !NeedToAttachPlatformSpecificCredentials(*credentials))
        co_return std::move(answer);

    const std::optional<AuthCredentials> own = co_await _platform->Get();
    if (!own) co_return std::move(answer);
    const AttachCredentialsResult result = co_await _server->AttachCredentials(*own);
    if (result == AttachCredentialsResult::Success) _history->Add(*own);
    if (result == AttachCredentialsResult::CredentialsAlreadyAttached ||
        result == AttachCredentialsResult::AnotherCredentialsAlreadyAttached)
        answer = co_await LogIn(*own);
    _preferences->SetInt(NeedToAttachKey, 0);
    _preferences->Save();
    co_return std::move(answer);
}

Async<AuthData> Authenticator::LogIn(AuthCredentials credentials) {
    AuthData answer = co_await _server->AuthenticateWithCredentials(credentials);
    _history->Add(std::move(credentials));
    co_return std::move(answer);
}

bool Authenticator::NeedToAttachPlatformSpecificCredentials(const AuthCredentials& used) const {
    return _preferences->GetInt(NeedToAttachKey, 1) > 0 && used.credentialsType == _device->GetCredentialsType() &&
           used.credentialsType != _platform->GetCredentialsType();
}

} // namespace Kvd::LoginFlow
