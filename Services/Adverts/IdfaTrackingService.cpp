#include "Adverts/IdfaTrackingService.h"

#include "Records/GameConfig.h"
#include "Text/Format.h"

#include <time.h>

namespace Kvd::Advertising {

static constexpr const char* LastRequestTimeKey = "IdfaTrackingServiceLastRequestTime";
static constexpr const char* LastRequestAdShowCountKey = "IdfaTrackingServiceLastRequestAdShowCount";

Async<> IdfaTrackingService::RequestIdfaTrackingIfRequired(IdfaRequestPlace place, CancellationToken token) {
    token.ThrowIfCancellationRequested();
    if (!_authorizer->ShouldRequestAuthorization() || !IsRequestAllowed(place)) co_return;
    _prefs->SetString(LastRequestTimeKey, Format("{0:MM/dd/yyyy HH:mm:ss}", _meta->rules.utcTime()));
    _prefs->SetInt(LastRequestAdShowCountKey, GetAdShowCount());
    _prefs->Save();

    const bool isAllowed = co_await (*_ask)(token);
    _analytics->LogIdfaTrackingRequested(isAllowed);
    if (isAllowed) co_await _authorizer->RequestAuthorization(token);
}

// A stored time that can't be read counts as none.
bool IdfaTrackingService::IsRequestAllowed(IdfaRequestPlace place) const {
    const Ref<IdfaTrackingRequestRef> request = _meta->rules.configRef.advertisingFeatureConfig->idfaTrackingRequestRef;
    if (!request || !request->isEnabled || !request->places.Contains(place)) return false;
    if (_prefs->HasKey(LastRequestAdShowCountKey) &&
        GetAdShowCount() - _prefs->GetInt(LastRequestAdShowCountKey) < request->minAdShowCount)
        return false;
    tm last{};
    if (!strptime(_prefs->GetString(LastRequestTimeKey, "").CString(), "%m/%d/%Y %H:%M:%S", &last)) return true;
    return _meta->rules.utcTime() - _meta->rules.BegunAt(DateTime::FromUnixSeconds(timegm(&last))) >=
           request->minPeriod;
}

} // namespace Kvd::Advertising
