#pragma once
#include "Json/JSONCodec.h"
#include "Server/NewTransport/BKSExchange.h"
#include "Server/NewTransport/BKSTokenContainer.h"
#include "Types/Any.h"
#include "Types/Disposable.h"

#include <deque>

namespace Kvd::NewTransport {

struct BKSSettings {
    String url;
    int32_t howManyTries = 3;
    double secondsBetweenTries = 5;
    std::chrono::milliseconds timeout = std::chrono::seconds(10); // of one try
};

// Sends commands to the backend, one after the other in their order. A try that fails is repeated with the same mark,
// so that the backend runs the command only once.
class BKSMessenger final : public IDisposable, public std::enable_shared_from_this<BKSMessenger> {
public:
    BKSMessenger(BKSSettings settings, std::shared_ptr<JSON::IJSON> json, std::shared_ptr<BKSTokenContainer> token)
        : _settings(std::move(settings)), _json(std::move(json)), _token(std::move(token)) {}

    // Returns a new object of the response's type, filled from the answer; an empty answer leaves it as it is. The
    // parameters may be none.
    Async<OwnedValue> Send(String command, List<HttpHeader> headers, Any parameters, TypeFunction response,
        const CancellationToken& cancellation = {});

    // Ends all requests; callers that still wait get an ObjectDisposedException.
    void Dispose() override;

private:
    struct Entry;

    Async<> Work();
    Async<OwnedValue> Exchange(std::shared_ptr<Entry> entry);
    HttpRequest MakeRequest(const Entry& entry) const;
    OwnedValue Accept(const HttpResponse& answer, const Entry& entry);
    [[noreturn]] void Refuse(
        const HttpResponse& answer, const String& url, const List<HttpHeader>& headers, int32_t triesLeft);

    BKSSettings _settings;
    std::shared_ptr<JSON::IJSON> _json;
    std::shared_ptr<BKSTokenContainer> _token;
    std::deque<std::shared_ptr<Entry>> _queue; // the one that is being sent comes first
    bool _hasStarted = false;                  // the backend has accepted a command
    bool _isDisposed = false;
};

} // namespace Kvd::NewTransport
