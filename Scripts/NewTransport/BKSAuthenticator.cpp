/*
 * Logs in by posting a command to the backend, keeps the token from the answer's headers and
 * returns the player id with the whole answer.
 */
#include "NewTransport/BKSAuthenticator.h"

#include "Files/Guid.h"
#include "Text/Format.h"

namespace Kvd::NewTransport {

Async<Login> BKSAuthenticator::Authenticate(String command, List<HttpHeader> headers, CancellationToken cancellation) {
    SetHeader(headers, "passthrough", NewGuid());
    const String url = CommandUrl(_url, command);
    // The request gets a clone, as the error text below still needs the headers to mask their
    // secrets.
    HttpResponse answer = co_await Http::Send(
        {.method = "POST", .url = url, .headers = headers.Clone(), .timeout = _timeout}, cancellation);
    if (answer.status != 200)
        throw BKSResponseException(
            Format("Not authenticated, BKS {0} responded:\n{1}", url, ToText(answer, headers)), answer.status);
    // Reached only after a 200, so a refusal leaves the former token in place.
    _token->token.value(FindHeader(answer.headers, "token"));
    co_return Login{_token->GetPlayerId(), std::move(answer)};
}

} // namespace Kvd::NewTransport
