#include "Net/WebAddress.h"

#include <curl/curl.h>

namespace Engine {

std::optional<WebAddress> WebAddress::Parse(const String& url) {
    const std::unique_ptr<CURLU, void (*)(CURLU*)> parsed(curl_url(), curl_url_cleanup);
    const bool isWhole = strlen(url.CString()) == url.View().size();
    if (!isWhole || curl_url_set(parsed.get(), CURLUPART_URL, url.CString(), 0) != CURLUE_OK) return std::nullopt;

    const auto part = [&](CURLUPart which) {
        char* text = nullptr;
        curl_url_get(parsed.get(), which, &text, CURLU_DEFAULT_PORT);
        const std::unique_ptr<char, void (*)(void*)> owner(text, curl_free);
        return String(text);
    };
    const String scheme = part(CURLUPART_SCHEME), host = part(CURLUPART_HOST);
    if (scheme != "http" && scheme != "https") return std::nullopt;
    const String origin = scheme + "://" + host + ":" + part(CURLUPART_PORT);
    const bool isLoopback = host == "localhost" || host.StartsWith("127.") || host == "[::1]";
    return WebAddress{url, origin, origin + part(CURLUPART_PATH), scheme == "https", isLoopback};
}

} // namespace Engine
