#include "Net/HttpExchange.h"

namespace Engine {

namespace {

constexpr int32_t MostRedirects = 5;

bool IsToken(const String& text) {
    const size_t other = text.View().find_first_not_of("!#$%&'*+-.^_`|~0123456789"
                                                       "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ");
    return !text.IsNullOrEmpty() && other == std::string_view::npos;
}

// A header as curl takes it. None may end its line or say where the request ends: what follows would be read as a
// request of its own.
String HeaderLine(const HttpHeader& header) {
    const std::string_view value = header.value;
    if (!IsToken(header.name) || curl_strequal(header.name.CString(), "Content-Length") ||
        curl_strequal(header.name.CString(), "Transfer-Encoding") ||
        value.find_first_of(std::string_view("\r\n\0", 3)) != value.npos)
        throw ArgumentException("A header can't be sent: its name or its value is not allowed.", "headers");
    const bool isBlank = value.find_first_not_of(" \t") == value.npos;
    return isBlank ? header.name + ";" : header.name + ": " + value;
}

HttpException Failure(CURLcode code, const String& address) {
    using Kind = HttpException::Kind;
    const auto failure = [&](Kind kind, const char* what) { return HttpException(kind, what + (": " + address)); };
    switch (code) {
    case CURLE_OPERATION_TIMEDOUT: return failure(Kind::Timeout, "Request timeout");
    case CURLE_COULDNT_RESOLVE_PROXY:
    case CURLE_COULDNT_RESOLVE_HOST:
    case CURLE_COULDNT_CONNECT: return failure(Kind::Connection, "Cannot connect to destination host");
    case CURLE_PEER_FAILED_VERIFICATION: return failure(Kind::Certificate, "The server's certificate is not trusted");
    case CURLE_UNSUPPORTED_PROTOCOL:
    case CURLE_WEIRD_SERVER_REPLY:
    case CURLE_HTTP2:
    case CURLE_HTTP2_STREAM: return failure(Kind::Protocol, "The server's answer is no valid HTTP");
#if LIBCURL_VERSION_NUM >= 0x080600
    case CURLE_TOO_LARGE: // what curl says of a header without end
#endif
    case CURLE_OUT_OF_MEMORY: // and older versions
    case CURLE_FILESIZE_EXCEEDED: return failure(Kind::TooLarge, "The server's answer is too large");
    case CURLE_BAD_CONTENT_ENCODING: return failure(Kind::Decoding, "The server's answer can't be decoded");
    default: return failure(Kind::Connection, curl_easy_strerror(code));
    }
}

} // namespace

HttpExchange::HttpExchange(HttpRequest request, CancellationToken cancellation)
    : _request(std::move(request)), _cancellation(std::move(cancellation)) {
    const auto address = WebAddress::Parse(_request.url);
    if (!address) throw ArgumentException("This is no web address.", "url");
    if (!IsToken(_request.method)) throw ArgumentException("This is no HTTP method.", "method");
    GoTo(*address);

    Set(CURLOPT_PRIVATE, this);
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_QUICK_EXIT, 1L); // don't wait for a host name that is no longer needed
    Set(CURLOPT_CONNECTTIMEOUT_MS, _request.connectTimeout.count());
    Set(CURLOPT_WRITEFUNCTION, Receive<&HttpExchange::TakeBody>);
    Set(CURLOPT_WRITEDATA, this);
    Set(CURLOPT_HEADERFUNCTION, Receive<&HttpExchange::TakeHeader>);
    Set(CURLOPT_HEADERDATA, this);
    Set(CURLOPT_SUPPRESS_CONNECT_HEADERS, 1L);
    Set(CURLOPT_XFERINFOFUNCTION, NoteProgress);
    Set(CURLOPT_XFERINFODATA, this);
    Set(CURLOPT_NOPROGRESS, 0L);
    if (const String& pem = _request.certificateAuthority; !pem.IsNullOrEmpty()) {
        curl_blob authority{const_cast<char*>(pem.CString()), pem.View().size(), CURL_BLOB_NOCOPY};
        Set(CURLOPT_CAINFO_BLOB, &authority);
    }

    Set(CURLOPT_ACCEPT_ENCODING, ""); // curl decodes whatever it can
    SetHeaders();
    if (!_request.body.empty() || _request.method == "POST") {
        Set(CURLOPT_POSTFIELDSIZE_LARGE, _request.body.size());
        Set(CURLOPT_POSTFIELDS, _request.body.data());
    }
    if (_request.method == "HEAD") Set(CURLOPT_NOBODY, 1L);
    Set(CURLOPT_CUSTOMREQUEST, _request.method.CString());
    // On a kept connection that turns out to be closed curl sends all again, though the server may have had it.
    if (!IsSafe()) Set(CURLOPT_FRESH_CONNECT, 1L);
}

template<class T> void HttpExchange::Set(CURLoption option, T value) {
    if (curl_easy_setopt(_transfer.get(), option, value) != CURLE_OK)
        throw ArgumentException("The request can't be sent.", "request");
}

void HttpExchange::SetHeaders() {
    _headers.reset();
    // Files are requested uncompressed: otherwise their size and tag would be different.
    if (_request.method == "HEAD" || _request.sink) AddHeader("Accept-Encoding:");
    AddHeader("Expect:"); // by default, curl would add these two
    AddHeader("Content-Type:");
    for (const HttpHeader& header : _request.headers) AddHeader(HeaderLine(header));
    Set(CURLOPT_HTTPHEADER, _headers.get());
}

