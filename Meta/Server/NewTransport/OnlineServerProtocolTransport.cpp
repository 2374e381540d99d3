#include "Server/NewTransport/OnlineServerProtocolTransport.h"

#include "Files/Guid.h"
#include "Scene/Application.h"
#include "Text/Format.h"

namespace Kvd::Meta::Protocol {

using NewTransport::BKSResponseException;
using enum NewTransport::StatusCodes;

Async<OwnedValue> OnlineServerProtocolTransport::SendMessage(String command, Any parameters, TypeFunction response) {
    const int32_t id = _messagesCounter++;
    const String passthrough = NewGuid(); // identifies the command on both sides
    if (_isBrokenByFatalError) throw BrokenTransportException();
    // The parameters stay out of reports: they may identify the player.
    const auto leaveNote = [&](const char* what) {
        _crashlytics->Breadcrumbs(Format("{0} #{1} {2} passthrough: {3}", what, id, command, passthrough));
    };
    leaveNote("Send command");
    const double start = Application::Get().GetTime().unscaled;
    try {
        auto sent =
            _messenger->Send(command, MakeHeaders(id, passthrough), std::move(parameters), response, _stop.Token());
        OwnedValue answer = co_await std::move(sent);
        leaveNote("Receive response");
        Log(command, start);
        co_return std::move(answer);
    } catch (const OperationCanceledException&) {
        leaveNote("Send message cancelled");
        throw;
    } catch (const ObjectDisposedException&) { // the game that sent it has ended
        leaveNote("Send message cancelled");
        throw OperationCanceledException();
    } catch (const BKSResponseException& refusal) {
        leaveNote(Format("Send message exception {0}", refusal.statusCode).CString());
        Log(command, start, &refusal);
        _isBrokenByFatalError = refusal.statusCode != ContentUpdate && refusal.statusCode != Maintenance;
        _settings.processException(std::current_exception());
        if (refusal.statusCode == ContentUpdate) throw BKSContentUpdateRequiredException();
        throw;
    } catch (const Exception&) {
        leaveNote("Send message exception");
        _isBrokenByFatalError = true;
        _stop.Cancel();
        _settings.processException(std::current_exception());
        throw;
    }
}

List<HttpHeader> OnlineServerProtocolTransport::MakeHeaders(int32_t messageId, const String& passthrough) {
    List<HttpHeader> headers;
    headers.Add({"passthrough", passthrough});
    headers.Add({"version", _settings.referenceVersion});
    headers.Add({"messageID", ToText(messageId)});
    if (!_settings.useStateChecker) headers.Add({"state-checker-off", ""});
    if (_settings.isDeviceTimeTrusted()) headers.Add({"cheat-force-client-time", ""});
    headers.Add({"clientTime", ToText(_clock->utcTime().UnixMilliseconds())});
    List<String> times;
    for (const DateTime time : std::exchange(_rulesUpdateTimes, {})) times.Add(ToText(time.UnixMilliseconds()));
    headers.Add({"rulesUpdateTimes", String::Join(",", times)});
    if (!_settings.maintenancePass.IsNullOrEmpty()) headers.Add({_settings.maintenancePass, "true"});
    return headers;
}

void OnlineServerProtocolTransport::Log(
    const String& command, double start, const BKSResponseException* refusal) const {
    if (!_settings.logger) return;
    const TimeSpan elapsed(static_cast<int64_t>((Application::Get().GetTime().unscaled - start) * 1e7));
    if (refusal)
        _settings.logger->LogMessageSendError(command, elapsed, refusal->Message(), refusal->statusCode);
    else
        _settings.logger->LogMessageSendSuccess(command, elapsed);
}

} // namespace Kvd::Meta::Protocol
