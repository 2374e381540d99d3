/*
 * Offers the player the credentials of the platform's source, or those of the device when there is
 * none. Attaching and switching both need a source of the requested type, and do nothing without
 * it.
 */
#include "LoginFlow/SocialNetworkCredentialsModel.h"

namespace Kvd::LoginFlow {

bool SocialNetworkCredentialsModel::IsAuthenticateTypeAvailable(CredentialsType type) const {
    return _platform ? type == _platform->GetCredentialsType() : type == CredentialsType::DeviceId;
}

bool SocialNetworkCredentialsModel::IsAuthenticatedWithCredentials(CredentialsType type) const {
    // Without a source, DeviceId counts as logged in at all times, and other types never do.
    return IsAuthenticateTypeAvailable(type) && (!_platform || _platform->IsLoggedIn());
}

Async<AttachCredentialsResult> SocialNetworkCredentialsModel::AttachCredentialsForType(CredentialsType type) {
    if (!_platform || !IsAuthenticateTypeAvailable(type)) co_return AttachCredentialsResult::NotAllowed;
    const std::optional<AuthCredentials> credentials = co_await _platform->Get();
    if (!credentials) co_return AttachCredentialsResult::NotAuthenticated;
    try {
        co_return co_await _server->AttachCredentials(*credentials);
    } catch (const OperationCanceledException&) {
        // Only a cancelled server request becomes a result. Other errors, and a cancellation in
        // Get above, reach the caller.
        co_return AttachCredentialsResult::InternalError;
    }
}

Async<> SocialNetworkCredentialsModel::SwitchToCredentialsType(CredentialsType type) {
    if (!_platform || !IsAuthenticateTypeAvailable(type)) co_return;
    // Nothing logs in here: the credentials are only added to the history, and not even that when
    // the platform yields none.
    if (const std::optional<AuthCredentials> credentials = co_await _platform->Get()) _history->Add(*credentials);
}

} // namespace Kvd::LoginFlow
