#include "Server/NewTransport/AltHttpAgents.h"

#include "Text/Format.h"
#include "Types/Map.h"

namespace Kvd::Fyr::Meta::Protocol {

Async<HttpResponseRecord> AltHttpAgent::SendHttpRequest(HttpRequest request) {
    if (request.method != "POST") throw NotSupportedException("Requests with " + request.method + " are not sent.");
    HttpResponse answer = co_await Http::Send(std::move(request));
    Map<String, String> known;
    for (const auto& [name, value] : answer.headers) {
        if (const String* other = known.Find(name.ToLower()))
            throw NotSupportedException(Format("The header {0} has several values: {1},{2}", name, *other, value));
        known.Add(name.ToLower(), value);
    }
    co_return HttpResponseRecord{std::move(answer)};
}

Async<HttpResponseRecord> WebRequestAgent::SendHttpRequest(HttpRequest request) {
    try {
        HttpResponseRecord answer{co_await Http::Send(std::move(request))};
        if (answer.status >= 400)
            answer.error = std::make_exception_ptr(HttpException(
                HttpException::Kind::Protocol, Format("The server answered {0} {1}", answer.status, answer.reason)));
        co_return std::move(answer);
    } catch (const HttpException& error) {
        if (error.kind == HttpException::Kind::Timeout) throw;
        co_return HttpResponseRecord{{.status = 0}, std::current_exception()};
    }
}

} // namespace Kvd::Fyr::Meta::Protocol
