#include "Support/HttpServer.h"
#include "Support/WaitFor.h"

#include <openssl/bio.h>

#include <random>

using namespace Tests;
using namespace std::chrono_literals;
using namespace std::string_literals;
using Failure = HttpException::Kind;

namespace {

// The letter "a" a thousand times.
const std::string gzipped = "\x1f\x8b\x08\0\0\0\0\0\x02\x03KL\x1c\x05\xa3`\x14\x0cw\0\0\x03\xda"
                            "8\x9a\xe8\x03\0\0"s;
const std::string deflated = "x\x9cKL\x1c\x05\xa3`\x14\x0cw\0\0\xf9\xd8z\xf8"s;
const std::string brotli = "\x1b\xe7\x03\xf8%\xc2\xa2\xb1@ 4";

Async<HttpResponse> Fetch(HttpRequest request) {
    const Async<HttpResponse> answer = Http::Send(std::move(request));
    EXPECT_FALSE(answer.IsCompleted());
    WaitFor(answer);
    return answer;
}

void ExpectFailure(HttpRequest request, Failure kind) {
    const String url = request.url;
    try {
        (void)Fetch(std::move(request)).Result();
        ADD_FAILURE() << url.CString() << " gave an answer";
    } catch (const HttpException& error) {
        EXPECT_EQ(error.kind, kind) << error.what();
    }
}

} // namespace

TEST(Http, SendsWhatItIsGivenAndReturnsTheWholeAnswer) {
    HttpServer server;
    server.Answer("/save", {.status = 503,
                               .reason = "Not Now",
                               .headers = {{"X-Two", "1"}, {"x-two", "2"}, {"None", ""}},
                               .body = "a\0b"s});
    const Async<HttpResponse> answer = Fetch({.method = "POST",
        .url = server.Url("/save?slot=1"),
        .headers = {{"toKen", ""}, {"Many", "one"}, {"Many", "two"}, {"Accept", "text/x"}},
        .body = "c\0d"s});

    const HttpRequest request = server.TakeRequest();
    EXPECT_EQ(request.method, "POST");
    EXPECT_EQ(request.url, "/save?slot=1");
    EXPECT_EQ(request.body, "c\0d"s);
    String headers = "";
    for (const auto& [name, value] : request.headers)
        if (name != "Host" && name != "Accept-Encoding") headers = headers + name + "=" + value + " ";
    EXPECT_EQ(headers, "toKen= Many=one Many=two Accept=text/x Content-Length=3 ");

    const HttpResponse& response = answer.Result();
    EXPECT_EQ(response.status, 503);
    EXPECT_EQ(response.reason, "Not Now");
    EXPECT_EQ(response.body, "a\0b"s);
    ASSERT_EQ(response.headers.Count(), 4);
    EXPECT_EQ(response.headers[1].name, "x-two");
    EXPECT_EQ(response.headers[1].value, "2");
    EXPECT_EQ(FindHeader(response.headers, "X-TWO"), "1");
    EXPECT_EQ(FindHeader(response.headers, "none"), "");
    EXPECT_EQ(FindHeader(response.headers, "nowhere"), nullptr);
}

TEST(Http, AsksForTheHeadAlone) {
    HttpServer server;
    server.Answer("/file", {.headers = {{"ETag", "W/\"7\""}}, .body = "12345"});
    const Async<HttpResponse> answer = Fetch({.method = "HEAD", .url = server.Url("/file")});
    EXPECT_EQ(FindHeader(answer.Result().headers, "ETag"), "W/\"7\"");
    EXPECT_EQ(FindHeader(answer.Result().headers, "Content-Length"), "5");
    EXPECT_EQ(answer.Result().body, "");
    EXPECT_EQ(FindHeader(server.TakeRequest().headers, "Accept-Encoding"), nullptr) << "it is the file's own size";
}

