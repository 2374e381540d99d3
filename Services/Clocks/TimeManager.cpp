#include "Clocks/TimeManager.h"

#include "Scene/Application.h"

namespace Kvd::Meta {

constexpr const char* TrustDeviceTimeKey = "TrustDeviceTimeContextTime";
constexpr const char* TrustDeviceTimeOffsetKey = "TrustDeviceTimeContextTimeOffset"; // in seconds

DeviceClock DeviceClock::OfSystem() {
    DeviceClock clock(DateTime::ReadSystemClock);
    clock.steady = [] {
        timespec time;
        clock_gettime(CLOCK_BOOTTIME, &time);
        return time.tv_sec * TimeSpan::Second + TimeSpan(time.tv_nsec / 100);
    };
    return clock;
}

TimeManager::TimeManager(
    std::shared_ptr<Preferences> preferences, std::shared_ptr<IRulesExecutionListener> rules, DeviceClock device)
    : _preferences(std::move(preferences)), _rules(std::move(rules)), _device(std::move(device)),
      _isTrustDeviceEnabled(_preferences->GetInt(TrustDeviceTimeKey) == 1),
      _offset(_preferences->GetInt(TrustDeviceTimeOffsetKey) * TimeSpan::Second) {
    SetServerTime(_device());
    utcTime();
}

DateTime TimeManager::utcTime() const {
    const int64_t frame = Application::Get().GetTime().frame;
    if (frame == _frame || _rules->isInTransaction()) return _now;
    _frame = frame;
    const TimeSpan steady = _device.ReadSteady();
    _serverTime = _serverTime + std::max(steady - _steadyTime, TimeSpan());
    _steadyTime = steady;
    const DateTime now = _isTrustDeviceEnabled ? _device() + _offset : _serverTime;
    return _now = DateTime::FromUnixMilliseconds(now.UnixMilliseconds());
}

void TimeManager::SetServerTime(DateTime utcNow) {
    _serverTime = utcNow;
    _steadyTime = _device.ReadSteady();
    ResetValidTime();
}

void TimeManager::SetTrustDeviceTime(bool trust) {
    _isTrustDeviceEnabled = trust;
    _preferences->SetInt(TrustDeviceTimeKey, trust);
    _preferences->Save();
    ResetValidTime();
}

void TimeManager::SetTimeOffset(TimeSpan offset) {
    if (!_isTrustDeviceEnabled) throw InvalidOperationException("Trust deice time is not enabled");
    _offset = offset;
    _preferences->SetInt(TrustDeviceTimeOffsetKey, offset / TimeSpan::Second);
    _preferences->Save();
    ResetValidTime();
}

} // namespace Kvd::Meta