void HttpExchange::AddHeader(const String& line) {
    _headers.reset(curl_slist_append(_headers.release(), line.CString()));
}

void HttpExchange::GoTo(const WebAddress& address) {
    Set(CURLOPT_URL, address.url.CString());
    Set(CURLOPT_PROXY, address.isLoopback ? "" : nullptr); // as the environment says, but never for this machine
    _address = address;
}

// What curl calls while bytes move; no exception may pass through it.
template<void (HttpExchange::*Take)(std::string_view)>
size_t HttpExchange::Receive(char* bytes, size_t, size_t size, void* exchange) {
    HttpExchange& self = *static_cast<HttpExchange*>(exchange);
    try {
        (self.*Take)({bytes, size});
        return size;
    } catch (...) {
        self._error = std::current_exception();
        return CURL_WRITEFUNC_ERROR;
    }
}

void HttpExchange::TakeHeader(std::string_view line) {
    if (line.starts_with("HTTP/")) {
        const size_t code = line.find(' '), reason = line.find(' ', code + 1);
        _response.reason = reason < line.size() ? String(line.substr(reason)).Trim() : "";
        _response.headers.Clear();
        _isHeadWhole = false;
        return;
    }
    _isHeadWhole |= line == "\r\n" || line == "\n";
    const size_t colon = line.find(':');
    if (_isHeadWhole || colon == line.npos) return; // trailers after the body are ignored

    const String name = line.substr(0, colon);
    const String value = String(line.substr(colon + 1)).Trim();
    // One encoding within another could turn a few bytes into days of work.
    if (curl_strequal(name.CString(), "Content-Encoding") &&
        (value.Contains(",") || FindHeader(_response.headers, name) != nullptr))
        throw Failure(CURLE_BAD_CONTENT_ENCODING, _address.shown);
    _response.headers.Add({name, value});
}

void HttpExchange::TakeBody(std::string_view piece) {
    _bodySize += piece.size();
    if (_bodySize > _request.bodyLimit) throw Failure(CURLE_FILESIZE_EXCEEDED, _address.shown);
    if (_request.sink && Status() / 100 == 2)
        _request.sink(piece);
    else
        _response.body += piece;
}

int HttpExchange::NoteProgress(void* exchange, curl_off_t total, curl_off_t received, curl_off_t, curl_off_t sent) {
    HttpExchange& self = *static_cast<HttpExchange*>(exchange);
    if (std::exchange(self._moved, received + sent) != received + sent) self._lastMove = Clock::now();
    self._total = total;
    if (self._received.exchange(received) != received && self._request.progress &&
        !self._isProgressPosted.exchange(true))
        MainThread::Post([&self] {
            self._isProgressPosted = false;
            const int64_t total = self._total;
            self._request.progress(self._received, total > 0 ? std::optional(total) : std::nullopt);
        });
    return 0;
}

HttpExchange::Clock::time_point HttpExchange::Deadline() const {
    const auto after = [](Clock::time_point start, std::chrono::milliseconds limit) {
        return limit.count() ? start + limit : Clock::time_point::max();
    };
    return std::min(after(_started, _request.timeout), after(_lastMove, _request.idleTimeout));
}

bool HttpExchange::IsOver(Clock::time_point now) const {
    return _outcome || now >= Deadline() || _cancellation.IsCancellationRequested();
}

bool HttpExchange::EndTransfer(CURLcode outcome) {
    if (outcome == CURLE_OK && !_isHeadWhole) outcome = CURLE_GOT_NOTHING; // curl takes half a head for a whole one
    if (outcome == CURLE_OK && FollowRedirect()) return true;
    _outcome = outcome;
    return false;
}

bool HttpExchange::IsSafe() const {
    return (_request.method == "GET" || _request.method == "HEAD") && _request.body.empty();
}

bool HttpExchange::FollowRedirect() {
    const char* target = nullptr;
    curl_easy_getinfo(_transfer.get(), CURLINFO_REDIRECT_URL, &target);
    if (!target || !_request.followsRedirects || !IsSafe() || _redirects == MostRedirects) return false;
    const auto next = WebAddress::Parse(target);
    if (!next || (_address.isSecure && !next->isSecure)) return false;
    if (next->origin != _address.origin) { // the caller's headers, such as a token, are for the first server alone
        _request.headers.Clear();
        SetHeaders();
    }
    GoTo(*next);
    _redirects++;
    _response.body.clear();
    _bodySize = 0;
    return true;
}

int32_t HttpExchange::Status() const {
    long status = 0;
    curl_easy_getinfo(_transfer.get(), CURLINFO_RESPONSE_CODE, &status);
    return static_cast<int32_t>(status);
}

void HttpExchange::Finish() {
    if (_cancellation.IsCancellationRequested()) {
        _completion.SetCanceled();
    } else if (_error) {
        _completion.SetError(_error);
    } else if (_outcome != CURLE_OK) {
        const CURLcode code = _outcome.value_or(CURLE_OPERATION_TIMEDOUT);
        _completion.SetError(std::make_exception_ptr(Failure(code, _address.shown)));
    } else {
        _response.status = Status();
        _completion.SetResult(std::move(_response));
    }
}

} // namespace Engine
