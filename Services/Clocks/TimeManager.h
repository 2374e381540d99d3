#pragma once
#include "Files/Preferences.h"
#include "Rules/RulesExecutionListener.h"
#include "Rules/TimeContext.h"

namespace Kvd::Meta {

// The device's own clock, in UTC.
struct DeviceClock : std::function<DateTime()> {
    using function::function;
    static DeviceClock OfSystem();

    // Measures intervals: it runs on while the device sleeps, and can't be set. Without it, the clock itself measures
    // them, as in tests.
    std::function<TimeSpan()> steady;
    TimeSpan ReadSteady() const { return steady ? steady() : (*this)() - DateTime::UnixEpoch; }
};

// The time that the player's rules go by. It is the server's, from when that is known, and goes on steadily, whatever
// the device's clock is set to. A developer can trust the device instead, and be ahead of it or behind: that lasts
// between runs. Time stands still within a frame, and while rules are in the middle of something.
class TimeManager final : public ITimeContext {
public:
    TimeManager(
        std::shared_ptr<Preferences> preferences, std::shared_ptr<IRulesExecutionListener> rules, DeviceClock device);

    DateTime utcTime() const override;
    void ResetValidTime() override { _frame = -1; }

    void SetServerTime(DateTime utcNow);

    bool IsTrustDeviceTimeEnabled() const { return _isTrustDeviceEnabled; }
    void SetTrustDeviceTime(bool trust);
    // An error unless the device is trusted. Whole seconds of it last.
    void SetTimeOffset(TimeSpan offset);
    TimeSpan GetTimeOffset() const { return _isTrustDeviceEnabled ? _offset : TimeSpan(); }

private:
    std::shared_ptr<Preferences> _preferences;
    std::shared_ptr<IRulesExecutionListener> _rules;
    DeviceClock _device;
    bool _isTrustDeviceEnabled;
    TimeSpan _offset;

    // Frame and times of the last reading of the clock.
    mutable int64_t _frame = -1;
    mutable TimeSpan _steadyTime;
    mutable DateTime _serverTime, _now;
};

} // namespace Kvd::Meta
