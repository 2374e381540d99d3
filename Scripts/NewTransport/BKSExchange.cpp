/*
 * Small helpers for talking to the backend over HTTP: they set a header, build the address of a
 * command and write an answer as text for error messages.
 */
#include "NewTransport/BKSExchange.h"

#include "Net/WebAddress.h"
#include "Text/Format.h"

namespace Kvd::NewTransport {

void SetHeader(List<HttpHeader>& headers, const String& name, const String& value) {
    for (HttpHeader& header : headers)
        if (header.name == name) {
            header.value = value;
            return;
        }
    headers.Add({name, value});
}

String CommandUrl(const String& backendUrl, const String& command) {
    const auto address = WebAddress::Parse(backendUrl);
    if (!address) throw ArgumentException("The backend has no valid address.", "url");
    // Takes just the origin, so a path in the configured address is dropped.
    return address->origin + "/" + command;
}

String ToText(const HttpResponse& answer, const List<HttpHeader>& requestHeaders) {
    constexpr int32_t LongestBody = 2000;
    String text = Format("HTTP {0}", answer.status);
    for (const auto& [name, value] : answer.headers) text = text + "\n" + name + ": " + value;
    // A body of 5000 characters is cut to 2000, a shorter one stays whole.
    text = text + "\n\n" + String(answer.body).Substring(0, std::min(String(answer.body).Length(), LongestBody));
    // Runs once the text is complete, so it also masks a value that the body repeats, be it from
    // the answer's headers or the request's. Empty values are skipped, having nothing to replace.
    for (const List<HttpHeader>* headers : {&answer.headers, &requestHeaders})
        for (const char* secret : {"token", "login-id", "Set-Cookie"})
            if (const String value = FindHeader(*headers, secret); !value.IsNullOrEmpty())
                text = text.Replace(value, "***");
    return text;
}

} // namespace Kvd::NewTransport