TEST(Http, DecodesBodiesUpToTheLimit) {
    HttpServer server;
    for (const auto& [encoding, body] :
        {std::pair("gzip", gzipped), std::pair("deflate", deflated), std::pair("br", brotli)}) {
        server.Answer(
            "/", {.headers = {{"Content-Encoding", encoding}, {"Transfer-Encoding", "chunked"}}, .body = body});
        const HttpHeader accept{"Accept-Encoding", encoding};
        EXPECT_EQ(Fetch({.url = server.Url("/"), .headers = {accept}}).Result().body, std::string(1000, 'a'));
        ExpectFailure({.url = server.Url("/"), .bodyLimit = 999}, Failure::TooLarge);
    }
    server.Answer("/twice", {.headers = {{"Content-Encoding", "gzip, gzip"}}, .body = gzipped});
    ExpectFailure({.url = server.Url("/twice")}, Failure::Decoding);
    server.Answer("/thrice", {.headers = {{"content-encoding", "gzip"}, {"Content-Encoding", "br"}}, .body = gzipped});
    ExpectFailure({.url = server.Url("/thrice")}, Failure::Decoding);
    server.Answer("/wrong", {.headers = {{"Content-Encoding", "gzip"}}, .body = "no gzip at all"});
    ExpectFailure({.url = server.Url("/wrong")}, Failure::Decoding);
}

TEST(Http, TellsApartWhyThereIsNoAnswer) {
    const std::pair<std::string, Failure> cases[] = {
        {"", Failure::Connection},
        {"HTTP/1.1 200 OK\r\nContent-Le", Failure::Connection},
        {"HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhalf", Failure::Connection},
        {"HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n9\r\nhalf", Failure::Connection},
        {"220 mail.example ready\r\n", Failure::Protocol},
        {"HTTP/1.1 200 OK\r\nContent-Length: many\r\n\r\n", Failure::Protocol},
        {"HTTP/1.1 200 OK\r\nEndless: " + std::string(200000, 'x'), Failure::TooLarge},
    };
    HttpServer server;
    for (const auto& [bytes, kind] : cases) {
        SCOPED_TRACE(bytes.substr(0, 80));
        server.AnswerRaw("/", bytes);
        ExpectFailure({.url = server.Url("/")}, kind);
    }
}

TEST(Http, FailsWithoutAServerAndKeepsSecretsOutOfTheText) {
    const String url = HttpServer().Url("/path"); // gone again at once
    const Async<HttpResponse> answer = Fetch({.url = url.Replace("//", "//me:secret@") + "?key=secret#secret",
        .headers = {{"token", "secret"}},
        .body = "secret"});
    try {
        (void)answer.Result();
        ADD_FAILURE();
    } catch (const HttpException& error) {
        EXPECT_EQ(error.kind, Failure::Connection);
        EXPECT_EQ(error.Message(), "Cannot connect to destination host: " + url);
    }
}

TEST(Http, RefusesWhatWouldWriteMoreThanOneRequest) {
    const auto expectRefused = [](HttpRequest request) {
        EXPECT_THROW((void)Http::Send(std::move(request)).Result(), ArgumentException);
    };
    const String url = "http://127.0.0.1:1/";
    for (const String& text :
        {String("a\r\nb: c"), String("a\n"), String("a\rb"), String(std::string_view("a\0b", 3))}) {
        expectRefused({.url = url, .headers = {{"name", text}}});
        expectRefused({.url = url, .headers = {{text, "value"}}});
        expectRefused({.method = text, .url = url});
        expectRefused({.url = url + text});
    }
    for (const char* name : {"", "a:b", "a b", "content-length", "Transfer-Encoding"})
        expectRefused({.url = url, .headers = {{name, "0"}}});
    for (const char* other : {"", "127.0.0.1/", "file:///etc/passwd", "ftp://127.0.0.1/", "http://"})
        expectRefused({.url = other});
}

TEST(Http, EndsWhenALimitOfTimeIsReached) {
    HttpServer server;
    server.Answer("/slow", {.body = "12345"});
    server.Hold("/slow");
    ExpectFailure({.url = server.Url("/slow"), .timeout = 20ms}, Failure::Timeout);
    server.Hold("/slow", 2);
    ExpectFailure({.url = server.Url("/slow"), .idleTimeout = 20ms}, Failure::Timeout);

    const std::unique_ptr<BIO, int (*)(BIO*)> silent(BIO_new_accept("127.0.0.1:0"), BIO_free);
    ASSERT_EQ(BIO_do_accept(silent.get()), 1);
    const String url = String("https://127.0.0.1:") + BIO_get_accept_port(silent.get());
    ExpectFailure({.url = url, .connectTimeout = 20ms}, Failure::Timeout);
}

