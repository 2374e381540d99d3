#pragma once
#include "Crashlytics/ICrashlytics.h"
#include "Types/List.h"
#include "Types/Map.h"

namespace Kvd::Test {

// Keeps what it is told.
struct Crashes final : Crashlytics::ICrashlytics {
    Async<> Initialize(CancellationToken) override { co_return; }
    void SetUserIdentifier(const String&) override {}
    void SetKeyValue(const String& key, const String& value) override { values.Set(key, value); }
    void SetAdditionDataProvider(std::function<String()>) override {}
    void Breadcrumbs(const String& message) override { notes.Add(message); }
    void LogException(const std::exception_ptr&) override { count++; }

    int32_t count = 0; // of errors
    List<String> notes;
    Map<String, String> values;
};

} // namespace Kvd::Test
