/*
 * Sends commands through the messenger and decides what a failure means for later ones.
 * SendMessage builds the headers, declines if a fatal error came before, and sorts what goes
 * wrong: cancellation passes through, a refusal by status goes to OnRefused, and other exceptions
 * break the transport.
 */
#include "NewTransport/OnlineServerProtocolTransport.h"

#include "Text/Format.h"

namespace Kvd::Meta::Protocol {

using NewTransport::BKSResponseException;

enum StatusCodes { InvalidSession = 406, ContentUpdate = 409, Maintenance = 509 };

Async<OwnedValue> OnlineServerProtocolTransport::SendMessage(String command, Any parameters, TypeFunction response) {
    List<HttpHeader> headers = MakeHeaders();
    if (_isBrokenByFatalError)
        throw InvalidOperationException("Can't send command, because previous was aborted by fatal error");
    try {
        auto answer = _messenger->Send(command, std::move(headers), std::move(parameters), response, _stop.Token());
        // Awaited inside the try, so that a failure of the answer reaches the handlers below, not
        // just one of the sending.
        co_return co_await std::move(answer);
    } catch (const OperationCanceledException&) {
        throw;
    } catch (const BKSResponseException& refusal) {
        OnRefused(refusal);
        if (refusal.statusCode == ContentUpdate) throw BKSContentUpdateRequiredException();
        throw;
    } catch (const Exception&) {
        _isBrokenByFatalError = true;
        // Commands are all sent with a token from this source, so others still under way are
        // cancelled too.
        _stop.Cancel();
        _settings.processException(std::current_exception());
        throw;
    }
}

List<HttpHeader> OnlineServerProtocolTransport::MakeHeaders() {
    List<HttpHeader> headers;
    headers.Add({"version", _settings.referenceVersion});
    headers.Add({"messageID", ToText(_messagesCounter++)});
    if (!_settings.useStateChecker) headers.Add({"state-checker-off", ""});
    if (_settings.isDeviceTimeTrusted()) headers.Add({"cheat-force-client-time", ""});
    headers.Add({"clientTime", ToText(_clock->utcTime().UnixMilliseconds())});
    List<String> times;
    // The exchange empties the list, so a time goes out with one message only. Times 1000 and 2000
    // become "1000,2000".
    for (const DateTime time : std::exchange(_rulesUpdateTimes, {})) times.Add(ToText(time.UnixMilliseconds()));
    headers.Add({"rulesUpdateTimes", String::Join(",", times)});
    return headers;
}

void OnlineServerProtocolTransport::OnRefused(const BKSResponseException& refusal) {
    // After 409 or 509 further commands may be sent; after 406 or, say, 500 they are declined.
    _isBrokenByFatalError = refusal.statusCode != ContentUpdate && refusal.statusCode != Maintenance;
    switch (refusal.statusCode) {
    case InvalidSession: _settings.processException(std::make_exception_ptr(BKSTokenExpiredException())); break;
    case ContentUpdate: _settings.processException(std::make_exception_ptr(BKSContentUpdateRequiredException())); break;
    case Maintenance: _settings.showMaintenance(); break;
    // Works because SendMessage calls this from its catch block, where the current exception is
    // the refusal.
    default: _settings.processException(std::current_exception());
    }
}

} // namespace Kvd::Meta::Protocol
