#include "LoginFlow/SocialNetworkCredentialsModel.h"

namespace Kvd::LoginFlow {

bool SocialNetworkCredentialsModel::IsAuthenticateTypeAvailable(CredentialsType type) const {
    return _platform ? type == _platform->GetCredentialsType() : type == CredentialsType::DeviceId;
}

bool SocialNetworkCredentialsModel::IsAuthenticatedWithCredentials(CredentialsType type) const {
    return IsAuthenticateTypeAvailable(type) && (!_platform || _platform->IsLoggedIn());
}

Async<AttachCredentialsResult> SocialNetworkCredentialsModel::AttachCredentialsForType(CredentialsType type) {
    if (!_platform || !IsAuthenticateTypeAvailable(type)) co_return AttachCredentialsResult::NotAllowed;
    const std::optional<AuthCredentials> credentials = co_await _platform->Get();
    if (!credentials) co_return AttachCredentialsResult::NotAuthenticated;
    const auto attached = _server->AttachCredentials(*credentials);
    co_await attached.Ended();
    const bool isTied =
        !attached.IsFaulted() && !attached.IsCanceled() && attached.Result() == AttachCredentialsResult::Success;
    if (!isTied) _platform->LogOut(); // he may want to try again
    co_return attached.IsCanceled() ? AttachCredentialsResult::InternalError : attached.Result();
}

Async<> SocialNetworkCredentialsModel::SwitchToCredentialsType(CredentialsType type) {
    if (!_platform || !IsAuthenticateTypeAvailable(type)) co_return;
    if (const std::optional<AuthCredentials> credentials = co_await _platform->Get()) _history->Add(*credentials);
}

Async<> SocialNetworkCredentialsModel::RequestRemoveAccount() {
    if (_platform) _analytics->LogGDPR(true);
    return Threading::SuppressTaskCanceledException(_server->RequestRemoveAccount());
}

Async<> SocialNetworkCredentialsModel::CancelRemoveAccountRequest(String restrictionId) {
    if (_platform) _analytics->LogGDPR(false);
    return Threading::SuppressTaskCanceledException(_server->CancelRemoveAccountRequest(std::move(restrictionId)));
}

} // namespace Kvd::LoginFlow
