#include "Diagnostics/Log.h"
#include "Diagnostics/LogFormatter.h"
#include "Scene/Component.h"

#include <gtest/gtest.h>

namespace Kvd::Waves {

struct Director {
    void Late(int32_t wave) { LOG(Warn, "Wave {0} is late", wave); }
    static void Lost() { LOG_AS(Director, Error, "Lost {braces}"); }
    template<class F> void Say(const F& text) { LOG(Warn, "{0}", text()); }
    virtual ~Director() = default;
};
struct BossDirector : Director {};

struct Named {
    static constexpr const char* LoggerName = "Gameplay.ECS.Systems";
};
struct Heir : Named {
    void Speak() {
        [this] { LOG(Warn, "From within"); }();
    }
};
String ToText(const Heir&) { return "the heir"; }

} // namespace Kvd::Waves

using namespace Kvd::Diagnostics;
using namespace Kvd::Waves;

namespace {

struct RecordingHandler : ILogHandler {
    void Handle(const LogRecord& record) override {
        records.push_back(record);
        if (onMessage) onMessage();
    }

    std::vector<LogRecord> records;
    std::function<void()> onMessage;
};

class LoggingTest : public testing::Test {
protected:
    LoggingTest() : _before(Logging::GetSettings()) {
        Logging::SetLogHandler("RecordingHandler", listener);
        Set({{"", LogLevel::Warn}});
    }
    ~LoggingTest() override {
        Logging::SetLogHandler("RecordingHandler", nullptr);
        Logging::SetSettings(std::move(_before));
    }

    // The levels of the listener by logger; the console stays silent.
    static void Set(std::initializer_list<std::pair<const char*, LogLevel>> levels) {
        LoggingSettings settings;
        for (const auto& [logger, level] : levels)
            settings.loggerSettings.Add(
                logger, {.logLevels = {{"RecordingHandler", level}, {"Console", LogLevel::Nothing}}});
        Logging::SetSettings(std::move(settings));
    }

    // What came since the last time.
    std::string Heard() {
        std::string messages;
        for (const LogRecord& record : std::exchange(listener->records, {}))
            messages.append(messages.empty() ? "" : "|").append(record.message);
        return messages;
    }

    std::shared_ptr<RecordingHandler> listener = std::make_shared<RecordingHandler>();

private:
    LoggingSettings _before;
};

} // namespace

TEST_F(LoggingTest, MessagesSayWhoLoggedThemAndWhere) {
    BossDirector().Late(3);
    Director::Lost();
    Heir().Speak();
    LOG_AS(AppLogger, Critical, String("The end"));

    ASSERT_EQ(listener->records.size(), 4u);
    const LogRecord& late = listener->records[0];
    EXPECT_EQ(late.message, "Wave 3 is late");
    EXPECT_EQ(late.level, LogLevel::Warn);
    EXPECT_EQ(late.loggerName, "Kvd.Waves.BossDirector");
    EXPECT_EQ(late.context, "Kvd.Waves.BossDirector");
    EXPECT_EQ(late.callerMemberName, "Late");
    EXPECT_TRUE(late.callerFilePath.EndsWith("LoggingTest.cpp"));
    EXPECT_GT(late.callerLineNumber, 0);

    const LogRecord& lost = listener->records[1];
    EXPECT_EQ(lost.message, "Lost {braces}");
    EXPECT_EQ(lost.loggerName, "Kvd.Waves.Director");
    EXPECT_EQ(lost.context, nullptr);

    const LogRecord& heir = listener->records[2];
    EXPECT_EQ(heir.loggerName, "Gameplay.ECS.Systems");
    EXPECT_EQ(heir.context, "the heir");
    EXPECT_EQ(heir.callerMemberName, "Speak");

    EXPECT_EQ(listener->records[3].loggerName, "App");
}

TEST_F(LoggingTest, TheClosestLoggerThatSetsALevelDecides) {
    Set({{"", LogLevel::Error}, {"Kvd", LogLevel::Warn}, {"Kvd.Waves", LogLevel::NotSet}, {"Kv", LogLevel::Critical}});
    Director().Late(1);
    LOG_AS(AppLogger, Warn, "Not heard");
    LOG_AS(AppLogger, Error, "Heard");
    EXPECT_EQ(Heard(), "Wave 1 is late|Heard");

    Set({{"", LogLevel::Nothing}});
    LOG_AS(AppLogger, Critical, "Silence");
    EXPECT_EQ(Heard(), "");

    // Without a level a group receives everything that the build contains.
    Set({{"", LogLevel::NotSet}});
    LOG_AS(AppLogger, Debug, "Detail");
    LOG_AS(AppLogger, Warn, "Warning");
    EXPECT_EQ(Heard(), compiledLevel <= LogLevel::Debug ? "Detail|Warning" : "Warning");
}

