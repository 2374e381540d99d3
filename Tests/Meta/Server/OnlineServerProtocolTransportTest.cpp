#include "Server/NewTransport/OnlineServerProtocolTransport.h"

#include "Rules/Protocol/ServerHandlers.h"
#include "Server/NewTransport/BKSServerProtocol.h"
#include "Support/ExpectedLog.h"
#include "TestGame/Backend.h"
#include "TestGame/Crashes.h"
#include "Text/Format.h"

namespace Kvd::Test {

namespace {

using Meta::Protocol::OnlineServerProtocolTransport;

struct Analysts final : Meta::Protocol::IOperationLogger {
    void LogMessageSendSuccess(const String& command, TimeSpan) override { heard.Add(command); }
    void LogMessageSendError(const String& command, TimeSpan, const String&, int32_t status) override {
        heard.Add(Format("{0} {1}", command, status));
    }

    List<String> heard;
};

struct OnlineTransports : Backend {
    std::shared_ptr<OnlineServerProtocolTransport> MakeTransport() {
        return std::make_shared<OnlineServerProtocolTransport>(messenger, clock, crashes,
            Meta::Protocol::OnlineTransportSettings{
                .referenceVersion = "7", .processException = [this](const std::exception_ptr& error) {
            shown.Add(ErrorText(error));
        }, .maintenancePass = pass, .logger = analysts});
    }

    std::shared_ptr<TestClock> clock = std::make_shared<TestClock>();
    std::shared_ptr<Crashes> crashes = std::make_shared<Crashes>();
    std::shared_ptr<Analysts> analysts = std::make_shared<Analysts>();
    String pass;
    List<String> shown;
};

} // namespace

TEST_F(OnlineTransports, ReactToEachStatus) {
    const Tests::ExpectedLog log{"Failed request command"};
    const struct {
        Reply reply;
        const char *error, *shown;
        bool isUsable;
    } cases[] = {
        {{200, "[1]"}, "", "", true},
        {{406}, "Fatal error", "Fatal error", false},
        {{409}, "content must be updated", "Fatal error", true},
        {{509}, "Required retry", "Required retry", true},
        {{500}, "Required retry", "Required retry", false},
        {{200, "?"}, "JSON", "JSON", false},
    };
    Answer("next", {{200, "[2]"}});
    for (const auto& [reply, error, message, isUsable] : cases) {
        SCOPED_TRACE(reply.status);
        shown.Clear();
        const auto transport = MakeTransport();
        Answer("command", {reply});
        const auto sent = transport->Send<List<int32_t>>("command", List<int32_t>{7});
        Wait(sent);
        EXPECT_TRUE(ErrorOf(sent).Contains(error)) << ErrorOf(sent).CString();
        EXPECT_EQ(shown.Count(), *message != '\0');
        EXPECT_TRUE(String::Join(" ", shown).Contains(message)) << String::Join(" ", shown).CString();
        const auto next = transport->Send<List<int32_t>>("next", List<int32_t>{7});
        Wait(next);
        EXPECT_EQ(!next.IsFaulted(), isUsable);
    }
}

TEST_F(OnlineTransports, TellWhatTheClientHasDone) {
    Answer("command", {{200, "[]"}});
    const auto transport = MakeTransport();
    Meta::Protocol::BKSServerProtocol protocol(transport, transport);
    for (int i = 0; i < 2; i++) {
        clock->now = DateTime::FromUnixMilliseconds(1000 + i);
        using namespace ServerProtocol;
        protocol.Send<DefaultCustomMessageResponsePayload>("update", UpdateParameters()).Result();
    }
    for (const char* times : {"1000,1001", ""}) {
        const auto sent = protocol.Send<List<int32_t>>("command", nullptr);
        Wait(sent);
        const HttpRequest request = server.TakeRequest();
        EXPECT_TRUE(crashes->notes.Last().Contains(FindHeader(request.headers, "passthrough")));
        EXPECT_EQ(FindHeader(request.headers, "rulesUpdateTimes"), times);
        EXPECT_EQ(FindHeader(request.headers, "clientTime"), "1001");
        EXPECT_EQ(FindHeader(request.headers, "version"), "7");
        EXPECT_EQ(FindHeader(request.headers, "messageID"), *times ? "0" : "1");
        EXPECT_TRUE(request.body.empty());
    }
}

TEST_F(OnlineTransports, PassMaintenanceOnlyWithAPass) {
    const Tests::ExpectedLog log{"Failed request command"};
    server.Answer("/command", [](const HttpRequest& request) {
        const bool isLetIn = FindHeader(request.headers, "pass") == "true";
        return HttpResponse{.status = isLetIn ? 200 : 406, .body = "[]"};
    });
    for (const char* given : {"", "pass"}) {
        pass = given;
        Wait(MakeTransport()->Send<List<int32_t>>("command", nullptr));
    }
    EXPECT_EQ(String::Join(", ", analysts->heard), "command 406, command");
}

} // namespace Kvd::Test
