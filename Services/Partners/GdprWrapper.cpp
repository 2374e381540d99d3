#include "Partners/GdprWrapper.h"

namespace Kvd::Features::Olva {

Async<bool> GdprWrapper::Check() {
    using OLVA::Modules::Gdpr;
    _sdk->Call(Gdpr, "setup", _settings->OlvaAppId, _settings->OlvaSecretKey);
    _sdk->Call(Gdpr, "onlyEU", false);
    const OLVA::NodeList reasonAndAgreement = co_await _sdk->Ask(Gdpr, "shouldShowAgreement");
    if (reasonAndAgreement[0].Integer() == 0) co_return true; // no reason to show it
    const bool isAccepted = co_await _showDialog();
    if (isAccepted) _sdk->Call(Gdpr, "onAgreementAccepted", false); // without consent to advertising
    co_return isAccepted;
}

} // namespace Kvd::Features::Olva
