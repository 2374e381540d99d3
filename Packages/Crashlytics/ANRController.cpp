#include "Crashlytics/ANRController.h"

#include "Diagnostics/Log.h"
#include "Types/Describe.h"

#include <pthread.h>
#include <signal.h>
#include <unistd.h>

namespace Kvd::Features::AnrController {

DESCRIBE(AnrControllerSettings, FIELDS(enabled, killOnNotRespond, timeoutMilliseconds))

void ANRController::Start(bool isEnabled, bool isKillOnNotRespond, int32_t timeoutMilliseconds) {
    if (_watch || !isEnabled || timeoutMilliseconds <= 0) return;
    _watch.emplace([=, this, thread = pthread_self(), isHanging = false](double seconds) mutable {
        const bool wasHanging = std::exchange(isHanging, seconds * 1000 > timeoutMilliseconds);
        if (!isHanging || wasHanging) return;
        LOG(Error, "The application does not respond");
        if (isKillOnNotRespond) pthread_kill(thread, SIGABRT);
    });
}

void ANRController::CauseAnr() {
    while (_watch) pause();
}

} // namespace Kvd::Features::AnrController
