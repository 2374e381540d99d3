#pragma once

namespace Jub::Platform {

enum class InternetConnectionStatus { Unknown, Offline, WWAN, WiFi };

namespace Networking {

// Whether the device has a network now, which need not lead to the internet. A cable counts as WiFi.
InternetConnectionStatus connectionStatus();

} // namespace Networking

} // namespace Jub::Platform
