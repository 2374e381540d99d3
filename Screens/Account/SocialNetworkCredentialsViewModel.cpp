#include "Screens/Account/SocialNetworkCredentialsViewModel.h"

#include "Streams/CompositeDisposable.h"

namespace Kvd::LoginFlow::Presentation {

DESCRIBE(SocialNetworkCredentialsViewModel,
    INTERFACES(Mvvm::IVersioned) PROPERTIES(credentialsType, isAuthenticateTypeAvailable, isAuthProcessing,
        isAuthenticatedWithCredentials, showLoginWith) ACTIONS(LoginWith) IMMUTABLE(credentialsType)
        VOLATILE(isAuthenticateTypeAvailable, isAuthProcessing, isAuthenticatedWithCredentials, showLoginWith))

bool SocialNetworkCredentialsViewModel::showLoginWith() const {
    return isAuthenticateTypeAvailable() && !isAuthenticatedWithCredentials() && _type != CredentialsType::GameCenter;
}

void SocialNetworkCredentialsViewModel::LoginWith() {
    if (isAuthenticatedWithCredentials())
        _page.showHint("LID_LOGOUT_UNAVAILABLE");
    else if (!_isAuthProcessing)
        LogIn().Detach();
}

Async<> SocialNetworkCredentialsViewModel::LogIn() {
    _isAuthProcessing = true;
    const Disposable done([this] { _isAuthProcessing = false; });
    switch (co_await _credentials->AttachCredentialsForType(_type)) {
    case AttachCredentialsResult::CredentialsAlreadyAttached:
    case AttachCredentialsResult::AnotherCredentialsAlreadyAttached: co_await OfferToSwitchAccount(); break;
    case AttachCredentialsResult::NotAuthenticated:
        if (_type == CredentialsType::GameCenter) _page.showHint("LID_GAMECENTER_UNAVAILABLE");
        break;
    default: break;
    }
}

Async<> SocialNetworkCredentialsViewModel::OfferToSwitchAccount() {
    const Ref<GenericWindowResultRef> answer = co_await _page.showGenericWindow(_config->confirmSwitchAccountWindowRef);
    if (!answer || answer != _config->confirmSwitchAccountGenericWindowResultRef) co_return;
    co_await _credentials->SwitchToCredentialsType(_type);
    _page.doSoftRestart();
}

} // namespace Kvd::LoginFlow::Presentation
