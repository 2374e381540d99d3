#include "Adverts/IdfaTrackingService.h"

#include "Records/GameConfig.h"
#include "Text/Format.h"
#include "Text/Parse.h"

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
    const std::optional<DateTime> last = TryParse<DateTime>(_prefs->GetString(LastRequestTimeKey, ""));
    return !last || _meta->rules.utcTime() - _meta->rules.BegunAt(*last) >= request->minPeriod;
}

} // namespace Kvd::Advertising
