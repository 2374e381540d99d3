#pragma once
#include "Crashlytics/FrameWatch.h"
#include "Types/Type.h"

namespace Kvd::Features::AnrController {

// Settings of the watch for hangs, from the configuration of the environment.
struct AnrControllerSettings {
    bool enabled = false, killOnNotRespond = false;
    int32_t timeoutMilliseconds = 0;
};
DESCRIBED(AnrControllerSettings)

// Watches whether the application responds.
class IANRController {
public:
    virtual ~IANRController() = default;

    // Starts the watch, if there is a time-out; call it once. If isKillOnNotRespond, a program that has drawn no frame
    // for the time-out is ended, and the crash report shows where it hung.
    virtual void Start(bool isEnabled, bool isKillOnNotRespond, int32_t timeoutMilliseconds) = 0;
    // Hangs the application, to try that out.
    virtual void CauseAnr() = 0;
};

class ANRController : public IANRController {
public:
    void Start(bool isEnabled, bool isKillOnNotRespond, int32_t timeoutMilliseconds) override;
    void CauseAnr() override;

private:
    std::optional<Vitals::FrameWatch> _watch;
};

} // namespace Kvd::Features::AnrController
