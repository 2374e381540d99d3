#pragma once
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"
#include "Types/Bytes.h"
#include "Types/List.h"

namespace Engine {

struct HttpHeader {
    String name, value;
};

// The first value under this name, whatever the case of its letters; absent without one.
String FindHeader(const List<HttpHeader>& headers, const String& name);

struct HttpRequest {
    String method = "GET";
    String url; // http or https
    List<HttpHeader> headers;
    Bytes body;

    // How long the whole exchange, the connecting, and a pause without a byte in either direction may take. Zero is no
    // limit.
    std::chrono::milliseconds timeout{0}, connectTimeout{0}, idleTimeout{0};
    // The largest body that is accepted, in decoded bytes.
    int64_t bodyLimit = 64 << 20;
    // Lets a GET or HEAD follow the server to other addresses, a few times. Only the first server sees the headers.
    bool followsRedirects = false;

    // Takes the body of an answer with a status from 200 to 299, piece by piece, on the network's thread. What it
    // throws ends the exchange.
    std::function<void(std::string_view piece)> sink;
    // Is told on the main thread how many bytes have come, as they were sent, and how many there are, if known.
    std::function<void(int64_t received, std::optional<int64_t> total)> progress;

    // Another authority that is trusted besides the system's: its certificate as PEM.
    String certificateAuthority;
};

struct HttpResponse {
    int32_t status = 200;
    String reason;
    List<HttpHeader> headers;
    Bytes body;
};

// There was no answer, or not a whole one. The text names the address, but nothing in it that may be secret.
struct HttpException : Exception {
    enum class Kind : uint8_t { Timeout, Connection, Certificate, Protocol, TooLarge, Decoding };

    HttpException(Kind kind, String message) : Exception(std::move(message)), kind(kind) {}

    Kind kind;
};

namespace Http {

// Any answer is a result, whatever its status; only without one is there an HttpException. A request that is not
// valid is an ArgumentException. When the task has ended, sink and progress are not called any more.
Async<HttpResponse> Send(HttpRequest request, CancellationToken cancellation = {});

} // namespace Http

} // namespace Engine
