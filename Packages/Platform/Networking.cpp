#include "Platform/Networking.h"

#include <ifaddrs.h>
#include <net/if.h>

namespace Jub::Platform {

InternetConnectionStatus Networking::connectionStatus() {
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return InternetConnectionStatus::Unknown;
    const std::unique_ptr<ifaddrs, void (*)(ifaddrs*)> all(first, freeifaddrs);
    InternetConnectionStatus status = InternetConnectionStatus::Offline;
    for (const ifaddrs* address = first; address; address = address->ifa_next) {
        const bool isInternet =
            address->ifa_addr && (address->ifa_addr->sa_family == AF_INET || address->ifa_addr->sa_family == AF_INET6);
        if (!isInternet || !(address->ifa_flags & IFF_RUNNING) || address->ifa_flags & IFF_LOOPBACK) continue;
        // So the system names what goes through a network for telephones.
        if (!std::string_view(address->ifa_name).starts_with("ww")) return InternetConnectionStatus::WiFi;
        status = InternetConnectionStatus::WWAN;
    }
    return status;
}

} // namespace Jub::Platform
