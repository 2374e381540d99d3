#pragma once
#include "Diagnostics/LogHandlerConsole.h"
#include "Diagnostics/Logging.h"
#include "Types/Map.h"

#include <gtest/gtest.h>

namespace Tests {

// Keeps the messages that a test causes on purpose off the console, while it lives:
//
//     const Tests::ExpectedLog log{"sfxName is empty"};
//
// The test fails when one of the texts is in no message. All other messages are printed as always.
// One object lists all messages of a test: a second one would take its place.
class ExpectedLog final : Kvd::Diagnostics::LogHandlerConsole {
public:
    ExpectedLog(std::initializer_list<const char*> texts) {
        for (const char* text : texts) _isLogged.Add(text, false);
        Kvd::Diagnostics::Logging::SetLogHandler("Console", {std::shared_ptr<void>(), this});
    }
    ~ExpectedLog() override {
        Kvd::Diagnostics::Logging::SetLogHandler("Console", std::make_shared<LogHandlerConsole>());
        for (const auto& [text, isLogged] : _isLogged) EXPECT_TRUE(isLogged) << "Not in the log: " << text.View();
    }

private:
    void Handle(const Kvd::Diagnostics::LogRecord& record) override {
        for (auto& [text, isLogged] : _isLogged) {
            if (!record.message.Contains(text)) continue;
            isLogged = true;
            return;
        }
        LogHandlerConsole::Handle(record);
    }

    Map<String, bool> _isLogged;
};

} // namespace Tests
