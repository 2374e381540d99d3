#pragma once
#include "Crashlytics/ICrashlytics.h"
#include "Rules/Protocol/ContentUpdate.h"
#include "Rules/Protocol/IServerProtocolTransport.h"
#include "Rules/Protocol/OperationLogger.h"
#include "Rules/TimeContext.h"
#include "Server/NewTransport/BKSMessenger.h"

namespace Kvd::Meta::Protocol {

// The backend does not know the session any more.
struct BKSTokenExpiredException : Exception {
    BKSTokenExpiredException() : Exception("The session has expired.") {}
};

// Of each command after one that failed, which has been reported already.
struct BrokenTransportException : InvalidOperationException {
    BrokenTransportException()
        : InvalidOperationException("Can't send command, because previous was aborted by fatal error") {}
};

struct OnlineTransportSettings {
    String referenceVersion; // of the static data; none before the login
    bool useStateChecker = false;
    std::function<bool()> isDeviceTimeTrusted = [] { return false; };
    // Shows an error to the player. He has to start anew then.
    std::function<void(const std::exception_ptr&)> processException;
    // The name of a header with which the backend lets developers in while it is closed to others. It is a secret.
    String maintenancePass;
    std::shared_ptr<IOperationLogger> logger;
};

// Brings commands to the backend. After a failure that leaves open what the backend has done, it sends nothing more.
class OnlineServerProtocolTransport final : public ServerProtocol::IServerProtocolTransport,
                                            public IDisposable,
                                            public std::enable_shared_from_this<OnlineServerProtocolTransport> {
public:
    OnlineServerProtocolTransport(std::shared_ptr<NewTransport::BKSMessenger> messenger,
        std::shared_ptr<ITimeContext> clock, std::shared_ptr<Crashlytics::ICrashlytics> crashlytics,
        OnlineTransportSettings settings)
        : _messenger(std::move(messenger)), _clock(std::move(clock)), _crashlytics(std::move(crashlytics)),
          _settings(std::move(settings)) {}

    Async<OwnedValue> SendMessage(String command, Any parameters, TypeFunction response) override;
    // The client's rules have done what was due now. The next command tells the backend, which does the same.
    void NoteRulesUpdate() { _rulesUpdateTimes.Add(_clock->utcTime()); }

    void Dispose() override { _stop.Cancel(); }

private:
    List<HttpHeader> MakeHeaders(int32_t messageId, const String& passthrough);
    void Log(const String& command, double start, const NewTransport::BKSResponseException* refusal = nullptr) const;

    std::shared_ptr<NewTransport::BKSMessenger> _messenger;
    std::shared_ptr<ITimeContext> _clock;
    std::shared_ptr<Crashlytics::ICrashlytics> _crashlytics;
    OnlineTransportSettings _settings;
    List<DateTime> _rulesUpdateTimes;
    int32_t _messagesCounter = 0;
    bool _isBrokenByFatalError = false;
    CancellationSource _stop;
};

} // namespace Kvd::Meta::Protocol
