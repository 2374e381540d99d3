#include "Partners/GeoIpInfo.h"

#include "Diagnostics/Log.h"

namespace GeoIp {

bool PatternResolver::IsMatchCondition(const String& value, const List<String>& patterns) {
    const String lower = value.ToLower();
    bool isIncluded = false, isExcluded = false;
    for (const String& entry : patterns) {
        const String pattern = entry.Trim().ToLower();
        if (pattern.StartsWith("_"))
            isExcluded |= pattern.Substring(1) == lower;
        else
            isIncluded |= pattern == lower || pattern == "*";
    }
    return isIncluded && !isExcluded;
}

Async<> GeoIpInfo::Init(String locale, CancellationToken token) {
    _locale = locale;
    const OLVA::NodeList infoAndError = co_await _sdk->Ask(OLVA::Modules::Device, "getGeoIpInfo");
    _country = "";
    if (infoAndError[0].IsNull()) {
        const OLVA::OLVAError error = OLVA::OLVAError::From(infoAndError[1]).value_or(OLVA::OLVAError());
        LOG(Warn, "OLVADevice - OLVAGeoIpInfo failed: {0}", ToText(error));
        throw Exception(error.Description);
    }
    token.ThrowIfCancellationRequested();
    _country = OLVA::TextOf(OLVA::MemberOf(infoAndError[0], "getCountry"));
}

bool GeoIpInfo::IsMatch(const List<String>& localePatterns, const List<String>& countryPatterns) const {
    if (_locale.IsNullOrEmpty() || !PatternResolver::IsMatchCondition(_locale, localePatterns)) return false;
    return countryPatterns.IsEmpty() || _country.IsNullOrEmpty() ||
           PatternResolver::IsMatchCondition(_country, countryPatterns);
}

} // namespace GeoIp
