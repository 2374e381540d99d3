#pragma once
#include "Partners/IPartnerSdk.h"
#include "Tasks/Cancellation.h"

namespace GeoIp {

namespace PatternResolver {

// Returns whether a pattern includes the value ("*", or the value itself) and none excludes it ("_" and the value).
// Case is ignored.
bool IsMatchCondition(const String& value, const List<String>& patterns);

} // namespace PatternResolver

// The player's country, as the publisher's SDK sees it.
class GeoIpInfo final : public std::enable_shared_from_this<GeoIpInfo> {
public:
    explicit GeoIpInfo(std::shared_ptr<IPartnerSdk> sdk) : _sdk(std::move(sdk)) {}

    // Absent before Init has finished, and empty after it has failed.
    const String& country() const { return _country; }
    Async<> Init(String locale, CancellationToken token);
    // Does the player's place match? Without locale patterns nothing matches. Without country patterns, or while the
    // country is unknown, all countries do.
    bool IsMatch(const List<String>& localePatterns, const List<String>& countryPatterns) const;

private:
    std::shared_ptr<IPartnerSdk> _sdk;
    String _locale, _country;
};
using IGeoIpInfo = GeoIpInfo;

} // namespace GeoIp

using GeoIp::IGeoIpInfo;
