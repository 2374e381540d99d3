#pragma once
#include "Types/String.h"

namespace Engine {

struct WebAddress {
    String url;
    String origin; // scheme, host and port
    String shown;  // for messages: the rest of the address may hold secrets
    bool isSecure, isLoopback;

    // Returns nothing unless the text is a valid http or https address.
    static std::optional<WebAddress> Parse(const String& url);
};

} // namespace Engine
