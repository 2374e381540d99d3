#pragma once
#include "Rules/Protocol/CompressedData.h"
#include "Scene/Application.h"
#include "Server/NewTransport/BKSMessenger.h"
#include "Support/HttpServer.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

// A player called "me", as the middle part says.
constexpr const char* Token = "secret.eyJjaWQiOiJtZSJ9.signature";

struct Reply {
    int32_t status = 200;
    std::string body = "";
};

// A backend on this machine that answers as it is told, and who talks with it.
struct Backend : testing::Test {
    // These answers in turn, then the last one for ever.
    void Answer(const String& command, std::vector<Reply> replies) {
        const auto next = std::make_shared<std::atomic<size_t>>(0);
        server.Answer("/" + command, [=](const HttpRequest&) {
            const Reply& reply = replies[std::min(next->fetch_add(1), replies.size() - 1)];
            return HttpResponse{.status = reply.status, .body = reply.body};
        });
    }
    // Six seconds pass in each frame.
    template<class T> void Wait(const Async<T>& task) {
        while (!task.IsCompleted()) {
            MainThread::WaitAndRunPosted(std::chrono::milliseconds(5));
            application.RunFrame(6);
        }
    }
    Async<OwnedValue> Send(const String& command, const CancellationToken& cancellation = {}) {
        return messenger->Send(command, {}, List<int32_t>{7}, &TypeOf<List<int32_t>>, cancellation);
    }
    static String ErrorOf(const auto& task) { return task.Error() ? ErrorText(task.Error()) : String(""); }

    Application application;
    Tests::HttpServer server;
    std::shared_ptr<NewTransport::BKSTokenContainer> token = std::make_shared<NewTransport::BKSTokenContainer>();
    std::shared_ptr<JSON::IJSON> json = Kvd::ServerProtocol::MakeProtocolJson(nullptr);
    std::shared_ptr<NewTransport::BKSMessenger> messenger =
        std::make_shared<NewTransport::BKSMessenger>(NewTransport::BKSSettings{.url = server.Url("/old")}, json, token);
};

} // namespace Kvd::Test
