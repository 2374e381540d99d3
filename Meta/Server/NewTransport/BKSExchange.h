#pragma once
#include "Net/Http.h"

// How the game talks with its backend: each command is a POST to a path of its own.
namespace Kvd::NewTransport {

// The most bytes of an answer, decoded.
constexpr int64_t LargestAnswer = 16 << 20;

// Refusals that have a meaning of their own, whichever request they answer.
enum StatusCodes : int32_t {
    Refused = 400, // by the rules of the backend
    InvalidSession = 406,
    ContentUpdate = 409,
    TooManyRequests = 429,
    Maintenance = 509
};

// The backend answered, but not with 200.
struct BKSResponseException : Exception {
    BKSResponseException(String message, int32_t statusCode) : Exception(std::move(message)), statusCode(statusCode) {}

    int32_t statusCode;
};

// Sets a header, in place of one with this name if there is one.
void SetHeader(List<HttpHeader>& headers, const String& name, const String& value);

// The address of a command below that of the backend.
String CommandUrl(const String& backendUrl, const String& command);

// What was sent or answered, for messages and the log. Credentials show as ***, wherever they are repeated.
String ToText(const HttpRequest& request);
String ToText(const HttpResponse& answer, const List<HttpHeader>& requestHeaders);

} // namespace Kvd::NewTransport
