#include "Support/HttpServer.h"

#include "Support/ServerCertificate.h"

#include <sys/socket.h>

#include <csignal>

namespace Tests {

namespace {

std::string ReadLine(BIO* client) {
    std::string line;
    for (char c; BIO_read(client, &c, 1) == 1 && c != '\n';)
        if (c != '\r') line += c;
    return line;
}

// Without a method when the client has gone.
HttpRequest ReadRequest(BIO* client) {
    const std::string start = ReadLine(client);
    const size_t url = start.find(' ') + 1, version = start.rfind(' ');
    if (url == 0) return {.method = ""};
    HttpRequest request{.method = start.substr(0, url - 1), .url = start.substr(url, version - url)};
    for (std::string line; !(line = ReadLine(client)).empty();) {
        const size_t colon = line.find(':');
        request.headers.Add({line.substr(0, colon), String(line.substr(colon + 1)).Trim()});
    }
    request.body.resize(strtoul(FindHeader(request.headers, "Content-Length").CString(), nullptr, 10));
    size_t size = 0;
    for (size_t got; size < request.body.size(); size += got)
        if (!BIO_read_ex(client, &request.body[size], request.body.size() - size, &got)) return {.method = ""};
    return request;
}

std::string ToBytes(const HttpResponse& response, const HttpRequest& request) {
    std::string bytes = "HTTP/1.1 " + std::to_string(response.status) + " " + response.reason.CString() + "\r\n";
    for (const auto& [name, value] : response.headers) bytes += (name + ": " + value + "\r\n").View();
    std::string body = response.body;
    if (FindHeader(response.headers, "Transfer-Encoding") != nullptr) {
        char size[20];
        snprintf(size, sizeof size, "%zx\r\n", body.size());
        body = (body.empty() ? "" : size + body + "\r\n") + "0\r\n\r\n";
    } else if (FindHeader(response.headers, "Content-Length") == nullptr) {
        bytes += "Content-Length: " + std::to_string(body.size()) + "\r\n";
    }
    return bytes + "\r\n" + (request.method == "HEAD" ? "" : body);
}

} // namespace

HttpServer::HttpServer(Security security)
    : _certificate(security == Security::Tls ? std::make_unique<ServerCertificate>() : nullptr),
      _listener(BIO_new_accept("127.0.0.1:0")) {
    if (BIO_do_accept(_listener) <= 0)
        throw IOException("The test server can't listen."); // the first call only listens
    _accepting = std::thread([this] { Accept(); });
}

HttpServer::~HttpServer() {
    {
        const std::lock_guard lock(_mutex);
        _isEnding = true;
        for (const int client : _clients) shutdown(client, SHUT_RDWR);
    }
    _changed.notify_all();
    shutdown(BIO_get_fd(_listener, nullptr), SHUT_RDWR);
    _accepting.join();
    for (std::thread& serving : _serving) serving.join();
    BIO_free(_listener);
}

String HttpServer::Url(const String& path) const {
    return String(_certificate ? "https" : "http") + "://127.0.0.1:" + BIO_get_accept_port(_listener) + path;
}

const String& HttpServer::CertificateAuthority() const { return _certificate->Pem(); }

void HttpServer::Answer(const String& path, HttpResponse response) {
    const auto shared = std::make_shared<const HttpResponse>(std::move(response));
    SetAnswer(path, [shared](const HttpRequest& request) { return ToBytes(*shared, request); }, false);
}

void HttpServer::Answer(const String& path, Handler handler) {
    SetAnswer(path, [handler = std::move(handler)](const HttpRequest& request) {
        return ToBytes(handler(request), request);
    }, false);
}

void HttpServer::AnswerOthers(Handler handler) {
    const std::lock_guard lock(_mutex);
    _others.closes = true;
    _others.write = [handler = std::move(handler)](const HttpRequest& request) {
        HttpResponse response = handler(request);
        response.headers.Add({"Connection", "close"});
        return response.status == 0 ? "" : ToBytes(response, request);
    };
}

void HttpServer::AnswerRaw(const String& path, std::string bytes) {
    SetAnswer(path, [bytes = std::move(bytes)](const HttpRequest&) { return bytes; }, true);
}

void HttpServer::SetAnswer(const String& path, std::function<std::string(const HttpRequest&)> write, bool closes) {
    const std::lock_guard lock(_mutex);
    Route& route = _routes.GetOrAdd(path);
    route.write = std::move(write);
    route.closes = closes;
}

void HttpServer::Hold(const String& path, size_t lastBytes) {
    const std::lock_guard lock(_mutex);
    _routes.GetOrAdd(path).heldBytes = lastBytes;
    _changed.notify_all();
}

HttpRequest HttpServer::TakeRequest() {
    std::unique_lock lock(_mutex);
    if (!_changed.wait_for(lock, std::chrono::seconds(20), [this] { return !_requests.empty(); }))
        throw TimeoutException("No request came.");
    HttpRequest request = std::move(_requests.front());
    _requests.pop_front();
    return request;
}

size_t HttpServer::RequestCount() {
    const std::lock_guard lock(_mutex);
    return _requests.size();
}

void HttpServer::Accept() {
    // A client that went away must not end the tests.
    sigset_t all;
    sigfillset(&all);
    pthread_sigmask(SIG_BLOCK, &all, nullptr);
    while (BIO_do_accept(_listener) > 0) {
        BIO* const client = BIO_pop(_listener);
        const int socket = BIO_get_fd(client, nullptr);
        const std::lock_guard lock(_mutex);
        if (_isEnding) shutdown(socket, SHUT_RDWR);
        _clients.push_back(socket);
        _serving.emplace_back([this, client] { Serve(client); });
    }
}

void HttpServer::Serve(BIO* client) {
    const int socket = BIO_get_fd(client, nullptr);
    if (_certificate) client = BIO_push(BIO_new_ssl(_certificate->Context(), 0), client);
    client = BIO_push(BIO_new(BIO_f_buffer()), client);
    while (AnswerNext(client)) {
    }
    {
        const std::lock_guard lock(_mutex);
        std::erase(_clients, socket);
    }
    BIO_free_all(client);
}

bool HttpServer::AnswerNext(BIO* client) {
    HttpRequest request = ReadRequest(client);
    if (request.method == "") return false;
    const String path = request.url.Split("?")[0];
    const Route route = FindRoute(path);
    const std::string bytes = route.write ? route.write(request) : ToBytes({.status = 404}, request);
    const size_t held = std::min(route.heldBytes, bytes.size());
    Record(std::move(request));

    BIO_write(client, bytes.data(), static_cast<int>(bytes.size() - held));
    BIO_flush(client);
    if (held) {
        WaitForRelease(path);
        BIO_write(client, bytes.data() + bytes.size() - held, static_cast<int>(held));
        BIO_flush(client);
    }
    return !route.closes;
}

HttpServer::Route HttpServer::FindRoute(const String& path) {
    const std::lock_guard lock(_mutex);
    const Route& own = _routes.GetOrAdd(path);
    return own.write ? own : Route{_others.write, _others.closes, own.heldBytes};
}

void HttpServer::Record(HttpRequest request) {
    const std::lock_guard lock(_mutex);
    _requests.push_back(std::move(request));
    _changed.notify_all();
}

void HttpServer::WaitForRelease(const String& path) {
    std::unique_lock lock(_mutex);
    _changed.wait(lock, [&] { return _isEnding || _routes.Get(path).heldBytes == 0; });
}

} // namespace Tests
