#include "Crashlytics/FreezeDetector.h"

#include "Files/Files.h"
#include "Tasks/MainThread.h"

namespace Kvd::Vitals {

namespace {
constexpr double ShortestStall = 0.5, ShortestFreeze = 4.5; // seconds
}

FreezeDetector::FreezeDetector(String filePath) : _filePath(std::move(filePath)) {
    Guard([this] {
        const Bytes stored = Files::Exists(_filePath) ? Files::Read(_filePath) : "";
        if (stored.size() == sizeof _lastFreezeDuration)
            memcpy(&_lastFreezeDuration, stored.data(), sizeof _lastFreezeDuration);
        Write(0);
    });
}

FreezeDetector::~FreezeDetector() {
    _watch.reset();
    Guard([this] { Write(0); });
}

void FreezeDetector::Init(OnFreezedCallback freezedCallback) {
    _watch.emplace(
        [this, callback = std::move(freezedCallback)](double seconds) { Guard([&] { Check(seconds, callback); }); });
}

void FreezeDetector::Check(double seconds, const OnFreezedCallback& freezedCallback) {
    const int32_t stall = seconds < ShortestStall ? 0 : static_cast<int32_t>(seconds);
    if (stall != _written) Write(stall);
    if (seconds >= ShortestFreeze && !std::exchange(_isFreezeTold, true)) freezedCallback(seconds);
}

// An empty file stands for none.
void FreezeDetector::Write(int32_t seconds) {
    Files::Write(_filePath, {reinterpret_cast<const char*>(&seconds), seconds == 0 ? 0 : sizeof seconds});
    _written = seconds;
}

} // namespace Kvd::Vitals
