#pragma once
#include "Crashlytics/ICrashlytics.h"

namespace Kvd::Crashlytics {

// Turns every call into a function that can be kept, and repeated for several reporters.
class CrashlyticsRelay : public ICrashlytics {
public:
    void SetUserIdentifier(const String& identifier) final {
        Relay([=](ICrashlytics& to) { to.SetUserIdentifier(identifier); });
    }
    void SetKeyValue(const String& key, const String& value) final {
        Relay([=](ICrashlytics& to) { to.SetKeyValue(key, value); });
    }
    void SetAdditionDataProvider(std::function<String()> dataProvider) final {
        Relay([=](ICrashlytics& to) { to.SetAdditionDataProvider(dataProvider); });
    }
    void Breadcrumbs(const String& message) final {
        Relay([=](ICrashlytics& to) { to.Breadcrumbs(message); });
    }
    void LogException(const std::exception_ptr& exception) final {
        Relay([=](ICrashlytics& to) { to.LogException(exception); });
    }

protected:
    using Call = std::function<void(ICrashlytics& to)>;

    virtual void Relay(Call call) = 0;
};

} // namespace Kvd::Crashlytics
