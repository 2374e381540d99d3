#include "Crashlytics/DeferredCrashlytics.h"

namespace Kvd::Crashlytics {

Async<> DeferredCrashlytics::Initialize(CancellationToken token) {
    co_await _crashlytics->Initialize(std::move(token));
    while (true) {
        std::vector<Call> calls;
        {
            const std::lock_guard lock(_mutex);
            _defer = !_calls.empty();
            if (!_defer) co_return;
            calls.swap(_calls);
        }
        for (const Call& call : calls) call(*_crashlytics);
    }
}

void DeferredCrashlytics::Relay(Call call) {
    {
        const std::lock_guard lock(_mutex);
        if (_defer) {
            if (_calls.size() < MaxCalls) _calls.push_back(std::move(call));
            return;
        }
    }
    call(*_crashlytics);
}

} // namespace Kvd::Crashlytics