TEST(Http, CancelsAtOnceAndLeavesOthersAlone) {
    HttpServer server;
    server.Answer("/held", {.body = "12345"});
    server.Hold("/held", 2);
    CancellationSource source;
    const Async<HttpResponse> cancelled = Http::Send({.url = server.Url("/held")}, source.Token());
    const Async<HttpResponse> other = Http::Send({.url = server.Url("/held")});
    server.TakeRequest();
    server.TakeRequest();
    source.Cancel();
    WaitFor(cancelled);
    EXPECT_TRUE(cancelled.IsCanceled());
    EXPECT_FALSE(other.IsCompleted());
    server.Release("/held");
    WaitFor(other);
    EXPECT_EQ(other.Result().body, "12345");

    EXPECT_TRUE(Http::Send({.url = server.Url("/never")}, source.Token()).IsCanceled());
    EXPECT_EQ(server.RequestCount(), 0);
}

TEST(Http, StreamsABodyAndTellsTheProgress) {
    HttpServer server;
    const std::string body(300000, 'x');
    server.Answer("/file", {.body = body});
    server.Hold("/file", 100000);
    std::string written;
    int64_t last = 0;
    const auto note = [&](int64_t received, std::optional<int64_t> total) {
        EXPECT_TRUE(MainThread::IsCurrent());
        EXPECT_EQ(total, 300000);
        EXPECT_GE(received, last);
        last = received;
        if (received == 200000) server.Release("/file");
    };
    const Async<HttpResponse> answer = Fetch(
        {.url = server.Url("/file"), .sink = [&](std::string_view piece) { written += piece; }, .progress = note});
    EXPECT_EQ(answer.Result().body, "");
    EXPECT_EQ(written, body);
    EXPECT_EQ(last, 300000);
    EXPECT_EQ(FindHeader(server.TakeRequest().headers, "Accept-Encoding"), nullptr);

    const auto full = [](std::string_view) { throw IOException("The disk is full."); };
    EXPECT_THROW((void)Fetch({.url = server.Url("/file"), .sink = full}).Result(), IOException);
    EXPECT_EQ(Fetch({.url = server.Url("/nowhere"), .sink = full}).Result().status, 404) << "no file, nothing to write";
}

TEST(Http, FollowsTheServerOnlyWhereItIsAllowedAndSafe) {
    HttpServer server, other;
    other.Answer("/end", {.body = "other"});
    server.Answer("/end", {.body = "same"});
    const auto lead = [&](const String& path, const String& to) {
        server.Answer(path, {.status = 302, .headers = {{"Location", to}}, .body = "elsewhere"});
    };
    const auto follow = [&](const String& url, const String& method = "GET") {
        return Fetch({.method = method, .url = url, .headers = {{"token", "secret"}}, .followsRedirects = true});
    };
    lead("/here", "end");
    lead("/there", other.Url("/end"));
    lead("/round", "/round");
    lead("/file", "file:///etc/passwd");

    EXPECT_EQ(Fetch({.url = server.Url("/here")}).Result().status, 302);
    EXPECT_EQ(follow(server.Url("/here"), "POST").Result().status, 302);
    EXPECT_EQ(follow(server.Url("/file")).Result().status, 302);
    EXPECT_EQ(server.RequestCount(), 3);
    EXPECT_EQ(follow(server.Url("/round")).Result().status, 302);
    EXPECT_EQ(server.RequestCount(), 3 + 6);

    while (server.RequestCount()) server.TakeRequest();
    EXPECT_EQ(follow(server.Url("/here")).Result().body, "same");
    server.TakeRequest();
    EXPECT_EQ(FindHeader(server.TakeRequest().headers, "token"), "secret");
    EXPECT_EQ(follow(server.Url("/there").Replace("//", "//me:secret@")).Result().body, "other");
    const HttpRequest request = other.TakeRequest();
    EXPECT_EQ(FindHeader(request.headers, "token"), nullptr);
    EXPECT_EQ(FindHeader(request.headers, "Authorization"), nullptr);
    Fetch({.url = server.Url("/there"), .followsRedirects = true, .sink = [](std::string_view) {}}).Result();
    EXPECT_EQ(FindHeader(other.TakeRequest().headers, "Accept-Encoding"), nullptr) << "files come uncompressed";
}

