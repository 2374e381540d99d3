#pragma once
#include "Crashlytics/CrashlyticsRelay.h"

namespace Kvd::Crashlytics {

// Passes every call on to several reporters. One that can't be started is left out, and one that fails doesn't stop the
// rest.
class CrashlyticsAggregator : public CrashlyticsRelay {
public:
    explicit CrashlyticsAggregator(std::vector<std::shared_ptr<ICrashlytics>> crashlyticsSinks)
        : _crashlyticsSinks(std::move(crashlyticsSinks)) {}

    Async<> Initialize(CancellationToken token) override;

protected:
    void Relay(Call call) override;

private:
    std::vector<std::shared_ptr<ICrashlytics>> _crashlyticsSinks;
};

} // namespace Kvd::Crashlytics
