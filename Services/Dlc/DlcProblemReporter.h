#pragma once
#include "Crashlytics/ICrashlytics.h"
#include "Records/DlcConfig.h"

namespace Kvd::Features::DLC {

// Receives problems with content, such as an asset that no provider has.
class IDlcProblemReporter {
public:
    virtual ~IDlcProblemReporter() = default;

    virtual void Error(const String& message) = 0;
    // Ends in the error dialog.
    virtual void Exception(const std::exception_ptr& failure, const String& message) = 0;
};

// Reports to the log and to crash reporting, with the gates that are loaded.
class DlcProblemReporter final : public IDlcProblemReporter {
public:
    using GetLoadedGates = std::function<List<Ref<DlcGateRef>>()>;
    using ProcessException = std::function<void(const std::exception_ptr&)>;

    DlcProblemReporter(std::shared_ptr<Crashlytics::ICrashlytics> crashlytics, GetLoadedGates getLoadedGates,
        ProcessException processException)
        : _crashlytics(std::move(crashlytics)), _getLoadedGates(std::move(getLoadedGates)),
          _processException(std::move(processException)) {}

    void Error(const String& message) override { Report(Describe(message)); }
    void Exception(const std::exception_ptr& failure, const String& message) override;

private:
    String Describe(const String& message) const;
    void Report(const String& text) const;

    std::shared_ptr<Crashlytics::ICrashlytics> _crashlytics;
    GetLoadedGates _getLoadedGates; // may be empty
    ProcessException _processException;
};

// Only logs. Not used by the game.
class DlcDevelopmentProblemReporter final : public IDlcProblemReporter {
public:
    void Error(const String& message) override;
    void Exception(const std::exception_ptr&, const String& message) override { Error(message); }
};

} // namespace Kvd::Features::DLC