TEST(Http, SendsNothingTwiceOnAClosedConnection) {
    HttpServer server;
    server.Answer("/", HttpResponse());
    server.AnswerRaw("/buy", "");
    for (const char* body : {"", "gems"}) {
        Fetch({.url = server.Url("/")}).Result(); // which leaves its connection open
        server.TakeRequest();
        ExpectFailure({.method = "POST", .url = server.Url("/buy"), .body = body}, Failure::Connection);
        EXPECT_EQ(server.TakeRequest().method, "POST");
        EXPECT_EQ(server.RequestCount(), 0);
    }
}

TEST(Http, TrustsOnlyAKnownCertificateForTheRightHost) {
    HttpServer server(HttpServer::Security::Tls), plain;
    server.Answer("/", {.body = "private"});
    server.Answer("/down", {.status = 301, .headers = {{"Location", plain.Url("/")}}});
    const String& authority = server.CertificateAuthority();
    EXPECT_EQ(Fetch({.url = server.Url("/"), .certificateAuthority = authority}).Result().body, "private");
    ExpectFailure({.url = server.Url("/")}, Failure::Certificate);
    ExpectFailure({.url = server.Url("/").Replace("127.0.0.1", "localhost"), .certificateAuthority = authority},
        Failure::Certificate);
    EXPECT_EQ(Fetch({.url = server.Url("/down"), .followsRedirects = true, .certificateAuthority = authority})
                  .Result()
                  .status,
        301);
}

TEST(Http, AsksNoProxyForThisMachine) {
    HttpServer server;
    setenv("http_proxy", "http://127.0.0.1:1", 1);
    EXPECT_EQ(Fetch({.url = server.Url("/")}).Result().status, 404);
    unsetenv("http_proxy");
}

TEST(Http, SurvivesAnyAnswer) {
    const std::string whole[] = {
        "HTTP/1.1 200 OK\r\nContent-Length: 5\r\nETag: \"1\"\r\n\r\nhello",
        "HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n5\r\nhello\r\n0\r\nLate: 1\r\n\r\n",
        "HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Length: 29\r\n\r\n" + gzipped,
        "HTTP/1.1 100 Continue\r\n\r\nHTTP/1.1 302 Found\r\nLocation: /\r\nContent-Length: 0\r\n\r\n",
    };
    HttpServer server;
    std::minstd_rand random(1);
    int answers = 0;
    for (int i = 0; i < 200; i++) {
        std::string bytes = whole[i % std::size(whole)];
        for (uint32_t changes = random() % 4; changes > 0; changes--)
            bytes[random() % bytes.size()] = static_cast<char>(random());
        if (random() % 2) bytes.resize(random() % bytes.size());
        server.AnswerRaw("/", bytes);
        const Async<HttpResponse> answer = Fetch({.url = server.Url("/"), .timeout = 20s, .followsRedirects = true});
        try {
            answers += answer.Result().status != 0;
        } catch (const HttpException& error) {
            EXPECT_NE(error.kind, Failure::Timeout) << testing::PrintToString(bytes);
        }
    }
    EXPECT_GT(answers, 20);
    EXPECT_LT(answers, 180);
}

TEST(HttpDeathTest, LetsTheProgramEnd) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto leave = [] {
        HttpServer server;
        server.Hold("/");
        Http::Send({.url = server.Url("/")}).Detach();
        server.TakeRequest();
        std::exit(0);
    };
    EXPECT_EXIT(leave(), testing::ExitedWithCode(0), "");
}
