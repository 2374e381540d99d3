#include "Server/NewTransport/BKSMessenger.h"

#include "Support/ExpectedLog.h"
#include "TestGame/Backend.h"

namespace Kvd::Test {

using BKSMessengers = Backend;

TEST_F(BKSMessengers, GiveEachStatusItsMeaning) {
    const Tests::ExpectedLog log{"Failed request command"};
    std::vector<Reply> longBusy(20, {429});
    longBusy.push_back({200, "[1,2]"});
    const struct {
        std::vector<Reply> replies;
        size_t requests;
        const char* error;
    } cases[] = {
        {{{429}}, 13, "Fatal error, BKS "}, // at the start alone
        {{{200, "[1,2]"}}, 1, ""},
        {{{500}, {599}, {200, "[1,2]"}}, 3, ""},
        {{{503}}, 3, "Required retry (left: 0), BKS "},
        {longBusy, 21, ""},
        {{{403, Token}}, 1, "Not authenticated, BKS "},
        {{{404}}, 1, "Fatal error, BKS "},
        {{{302}}, 1, "Fatal error, BKS "},
        {{{200, "{"}}, 3, "JSON"},
    };
    for (const auto& [replies, requests, error] : cases) {
        SCOPED_TRACE(replies[0].status);
        token->token.value(Token);
        Answer("command", replies);
        const auto sent = Send("command");
        Wait(sent);
        EXPECT_TRUE(ErrorOf(sent).Contains(error)) << ErrorOf(sent).CString();
        EXPECT_FALSE(ErrorOf(sent).Contains("secret"));
        EXPECT_EQ(sent.IsFaulted(), *error != '\0');
        EXPECT_EQ(token->token.value().IsNull(), replies[0].status == 403);

        ASSERT_EQ(server.RequestCount(), requests);
        Set<String> marks;
        for (size_t i = 0; i < requests; i++) {
            const HttpRequest request = server.TakeRequest();
            EXPECT_EQ(request.method + request.body, "POST[7]");
            EXPECT_EQ(FindHeader(request.headers, "token"), Token);
            marks.Add(FindHeader(request.headers, "passthrough"));
        }
        EXPECT_EQ(marks.Count(), 1);
    }
}

TEST_F(BKSMessengers, SendOneAfterTheOther) {
    for (const char* command : {"a", "b", "c", "d"}) Answer(command, {{200, "[]"}});
    server.Hold("/a");
    CancellationSource stop;
    const auto a = Send("a"), b = Send("b", stop.Token()), c = Send("c");
    EXPECT_EQ(server.TakeRequest().url, "/a");
    stop.Cancel();
    EXPECT_EQ(server.RequestCount(), 0);
    server.Release("/a");
    Wait(c);
    EXPECT_TRUE(a.IsCompleted() && !a.IsFaulted());
    EXPECT_TRUE(b.IsCanceled());
    EXPECT_FALSE(c.IsFaulted());
    EXPECT_EQ(server.TakeRequest().url, "/c");

    server.Hold("/d");
    const auto d = Send("d"), waiting = Send("c");
    EXPECT_EQ(server.TakeRequest().url, "/d");
    messenger->Dispose();
    EXPECT_TRUE(d.IsFaulted() && waiting.IsFaulted());
    EXPECT_THROW((void)Send("c"), ObjectDisposedException);
    server.Release("/d");
}

TEST_F(BKSMessengers, FailWhenThereIsNoAnswer) {
    const Tests::ExpectedLog log{"Failed request cut", "Failed request silent", "Failed request slow"};
    server.AnswerRaw("/cut", "HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\n[1");
    server.AnswerRaw("/silent", "");
    for (const char* command : {"cut", "silent"}) {
        const auto sent = Send(command);
        Wait(sent);
        EXPECT_TRUE(sent.IsFaulted());
        EXPECT_EQ(server.RequestCount(), 3);
        while (server.RequestCount()) server.TakeRequest();
    }
    Answer("slow", {{}});
    server.Hold("/slow");
    messenger = std::make_shared<NewTransport::BKSMessenger>(
        NewTransport::BKSSettings{.url = server.Url(""), .howManyTries = 2, .timeout = std::chrono::milliseconds(50)},
        json, token);
    const auto sent = Send("slow");
    Wait(sent);
    EXPECT_TRUE(ErrorOf(sent).Contains("timeout")) << ErrorOf(sent).CString();
    server.Release("/slow");
}

TEST_F(BKSMessengers, GoOnAfterAnyError) {
    const Tests::ExpectedLog log{"std::bad_alloc"};
    struct Memory final : JSON::JSONCodec {
        using IJSON::Encode;
        std::string Encode(const Type& type, const void* value) override {
            return isFull ? throw std::bad_alloc() : JSONCodec::Encode(type, value);
        }
        bool isFull = true;
    };
    const auto memory = std::make_shared<Memory>();
    messenger =
        std::make_shared<NewTransport::BKSMessenger>(NewTransport::BKSSettings{.url = server.Url("")}, memory, token);
    Answer("command", {{200, "[]"}});
    EXPECT_TRUE(Send("command").IsFaulted());
    memory->isFull = false;
    const auto sent = Send("command");
    Wait(sent);
    EXPECT_FALSE(sent.IsFaulted());
}

} // namespace Kvd::Test
