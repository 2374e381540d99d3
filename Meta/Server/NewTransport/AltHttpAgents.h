#pragma once
#include "Net/Http.h"

// Requests by themselves: without the backend's queue, its marks and its tokens.
namespace Kvd::Fyr::Meta::Protocol {

struct HttpResponseRecord : HttpResponse {
    std::exception_ptr error; // what the server, or the way there, has against the request
};

// Not used by the game.
class IHttpAgent {
public:
    virtual ~IHttpAgent() = default;
    virtual Async<HttpResponseRecord> SendHttpRequest(HttpRequest request) = 0;
};

// Only for POST, and for answers without a header that comes twice. Without an answer the task fails. Not used by the
// game.
class AltHttpAgent final : public IHttpAgent {
public:
    Async<HttpResponseRecord> SendHttpRequest(HttpRequest request) override;
};

// Returns a record with the status 0 when there is no answer. The task fails only when that took too long. Not used by
// the game.
class WebRequestAgent final : public IHttpAgent {
public:
    Async<HttpResponseRecord> SendHttpRequest(HttpRequest request) override;
};

} // namespace Kvd::Fyr::Meta::Protocol
