#pragma once
#include "Current/Player.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::GeoIp::Rules {

// The locale and the location that the client reported when the session started.
class GeoIpRules {
public:
    explicit GeoIpRules(PlayRules& rules);

    const String& GetLocale() const { return _state->locale; }
    const String& GetGeoLocation() const { return _state->geoLocation; }
    // Compares with the stored text, ignoring case. Nothing matches while the stored text is empty.
    bool IsMatchLocale(const String& locale) const;
    bool IsMatchGeoLocation(const String& location) const;

    void SetLocale(const String& locale) { _state.Set(&GeoIpState::locale, locale); }
    void SetGeoLocation(const String& location) { _state.Set(&GeoIpState::geoLocation, location); }

private:
    Tracked<GeoIpState> _state;
};

} // namespace Kvd::Features::GeoIp::Rules

using Kvd::Features::GeoIp::Rules::GeoIpRules;
