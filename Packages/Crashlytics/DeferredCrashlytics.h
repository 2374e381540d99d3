#pragma once
#include "Crashlytics/CrashlyticsRelay.h"

namespace Kvd::Crashlytics {

// Keeps all calls until the other reporter has started, and then passes them on in order.
class DeferredCrashlytics : public CrashlyticsRelay {
public:
    explicit DeferredCrashlytics(std::shared_ptr<ICrashlytics> crashlytics) : _crashlytics(std::move(crashlytics)) {}

    Async<> Initialize(CancellationToken token) override;

protected:
    void Relay(Call call) override;

private:
    static constexpr size_t MaxCalls = 1000; // the other may never start

    std::shared_ptr<ICrashlytics> _crashlytics;
    std::mutex _mutex;
    std::vector<Call> _calls;
    bool _defer = true;
};

} // namespace Kvd::Crashlytics
