#pragma once
#include "SoundManager/Timing/UpdatePump.h"

namespace Kvd::SoundManager::Internals {

// Runs a callback once, after a delay in real game time.
class ScheduledAction {
public:
    // Replaces what was scheduled before. Without a positive delay the callback runs at once.
    void Schedule(float seconds, std::function<void()> callback) {
        _callback = std::move(callback);
        if (seconds <= 0) return FinalizeAction();
        _targetTime = RealGameTime() + seconds;
        _onUpdate.Start();
    }
    bool IsScheduled() const { return _onUpdate.IsRunning(); }
    void Cancel() {
        _callback = nullptr;
        FinalizeAction();
    }

private:
    void FinalizeAction() {
        _onUpdate.Stop();
        if (const auto callback = std::exchange(_callback, nullptr)) callback();
    }

    double _targetTime = 0;
    std::function<void()> _callback;
    FrameCallback _onUpdate{[this] {
        if (RealGameTime() >= _targetTime) FinalizeAction();
    }};
};

} // namespace Kvd::SoundManager::Internals
