#include "Server/NewTransport/BKSAuthenticator.h"

#include "Diagnostics/Log.h"
#include "Files/Guid.h"
#include "Text/Format.h"

namespace Kvd::NewTransport {

Async<Login> BKSAuthenticator::Authenticate(String command, List<HttpHeader> headers, CancellationToken cancellation) {
    SetHeader(headers, "passthrough", NewGuid());
    const String url = CommandUrl(_url, command);
    try {
        HttpResponse answer = co_await Http::Send(
            {.method = "POST", .url = url, .headers = headers.Clone(), .timeout = _timeout, .bodyLimit = LargestAnswer},
            cancellation);
        if (answer.status != 200)
            throw BKSResponseException(
                Format("Not authenticated, BKS {0} responded:\n{1}", url, ToText(answer, headers)), answer.status);
        _token->token.value(FindHeader(answer.headers, "token"));
        co_return Login{_token->GetPlayerId(), std::move(answer)};
    } catch (const OperationCanceledException&) {
        throw;
    } catch (const Exception&) {
        LOG(Error, "Authenticate - Failed: {0}", ErrorText(std::current_exception()));
        throw;
    }
}

} // namespace Kvd::NewTransport
