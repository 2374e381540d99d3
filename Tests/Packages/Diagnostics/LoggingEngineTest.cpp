#include "Diagnostics/LoggingEngine.h"

#include "Diagnostics/Assertion.h"
#include "Diagnostics/FPSMem.h"
#include "Diagnostics/TimeFrameLogFormatterDecorator.h"
#include "Files/Folders.h"
#include "Scene/Application.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>

using namespace Kvd::Diagnostics;

namespace {

// Runs in a process of its own, since it changes what the whole program does.
class LoggingEngineDeathTest : public testing::Test {
protected:
    void Start() {
        Folders::SetCurrent(
            {.data = folder.Path(), .config = folder.Path(), .cache = folder.Path(), .content = folder.Path()});
        LoggingEngine::Init();
    }
    String Log() const { return Files::Read(folder / "log.txt"); }

    Tests::TempFolder folder;
};

} // namespace

TEST_F(LoggingEngineDeathTest, TheLogFileHoldsWhatGoesWrong) {
    Files::Write(folder / "log.txt", "the run before");
    const auto run = [this]() noexcept {
        Start();
        LOG_AS(AppLogger, Info, "Too quiet");
        LOG_AS(AppLogger, Warn, "A warning");
        LoggingEngine::Init(); // has been called already
        fprintf(stderr, "Printed %d\n", 5);
        ReportUnhandled(std::make_exception_ptr(IOException("A callback failed")));
        Files::Read("/nowhere");
    };
    EXPECT_DEATH(run(), "WARNING : A warning \\(App at LoggingEngineTest.cpp:[0-9]+\\)\n"
                        "Printed 5\n"
                        "[^\n]*ERROR   : Engine::IOException: A callback failed\n");

    EXPECT_EQ(Files::Read(folder / "log.txt.bak"), "the run before");
    const String log = Log();
    EXPECT_FALSE(log.Contains("Too quiet"));
    EXPECT_TRUE(log.Contains("WARNING : A warning (App:"));
    EXPECT_TRUE(log.Contains("ERROR   : Printed 5 (Error)\n"));
    EXPECT_TRUE(log.Contains("A callback failed"));
    EXPECT_TRUE(log.Contains("Engine::FileException: Can't open /nowhere"));
}

TEST_F(LoggingEngineDeathTest, SettingsComeFromTheFirstFileThatCanBeRead) {
    Files::Write(folder / "loggingSettings.xml", "<LoggingSettings>");
    Files::Write(folder / "Conf/loggingSettings.xml",
        "<LoggingSettings><loggerSettings><Logger name=''><logLevels><Format name='Engine log' LogLevel='Nothing'/>"
        "</logLevels></Logger></loggerSettings></LoggingSettings>");
    const auto run = [this] {
        Start();
        LOG_AS(AppLogger, Warn, "To the file only");
        _Exit(0);
    };
    EXPECT_EXIT(run(), testing::ExitedWithCode(0), "loggingSettings.xml can't be used[^\n]*\n$");
    const String log = Log();
    EXPECT_TRUE(log.Contains("can't be used"));
    EXPECT_TRUE(log.EndsWith("\nTo the file only\n")) << log.View();
}

TEST(AssertionDeathTest, AFailureAsksAndBreaks) {
#ifndef ASSERTION_ENABLED
    GTEST_SKIP() << "Release builds check no assertions.";
#endif
    const auto fail = [] { ASSERT(1 + 1 == 3, "No {0}", 3); };
    EXPECT_EXIT(fail(), testing::ExitedWithCode(1), "CRITICAL: No 3");

    const auto ask = [&] {
        static int alerts = 0, breaks = 0, answer = 0;
        Assertion::InitBreakDelegate([](const std::source_location&) { breaks++; });
        Assertion::InitShowAlertSyncDelegate([](const String&, const String& message, auto) {
            alerts++;
            return message.StartsWith("No 3\n") ? answer : -1;
        });
        ASSERT(true);
        // Break, ignore, ignore always, and then nobody is asked any more.
        for (answer = 0; answer < 4; answer++) fail();
        _Exit(10 * alerts + breaks);
    };
    EXPECT_EXIT(ask(), testing::ExitedWithCode(31), "");
}

TEST(TimeFrameLogFormatterDecoratorTest, MessagesOfTheMainThreadBearFrameAndMemory) {
    struct Plain : ILogFormatter {
        String Format(const FormatSettings&, const LogRecord& record) const override { return record.message; }
    };
    const TimeFrameLogFormatterDecorator formatter(std::make_shared<Plain>());
    const LogRecord record{.message = "\nWave done\n"};
    EXPECT_EQ(formatter.Format({}, record), record.message);

    Application application;
    for (int i = 0; i < 3; i++) application.RunFrame(0.1);
    const String line = formatter.Format({}, record);
    EXPECT_TRUE(line.StartsWith("[3] Wave done [") && line.EndsWith(" Mb]")) << line.View();
    EXPECT_GT(Kvd::FPSMemorySpy::FPSMem::memorySize().inMb(), 1);
}
