#include "Crashlytics/FreezeDetector.h"

#include "Diagnostics/Log.h"
#include "Files/Files.h"
#include "Tasks/MainThread.h"

namespace Kvd::Vitals {

namespace {

constexpr double ShortestStall = 0.5, ShortestFreeze = 4.5; // seconds

// The game goes on without the file, on a full disk for example.
template<class F> void UseFile(F&& use) {
    try {
        use();
    } catch (const IOException& error) {
        LOG_AS(FreezeDetector, Warn, "The next run won't know of a freeze: {0}", error.Message());
    }
}

} // namespace

FreezeDetector::FreezeDetector(String filePath) : _filePath(std::move(filePath)) {
    UseFile([this] {
        const Bytes stored = Files::Exists(_filePath) ? Files::Read(_filePath) : "";
        if (stored.size() == sizeof _lastFreezeDuration)
            memcpy(&_lastFreezeDuration, stored.data(), sizeof _lastFreezeDuration);
        _written = _lastFreezeDuration;
    });
    Write(0);
}

FreezeDetector::~FreezeDetector() {
    _watch.reset();
    Write(0);
}

void FreezeDetector::Init(OnFreezedCallback freezedCallback) {
    _watch.emplace(
        [this, callback = std::move(freezedCallback)](double seconds) { Guard([&] { Check(seconds, callback); }); });
}

void FreezeDetector::Check(double seconds, const OnFreezedCallback& freezedCallback) {
    Write(seconds < ShortestStall ? 0 : static_cast<int32_t>(seconds));
    if (seconds >= ShortestFreeze && !std::exchange(_isFreezeTold, true)) freezedCallback(seconds);
}

// An empty file stands for none, as does no file.
void FreezeDetector::Write(int32_t seconds) {
    if (std::exchange(_written, seconds) == seconds) return; // it would wait for the disk
    UseFile(
        [&] { Files::Write(_filePath, {reinterpret_cast<const char*>(&seconds), seconds == 0 ? 0 : sizeof seconds}); });
}

} // namespace Kvd::Vitals
