#include "FrametimeAnalyzer/FrametimeAnalyzer.h"

#include "Scene/Application.h"
#include "Support/ExpectedLog.h"
#include "Support/HttpServer.h"
#include "Tasks/MainThread.h"

#include <gtest/gtest.h>

using Kvd::FrametimeAnalyzer::FrametimeAnalyzer;
using Kvd::FrametimeAnalyzer::Internal::FrametimeFiller;

TEST(FrametimeFillerTest, KeepsTheLastFramesOfASample) {
    Application application;
    FrametimeFiller& filler = FrametimeFiller::Create(10);
    int overflows = 0;
    const Disposable listening = filler.onOverflow.Subscribe([&] { overflows++; });
    application.RunFrame(0.125);
    EXPECT_EQ(filler.frameCount(), 0);
    filler.BeginSample();
    application.RunFrame(0.25);
    EXPECT_EQ(filler.GetSample(), (std::vector<float>{0.25f}));
    application.RunFrame(0.5);
    EXPECT_EQ(overflows, 0);
    for (const double seconds : {1, 2, 3}) application.RunFrame(seconds);
    filler.EndSample();
    application.RunFrame(4);
    EXPECT_EQ(overflows, 1);
    EXPECT_EQ(filler.GetSample(), (std::vector<float>{3, 2}));

    FrametimeFiller& none = FrametimeFiller::Create(3);
    none.BeginSample();
    application.RunFrame(1);
    EXPECT_EQ(none.frameCount(), 0);
}

TEST(FrametimeAnalyzerTest, SendsEachFullBufferAndTheRest) {
    const Tests::ExpectedLog log{"A sample is lost"};
    Application application;
    Tests::HttpServer server;
    server.Answer("/frames", {.status = 503});
    FrametimeAnalyzer analyzer("QEL_1", "session", 8, server.Url("/frames"), true);
    const auto expectSent = [&](const char* frametimes) {
        for (int32_t attempt = 0; attempt <= FrametimeAnalyzer::retryNumber; attempt++) {
            while (server.RequestCount() == 0) ASSERT_TRUE(MainThread::WaitAndRunPosted(std::chrono::seconds(20)));
            EXPECT_EQ(String(server.TakeRequest().body),
                String(R"({"buildTag":"QEL_1","sessionIdentifier":"session","frametimes":)") + frametimes + "}");
        }
    };
    analyzer.BeginSample();
    for (const double seconds : {0.25, 0.5, 1.0}) application.RunFrame(seconds);
    expectSent("[0.25,0.5]");
    analyzer.EndSample();
    application.RunFrame(2);
    expectSent("[1]");
    analyzer.EndSample(); // there is none
    analyzer.BeginSample();
    application.RunFrame(4);
    analyzer.EndSample();
    expectSent("[4]");
}
