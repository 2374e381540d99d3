#include "Crashlytics/CrashlyticsAggregator.h"

#include "Diagnostics/Log.h"

namespace Kvd::Crashlytics {

static Async<> Start(std::shared_ptr<ICrashlytics> sink, CancellationToken token) {
    co_await sink->Initialize(std::move(token));
}

Async<> CrashlyticsAggregator::Initialize(CancellationToken token) {
    std::vector<Async<>> starting;
    for (const auto& sink : _crashlyticsSinks) starting.push_back(Start(sink, token));
    for (size_t i = starting.size(); i-- > 0;) try {
            co_await starting[i];
        } catch (const OperationCanceledException&) {
            // It stays as it is.
        } catch (...) {
            const ICrashlytics& sink = *_crashlyticsSinks[i];
            LOG(Critical, "Initialization of {0} failed with exception {1}", Diagnostics::ClassName(typeid(sink)),
                ErrorText(std::current_exception()));
            _crashlyticsSinks.erase(_crashlyticsSinks.begin() + i);
        }
}

void CrashlyticsAggregator::Relay(Call call) {
    for (const auto& sink : _crashlyticsSinks) try {
            call(*sink);
        } catch (...) {
            LOG(Warn, "A crash reporter failed: {0}", ErrorText(std::current_exception()));
        }
}

} // namespace Kvd::Crashlytics
