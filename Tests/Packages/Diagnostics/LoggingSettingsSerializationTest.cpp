#include "Diagnostics/LoggingSettingsSerialization.h"

#include "Support/TempFolder.h"
#include "Types/Exception.h"

#include <gtest/gtest.h>

using namespace Kvd::Diagnostics;
using namespace Kvd::Diagnostics::LoggingSettingsSerialization;

TEST(LoggingSettingsSerializationTest, WhatIsWrittenReadsBackEqual) {
    LoggingSettings settings;
    settings.formatSettings.Add(
        "Console", {.addTimeStamp = true, .addLevel = true, .loggerNamePosition = LoggerNamePosition::Leading});
    settings.loggerSettings.Add("", {LoggerCaptureStackTrace::DontCapture, {{"Console", LogLevel::Warn}}});
    settings.loggerSettings.Add("A & B", {});

    const Bytes document = Serialize(settings);
    EXPECT_EQ(document, "<LoggingSettings>\r\n"
                        "\t<formatSettings>\r\n"
                        "\t\t<Format name=\"Console\" addLevel=\"True\" addTimeStamp=\"True\" "
                        "loggerNamePosition=\"Leading\" />\r\n"
                        "\t</formatSettings>\r\n"
                        "\t<loggerSettings>\r\n"
                        "\t\t<Logger name=\"\" captureStackTrace=\"DontCapture\">\r\n"
                        "\t\t\t<logLevels>\r\n"
                        "\t\t\t\t<Format name=\"Console\" LogLevel=\"Warn\" />\r\n"
                        "\t\t\t</logLevels>\r\n"
                        "\t\t</Logger>\r\n"
                        "\t\t<Logger name=\"A &amp; B\" />\r\n"
                        "\t</loggerSettings>\r\n"
                        "</LoggingSettings>\r\n");

    const auto read = Deserialize(document);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->formatSettings.Get("Console"), settings.formatSettings.Get("Console"));
    EXPECT_EQ(Serialize(*read), document);
}

TEST(LoggingSettingsSerializationTest, FilesAreReplacedWhole) {
    const Tests::TempFolder folder;
    const String path = folder / "settings/log.xml";
    EXPECT_THROW(LoadFromFile(path), IOException);
    for (const char* logger : {"A logger with a long name", "B"}) {
        LoggingSettings settings;
        settings.loggerSettings.Add(logger, {});
        SaveToFile(settings, path);
        EXPECT_EQ(Serialize(LoadFromFile(path).value()), Serialize(settings));
    }
}

TEST(LoggingSettingsSerializationTest, EitherSectionMayStandAlone) {
    EXPECT_FALSE(Deserialize("<LoggingSettings/>"));
    const auto loggers = Deserialize("<LoggingSettings><loggerSettings><Logger name='X'><logLevels>"
                                     "<Format name='Console' LogLevel='4'/></logLevels></Logger></loggerSettings>"
                                     "</LoggingSettings>");
    ASSERT_TRUE(loggers);
    EXPECT_EQ(loggers->loggerSettings.Get("X").logLevels.Get("Console"), LogLevel::Error);
    const auto formats = Deserialize(
        "<LoggingSettings><formatSettings><Format name='X' addLevel='TRUE'/></formatSettings></LoggingSettings>");
    ASSERT_TRUE(formats);
    EXPECT_TRUE(formats->formatSettings.Get("X").addLevel);
}

TEST(LoggingSettingsSerializationTest, WrongDocumentsAreErrors) {
    for (const auto& [document, message] :
        std::initializer_list<std::pair<const char*, const char*>>{
            {"", ""},
            {"<Other/>", ""},
            {"<!DOCTYPE x><LoggingSettings/>", ""},
            {"<LoggingSettings><formatSettings><Format/></formatSettings></LoggingSettings>",
                "Format has no name attribute"},
            {"<LoggingSettings><loggerSettings><Logger/></loggerSettings></LoggingSettings>",
                "Logger has no name attribute"},
            {"<LoggingSettings><loggerSettings><Logger name=''><logLevels><Format/></logLevels></Logger>"
             "</loggerSettings></LoggingSettings>",
                "Format inside Logger must have name attribute"},
            {"<LoggingSettings><formatSettings><Format name='X' addLevel='1'/></formatSettings></LoggingSettings>", ""},
            {"<LoggingSettings><formatSettings><Format name='X'/><Format name='X'/></formatSettings>"
             "</LoggingSettings>",
                ""},
            {"<LoggingSettings><loggerSettings><Logger name='' captureStackTrace='capture'/></loggerSettings>"
             "</LoggingSettings>",
                ""},
        })
        try {
            Deserialize(document);
            ADD_FAILURE() << document;
        } catch (const Exception& error) {
            EXPECT_TRUE(error.Message().StartsWith(message)) << error.what();
        }
}
