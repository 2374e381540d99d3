#pragma once
#include "Crashlytics/FrameWatch.h"
#include "Types/Type.h"

namespace Kvd::Features::AnrController {

// From the configuration of the environment.
struct AnrControllerSettings {
    bool enabled = false, killOnNotRespond = false;
    int32_t timeoutMilliseconds = 0;
};
DESCRIBED(AnrControllerSettings)

// Watches whether the application responds.
class IANRController {
public:
    virtual ~IANRController() = default;

    // Once. If it is told to, it ends a program that has drawn no frame for so long; the report of the crash shows
    // where it hung.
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