TEST_F(LoggingTest, WhatNobodyReceivesIsNotEvaluated) {
    int calls = 0;
    auto count = [&] { return ++calls; };
    Set({{"", LogLevel::Error}});
    Director().Say(count); // below every level
    Set({{"", LogLevel::Error}, {"Other", LogLevel::Warn}});
    Director().Say(count); // below the level of its own logger
    EXPECT_EQ(calls, 0);
    Set({{"", LogLevel::Warn}});
    Director().Say(count);
    EXPECT_EQ(calls, 1);
}

TEST_F(LoggingTest, ErrorsStayInside) {
    auto fail = []() -> String { throw InvalidOperationException("No text today"); };
    Director().Say(fail);
    LOG_AS(AppLogger, Warn, "Only {1}", 5);
    ASSERT_EQ(listener->records.size(), 2u);
    EXPECT_TRUE(listener->records[0].message.Contains("No text today"));
    EXPECT_TRUE(listener->records[1].message.Contains("argument 1"));
    Heard();

    struct Lamp : Component {
        Lamp() { LOG(Warn, "Lit"); } // it has no object yet
    } lamp;
    EXPECT_EQ(Heard(), "Lit");

    // A handler that fails costs only its own group the message; one that logs does not hear itself.
    const auto second = std::make_shared<RecordingHandler>();
    Logging::SetLogHandler("Second", second);
    listener->onMessage = [] {
        EXPECT_THROW(Logging::SetLogHandler("RecordingHandler", nullptr), InvalidOperationException);
        LOG_AS(AppLogger, Warn, "Inner");
        throw IOException("Full");
    };
    LOG_AS(AppLogger, Warn, "Outer");
    Logging::SetLogHandler("Second", nullptr);
    EXPECT_EQ(Heard(), "Outer");
    ASSERT_EQ(second->records.size(), 2u);
    EXPECT_EQ(second->records[0].message, "Inner");
    EXPECT_EQ(second->records[1].message, "Outer");
}

TEST_F(LoggingTest, AStackTraceBeginsWhereTheMessageIsLogged) {
    LoggingSettings settings;
    settings.formatSettings.Add("RecordingHandler", {.addStackTrace = true});
    settings.loggerSettings.Add("", {LoggerCaptureStackTrace::Capture, {{"Console", LogLevel::Nothing}}});
    Logging::SetSettings(std::move(settings));
    Director().Late(1);
    ASSERT_EQ(listener->records.size(), 1u);
    const String& line = listener->records[0].formattedMessage;
    EXPECT_TRUE(line.StartsWith("Wave 1 is late\nKvd::Waves::Director::Late(int) (at LoggingTest.cpp:")) << line.View();
}

TEST_F(LoggingTest, LinesShowWhatTheirSettingsAskFor) {
    LogRecord record{.loggerName = "Gameplay.ECS.Systems",
        .level = LogLevel::Warn,
        .message = "Wave done \n",
        .context = "Wave",
        .callerMemberName = "Finish",
        .callerFilePath = "Scripts/Waves.cpp",
        .callerLineNumber = 42,
        .time = DateTime(2024, 5, 1, 14, 3, 7, DateTimeKind::Local)};
    const LogFormatter formatter;
    auto line = [&](const FormatSettings& settings) { return formatter.Format(settings, record); };
    const FormatSettings console{.addTimeStamp = true,
        .addLevel = true,
        .addLoggerName = true,
        .addCallerFile = true,
        .addCallerLineNumber = true};
    const FormatSettings all{.addTimeStamp = true,
        .addDateToTimeStamp = true,
        .addLevel = true,
        .addLoggerName = true,
        .addLoggerNamePrefix = true,
        .addContext = true,
        .addCallerMemberName = true,
        .addCallerFile = true,
        .addCallerFilePath = true,
        .addCallerLineNumber = true};

    EXPECT_EQ(line({}), "Wave done");
    EXPECT_EQ(line(console), "[14:03:07] WARNING : Wave done (Systems at Waves.cpp:42)");
    EXPECT_EQ(line(all), "[05/01/2024 14:03:07] WARNING : Wave done (context: Wave) "
                         "(Gameplay.ECS.Systems:Finish() at Scripts/Waves.cpp:42)");
    EXPECT_EQ(line({.addLoggerName = true, .loggerNamePosition = LoggerNamePosition::Leading}), "Systems: Wave done");

    record.message = "Wave\ndone";
    record.callerLineNumber = -1;
    record.level = LogLevel::Nothing;
    EXPECT_EQ(line(console), "[14:03:07] Wave\ndone\n(Systems at Waves.cpp)");
    record.message = nullptr;
    EXPECT_EQ(line({}), "");
}
