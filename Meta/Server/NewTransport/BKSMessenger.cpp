#include "Server/NewTransport/BKSMessenger.h"

#include "Diagnostics/Log.h"
#include "Files/Guid.h"
#include "Scene/Application.h"

namespace Kvd::NewTransport {

struct BKSMessenger::Entry {
    String command;
    List<HttpHeader> headers;
    Any parameters;
    TypeFunction response;
    CancellationSource stop;
    String passthrough = NewGuid();
    Completion<OwnedValue> completion{};
};

Async<OwnedValue> BKSMessenger::Send(String command, List<HttpHeader> headers, Any parameters, TypeFunction response,
    const CancellationToken& cancellation) {
    if (_isDisposed) throw ObjectDisposedException("The connection to the backend is closed.");
    cancellation.ThrowIfCancellationRequested();
    _queue.push_back(std::make_shared<Entry>(
        std::move(command), std::move(headers), std::move(parameters), response, CancellationSource({cancellation})));
    const Async<OwnedValue> answer = _queue.back()->completion.Task();
    if (_queue.size() == 1) Work().Detach();
    return answer;
}

void BKSMessenger::Dispose() {
    _isDisposed = true;
    for (const auto& entry : std::exchange(_queue, {})) {
        entry->completion.SetError(
            std::make_exception_ptr(ObjectDisposedException("The connection to the backend is closed.")));
        entry->stop.Cancel();
    }
}

Async<> BKSMessenger::Work() {
    while (!_queue.empty()) {
        const std::shared_ptr<Entry> entry = _queue.front();
        try {
            entry->completion.SetResult(co_await Exchange(entry));
        } catch (const OperationCanceledException&) {
            entry->completion.SetCanceled();
        } catch (...) {
            // Whatever it is, the next ones must go on.
            LOG(Error, "Queue - Failed request {0}: {1}", entry->command, ErrorText(std::current_exception()));
            entry->completion.SetError(std::current_exception());
        }
        if (!_queue.empty()) _queue.pop_front();
    }
}

Async<OwnedValue> BKSMessenger::Exchange(std::shared_ptr<Entry> entry) {
    constexpr double longestStart = 60; // seconds
    const CancellationToken stop = entry->stop.Token();
    double pause = _settings.secondsBetweenTries, busySeconds = 0;
    for (int32_t triesLeft = _settings.howManyTries - 1;; triesLeft--) {
        HttpRequest request = MakeRequest(*entry);
        const String url = request.url;
        const List<HttpHeader> headers = request.headers.Clone();
        try {
            const HttpResponse answer = co_await Http::Send(std::move(request), stop);
            if (answer.status == 200) co_return Accept(answer, *entry);
            // A backend that has too much to do refuses nothing, so the command waits. Only the first one, which starts
            // a session, gives up: the player sees nothing of the game yet, and must be told why.
            if (answer.status != TooManyRequests || (!_hasStarted && busySeconds >= longestStart))
                Refuse(answer, url, headers, triesLeft);
            triesLeft++;
            if (pause == 0) pause = 5;
            busySeconds += pause;
        } catch (const OperationCanceledException&) {
            throw;
        } catch (const BKSResponseException& refusal) {
            if (refusal.statusCode / 100 != 5 || triesLeft <= 0) throw;
        } catch (const Exception&) {
            if (triesLeft <= 0) throw;
        }
        co_await Application::Get().DelayUnscaled(pause, stop);
    }
}

HttpRequest BKSMessenger::MakeRequest(const Entry& entry) const {
    HttpRequest request{.method = "POST",
        .url = CommandUrl(_settings.url, entry.command),
        .timeout = _settings.timeout,
        .bodyLimit = LargestAnswer};
    request.headers.Add({"passthrough", entry.passthrough});
    request.headers.Add({"token", _token->token.value()});
    if (!entry.parameters.IsNull()) {
        request.headers.Add({"Content-Type", "application/json"});
        request.body = _json->Encode(entry.parameters.GetType(), entry.parameters.Data());
    }
    for (const auto& [name, value] : entry.headers) SetHeader(request.headers, name, value);
    return request;
}

OwnedValue BKSMessenger::Accept(const HttpResponse& answer, const Entry& entry) {
    _hasStarted = true;
    if (const String token = FindHeader(answer.headers, "token"); !token.IsNull()) _token->token.value(token);
    OwnedValue body = entry.response().Create();
    if (answer.body.empty()) return body;
    try {
        _json->Decode(answer.body, entry.response(), body.get());
    } catch (const Exception& error) {
        throw HttpException(HttpException::Kind::Decoding, "The server's answer can't be read: " + error.Message());
    }
    return body;
}

void BKSMessenger::Refuse(
    const HttpResponse& answer, const String& url, const List<HttpHeader>& headers, int32_t triesLeft) {
    if (answer.status == 403) _token->token.value({});
    const String what = answer.status == 403       ? "Not authenticated"
                        : answer.status / 100 == 5 ? Format("Required retry (left: {0})", triesLeft)
                                                   : "Fatal error";
    throw BKSResponseException(
        Format("{0}, BKS {1} responded:\n{2}", what, url, ToText(answer, headers)), answer.status);
}

} // namespace Kvd::NewTransport
