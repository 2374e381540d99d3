#include "Rules/Conditions/GeoIpRules.h"

#include "Records/PlayerConditions.h"
#include "Rules/MetaFeature.h"

namespace Kvd::Features::GeoIp::Rules {

namespace {

const MetaFeature<GeoIpRules> geoIpFeature;

bool IsMatch(const String& stored, const String& given) {
    return !stored.IsNullOrEmpty() && !given.IsNull() && stored.ToLower() == given.ToLower();
}

// An empty include list admits everything that is not excluded.
bool IsAdmitted(const String& stored, const List<String>& include, const List<String>& exclude) {
    const auto isMatch = [&](const String& given) { return IsMatch(stored, given); };
    return std::ranges::none_of(exclude, isMatch) && (include.IsEmpty() || std::ranges::any_of(include, isMatch));
}

} // namespace

GeoIpRules::GeoIpRules(PlayRules& rules) : _state(rules.state) {
    rules.conditionRules.Add<LocaleConditionRef>([this](const auto& condition) {
        return IsAdmitted(GetLocale(), condition.localesInclude, condition.localesExclude);
    });
    rules.conditionRules.Add<GeoIpLocationConditionRef>([this](const auto& condition) {
        return IsAdmitted(GetGeoLocation(), condition.locationsInclude, condition.locationsExclude);
    });
}

bool GeoIpRules::IsMatchLocale(const String& locale) const { return IsMatch(GetLocale(), locale); }
bool GeoIpRules::IsMatchGeoLocation(const String& location) const { return IsMatch(GetGeoLocation(), location); }

} // namespace Kvd::Features::GeoIp::Rules
