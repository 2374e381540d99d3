#pragma once
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Crashlytics {

// Reports errors to the developers, with what led to them. Any thread may call it, and no call ever fails. Whatever it
// gets can leave the device, so never pass a password, token or login.
class ICrashlytics {
public:
    virtual ~ICrashlytics() = default;

    virtual Async<> Initialize(CancellationToken token) = 0;
    virtual void SetUserIdentifier(const String& identifier) = 0;
    virtual void SetKeyValue(const String& key, const String& value) = 0;
    // Sets the provider of a text that is appended to every breadcrumb. Any thread may call it.
    virtual void SetAdditionDataProvider(std::function<String()> dataProvider) = 0;
    virtual void Breadcrumbs(const String& message) = 0;
    // An error that the program survives.
    virtual void LogException(const std::exception_ptr& exception) = 0;
};

} // namespace Kvd::Crashlytics
