#include "Server/NewTransport/BKSExchange.h"

#include "Net/WebAddress.h"
#include "Text/Format.h"

namespace Kvd::NewTransport {

namespace {

// With *** for what the secret headers say.
String Describe(String text, const List<HttpHeader>& headers, const Bytes& bytes,
    std::initializer_list<const List<HttpHeader>*> secretive) {
    constexpr int32_t LongestBody = 2000;
    for (const auto& [name, value] : headers) text = text + "\n" + name + ": " + value;
    const String body(bytes);
    text = text + "\n\n" + body.Substring(0, std::min(body.Length(), LongestBody));
    for (const List<HttpHeader>* all : secretive)
        for (const char* secret : {"token", "login-id", "Set-Cookie"})
            if (const String value = FindHeader(*all, secret); !value.IsNullOrEmpty())
                text = text.Replace(value, "***");
    return text;
}

} // namespace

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
    return address->origin + "/" + command;
}

String ToText(const HttpRequest& request) {
    const std::string_view url = request.url;
    const size_t path = std::min(url.find('/', url.find("//") + 2), url.size());
    return Describe(
        request.method + " " + url.substr(path) + " HTTP", request.headers, request.body, {&request.headers});
}

String ToText(const HttpResponse& answer, const List<HttpHeader>& requestHeaders) {
    return Describe(Format("HTTP {0}", answer.status), answer.headers, answer.body, {&answer.headers, &requestHeaders});
}

} // namespace Kvd::NewTransport
