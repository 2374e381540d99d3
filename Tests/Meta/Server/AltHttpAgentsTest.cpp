#include "Server/NewTransport/AltHttpAgents.h"

#include "Server/NewTransport/BKSExchange.h"
#include "TestGame/Backend.h"
#include "Text/Format.h"

namespace Kvd::Test {

using namespace Fyr::Meta::Protocol;

TEST_F(Backend, AnswersWhoeverAsksWithoutTheQueue) {
    const String nowhere = server.Url("/nowhere"), silent = server.Url("/silent"), nobody = "http://127.0.0.1:1/";
    server.Answer("/twice", HttpResponse{.headers = {{"Color", "red"}, {"color", "blue"}}});
    server.Answer("/silent", HttpResponse());
    server.Hold("/silent");
    const auto ask = [&](IHttpAgent& agent, const char* method, const String& url) {
        const auto answer = agent.SendHttpRequest(
            {.method = method, .url = url, .timeout = std::chrono::milliseconds(url == silent ? 20 : 0)});
        Wait(answer);
        if (answer.IsFaulted()) return ErrorText(answer.Error());
        const HttpResponseRecord& record = answer.Result();
        return Format("{0} {1}", record.status, record.error ? ErrorText(record.error) : String("fine"));
    };
    AltHttpAgent alt;
    WebRequestAgent web;
    const struct {
        IHttpAgent& agent;
        const char* method;
        String url;
        const char* answer;
    } cases[] = {
        {alt, "GET", nowhere, "NotSupported"},
        {alt, "POST", nowhere, "404 fine"},
        {alt, "POST", server.Url("/twice"), "red,blue"},
        {alt, "POST", nobody, "HttpException"},
        {web, "GET", server.Url("/twice"), "200 fine"},
        {web, "GET", nowhere, "404 Engine::HttpException"},
        {web, "GET", nobody, "0 Engine::HttpException"},
        {web, "GET", silent, "Engine::HttpException"},
    };
    for (const auto& [agent, method, url, answer] : cases) {
        const String given = ask(agent, method, url);
        EXPECT_TRUE(url == silent ? given.StartsWith(answer) : given.Contains(answer)) << given.CString();
    }
}

TEST(BKSExchange, ShowsRequestsWithoutTheirSecrets) {
    EXPECT_EQ(NewTransport::ToText({.method = "POST",
                  .url = "https://game.test/auth?fast",
                  .headers = {{"login-id", "me"}, {"locale", "en"}},
                  .body = "I am me"}),
        "POST /auth?fast HTTP\nlogin-id: ***\nlocale: en\n\nI am ***");
}

} // namespace Kvd::Test
