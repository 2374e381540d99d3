#pragma once
#include "Server/NewTransport/BKSExchange.h"
#include "Server/NewTransport/BKSTokenContainer.h"

namespace Kvd::NewTransport {

struct Login {
    String playerId; // none when the answer brought no token
    HttpResponse httpResponse;
};

// Asks the backend for a session.
class BKSAuthenticator {
public:
    BKSAuthenticator(String url, std::shared_ptr<BKSTokenContainer> token, std::chrono::milliseconds timeout)
        : _url(std::move(url)), _token(std::move(token)), _timeout(timeout) {}

    // Logs in; tries once, and not again when it fails.
    Async<Login> Authenticate(String command, List<HttpHeader> headers, CancellationToken cancellation = {});

private:
    String _url;
    std::shared_ptr<BKSTokenContainer> _token;
    std::chrono::milliseconds _timeout;
};

} // namespace Kvd::NewTransport
