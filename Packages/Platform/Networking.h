#pragma once

namespace Jub::Platform {

enum class InternetConnectionStatus { Unknown, Offline, WWAN, WiFi };

namespace Networking {

// Whether the device has a network now; a cable counts as WiFi. That it leads to the internet is not said.
InternetConnectionStatus connectionStatus();

} // namespace Networking

} // namespace Jub::Platform
