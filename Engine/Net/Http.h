#pragma once
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"
#include "Types/Bytes.h"
#include "Types/List.h"

namespace Engine {

struct HttpHeader {
    String name, value;
};

// Returns the first value of a header, ignoring case, or an absent string.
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
    // Called on the main thread with the bytes received, before decoding, and their total if it is known.
    std::function<void(int64_t received, std::optional<int64_t> total)> progress;

    // Certificate (PEM) of an authority that is trusted besides the system's.
    String certificateAuthority;
};

struct HttpResponse {
    int32_t status = 200;
    String reason;
    List<HttpHeader> headers;
    Bytes body;
};

// Thrown when no complete response arrived. The message names the address without its possibly secret parts.
struct HttpException : Exception {
    enum class Kind : uint8_t { Timeout, Connection, Certificate, Protocol, TooLarge, Decoding };

    HttpException(Kind kind, String message) : Exception(std::move(message)), kind(kind) {}

    Kind kind;
};

namespace Http {

// Returns any response, whatever its status. Throws an HttpException without one, and an ArgumentException for an
// invalid request. Sink and progress are not called after the task has ended.
Async<HttpResponse> Send(HttpRequest request, CancellationToken cancellation = {});

} // namespace Http

} // namespace Engine
