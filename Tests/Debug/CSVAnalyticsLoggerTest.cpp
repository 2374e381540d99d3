#include "MetaCheats/CSVAnalyticsLogger.h"

#include "Files/Files.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>

TEST(CSVAnalyticsLogger, QuotesFieldsAndPartsTwoRuns) {
    using Kvd::Analytics::CSVAnalyticsLogger;
    const Tests::TempFolder folder;
    const String path = folder.Path() + "/log.csv";
    const auto preferences = std::make_shared<Preferences>(folder.Path() + "/preferences");
    const auto event = Kvd::JSON::Node::Parse(R"({"st1": "a \"b\";", "level": 3, "other": "x"})");
    const std::string header = "eventName;eventTime;st1;st2;st3;st4;v;level;json\n";
    const std::string line = R"("gdpr";"";"a ""b"";";"";"";"";"";"3";"{""other"":""x""}")"
                             "\n";

    CSVAnalyticsLogger(path, preferences).LogEvent("gdpr", event.Members());
    CSVAnalyticsLogger second(path, preferences);
    second.LogEvent("gdpr", event.Members());
    second.SetEnabled(false);
    second.LogEvent("gdpr", event.Members());
    EXPECT_EQ(std::string_view(Files::Read(path)), header + line + "\n" + line);
    second.Clear();
    EXPECT_EQ(std::string_view(Files::Read(path)), header);
}
