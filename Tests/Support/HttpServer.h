#pragma once
#include "Net/Http.h"
#include "Types/Map.h"

#include <condition_variable>
#include <deque>
#include <thread>

struct bio_st; // OpenSSL's header declares a type UI, which is a namespace in the game

namespace Tests {

class ServerCertificate;

// An HTTP server on this machine that answers as a test tells it:
//
//   HttpServer server;
//   server.Answer("/hello", {.body = "Hi!"});
//   const Async<HttpResponse> answer = Http::Send({.url = server.Url("/hello")});
//   EXPECT_EQ(server.TakeRequest().method, "GET");
//
// Other paths get a 404. Each connection has a thread of its own, and handlers are called there.
class HttpServer {
public:
    enum class Security { None, Tls };
    using Handler = std::function<HttpResponse(const HttpRequest&)>;

    explicit HttpServer(Security security = Security::None);
    HttpServer(const HttpServer&) = delete;
    ~HttpServer();

    String Url(const String& path) const;
    // What a client has to trust to speak TLS with this server.
    const String& CertificateAuthority() const;

    // With a header "Transfer-Encoding" the body is sent in chunks.
    void Answer(const String& path, HttpResponse response);
    void Answer(const String& path, Handler handler);
    // For the paths that have no answer of their own. The connection is closed after each; a status of 0 sends nothing.
    void AnswerOthers(Handler handler);
    // Sends these bytes as they are and closes the connection: for answers that are cut short, or no HTTP.
    void AnswerRaw(const String& path, std::string bytes);

    // Keeps back the last bytes of the answers of this path, all of them unless told otherwise, until Release.
    void Hold(const String& path, size_t lastBytes = SIZE_MAX);
    void Release(const String& path) { Hold(path, 0); }

    // The next request in order of arrival; waits for it. Its url is the path with the query.
    HttpRequest TakeRequest();
    // How many have come and were not taken.
    size_t RequestCount();

private:
    struct Route {
        std::function<std::string(const HttpRequest&)> write; // the answer's bytes
        bool closes = false;
        size_t heldBytes = 0;
    };

    void Accept();
    void Serve(bio_st* client);
    // False when the connection should end.
    bool AnswerNext(bio_st* client);
    Route FindRoute(const String& path);
    void SetAnswer(const String& path, std::function<std::string(const HttpRequest&)> write, bool closes);
    void Record(HttpRequest request);
    void WaitForRelease(const String& path);

    std::unique_ptr<const ServerCertificate> _certificate;
    bio_st* const _listener;

    std::mutex _mutex;
    std::condition_variable _changed;
    Map<String, Route> _routes;
    Route _others;
    std::deque<HttpRequest> _requests;
    std::vector<int> _clients; // their sockets
    bool _isEnding = false;
    std::vector<std::thread> _serving;
    std::thread _accepting;
};

} // namespace Tests
