#pragma once
#include "Crashlytics/ICrashlytics.h"
#include "Diagnostics/ILogHandler.h"

namespace Kvd::Crashlytics {

// Makes a breadcrumb of each line of the log.
class CrashlyticsLogHandler : public Diagnostics::ILogHandler {
public:
    explicit CrashlyticsLogHandler(std::shared_ptr<ICrashlytics> crashlytics) : _crashlytics(std::move(crashlytics)) {}

    void Handle(const Diagnostics::LogRecord& record) override { _crashlytics->Breadcrumbs(record.formattedMessage); }

private:
    std::shared_ptr<ICrashlytics> _crashlytics;
};

} // namespace Kvd::Crashlytics
