#include "Net/HttpExchange.h"
#include "Tasks/SignalStack.h"

#include <csignal>
#include <thread>

namespace Engine {

namespace {

// The thread that carries out all exchanges. It ends with the program, which drops those that are still under way.
class Network {
public:
    static Network& Get() {
        static Network& network = *new Network;
        return network;
    }

    void Start(std::unique_ptr<HttpExchange> exchange) {
        const std::lock_guard lock(_mutex);
        _new.push_back(std::move(exchange));
        Wake();
    }
    void Wake() { curl_multi_wakeup(_curl); }

private:
    Network() {
        std::atexit([] { Get().Stop(); });
    }

    void Stop() {
        _isStopping = true;
        Wake();
        _thread.join();
    }

    void Run() {
        AddSignalStack();
        // Signals are for the main thread, and a connection that breaks while it is written to must not end the
        // program.
        sigset_t all;
        sigfillset(&all);
        pthread_sigmask(SIG_BLOCK, &all, nullptr);
        while (!_isStopping) {
            // Taken before any bytes move: what waited here while a sink was slow came in time.
            const auto now = HttpExchange::Clock::now();
            Admit();
            int count = 0;
            curl_multi_perform(_curl, &count);
            while (const CURLMsg* message = curl_multi_info_read(_curl, &count)) EndTransfer(*message);
            curl_multi_poll(_curl, nullptr, 0, SendBack(now), nullptr);
        }
    }

    void Admit() {
        const std::lock_guard lock(_mutex);
        for (auto& exchange : _new) {
            curl_multi_add_handle(_curl, exchange->Transfer());
            _running.push_back(std::move(exchange));
        }
        _new.clear();
    }

    void EndTransfer(const CURLMsg& message) {
        CURL* const transfer = message.easy_handle;
        const CURLcode outcome = message.data.result;
        HttpExchange* exchange = nullptr;
        curl_easy_getinfo(transfer, CURLINFO_PRIVATE, &exchange);
        curl_multi_remove_handle(_curl, transfer);
        if (exchange->EndTransfer(outcome)) curl_multi_add_handle(_curl, transfer);
    }

    // Passes finished exchanges to the main thread. Returns the milliseconds until the next timeout.
    int SendBack(HttpExchange::Clock::time_point now) {
        auto next = now + std::chrono::hours(1);
        for (auto at = _running.begin(); at != _running.end();) {
            if ((*at)->IsOver(now)) {
                curl_multi_remove_handle(_curl, (*at)->Transfer());
                MainThread::Post([exchange = std::move(*at)] { exchange->Finish(); });
                at = _running.erase(at);
            } else {
                next = std::min(next, (*at)->Deadline());
                ++at;
            }
        }
        return static_cast<int>(std::chrono::ceil<std::chrono::milliseconds>(next - now).count());
    }

    CURLM* const _curl = curl_multi_init();
    std::mutex _mutex;
    std::vector<std::unique_ptr<HttpExchange>> _new;
    std::vector<std::unique_ptr<HttpExchange>> _running; // of the thread alone
    std::atomic<bool> _isStopping = false;
    std::thread _thread{[this] { Run(); }};
};

} // namespace

Async<HttpResponse> Http::Send(HttpRequest request, CancellationToken cancellation) {
    cancellation.ThrowIfCancellationRequested();
    auto exchange = std::make_unique<HttpExchange>(std::move(request), cancellation);
    const CancellationRegistration wakeUp = cancellation.Register([] { Network::Get().Wake(); });
    Async<HttpResponse> answer = exchange->Task();
    Network::Get().Start(std::move(exchange));
    co_return co_await std::move(answer);
}

String FindHeader(const List<HttpHeader>& headers, const String& name) {
    for (const HttpHeader& header : headers)
        if (curl_strequal(header.name.CString(), name.CString())) return header.value;
    return {};
}

} // namespace Engine
