#pragma once
#include "Net/Http.h"
#include "Net/WebAddress.h"

#include <curl/curl.h>

namespace Engine {

// The state of one request. It is created on the main thread, belongs to the network thread during the transfer, and
// ends on the main thread.
class HttpExchange {
public:
    using Clock = std::chrono::steady_clock;

    HttpExchange(HttpRequest request, CancellationToken cancellation);

    Async<HttpResponse> Task() const { return _completion.Task(); }
    CURL* Transfer() const { return _transfer.get(); }

    // Takes curl's result. Returns true when the request must be repeated after a redirect.
    bool EndTransfer(CURLcode outcome);

    // Returns the next time-out.
    Clock::time_point Deadline() const;
    bool IsOver(Clock::time_point now) const;

    // Completes the task of the request.
    void Finish();

private:
    template<class T> void Set(CURLoption option, T value);
    void SetHeaders();
    void AddHeader(const String& line);
    void GoTo(const WebAddress& address);
    // Returns whether the request is idempotent.
    bool IsSafe() const;
    bool FollowRedirect();
    int32_t Status() const;

    template<void (HttpExchange::*Take)(std::string_view)>
    static size_t Receive(char* bytes, size_t, size_t size, void* exchange);
    void TakeHeader(std::string_view line);
    void TakeBody(std::string_view piece);
    static int NoteProgress(void* exchange, curl_off_t total, curl_off_t received, curl_off_t, curl_off_t sent);

    HttpRequest _request;
    CancellationToken _cancellation;
    Completion<HttpResponse> _completion;
    WebAddress _address;
    std::unique_ptr<curl_slist, void (*)(curl_slist*)> _headers{nullptr, curl_slist_free_all};
    std::unique_ptr<CURL, void (*)(CURL*)> _transfer{curl_easy_init(), curl_easy_cleanup};

    HttpResponse _response;
    bool _isHeadWhole = false;
    int64_t _bodySize = 0;
    int32_t _redirects = 0;
    std::optional<CURLcode> _outcome;
    std::exception_ptr _error;

    Clock::time_point _started = Clock::now(), _lastMove = _started;
    int64_t _moved = 0;
    std::atomic<int64_t> _received = 0, _total = 0;
    std::atomic<bool> _isProgressPosted = false;
};

} // namespace Engine
