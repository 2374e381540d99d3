#pragma once
#include "Streams/CompositeDisposable.h"

#include <condition_variable>
#include <thread>

namespace Kvd::Vitals {

// Checks twice a second, on a thread of its own, how long ago the application's last frame was.
class FrameWatch {
public:
    // `check` gets the seconds on that thread; 0 while the window has no focus.
    explicit FrameWatch(std::function<void(double seconds)> check);

private:
    using Clock = std::chrono::steady_clock;

    void Run(std::stop_token end);

    std::function<void(double seconds)> _check;
    std::atomic<Clock::time_point> _lastFrame = Clock::now();
    std::atomic<bool> _isFocused = true;
    Disposable _frames, _focus;
    std::mutex _mutex;
    std::condition_variable_any _ended;
    std::jthread _thread; // ends before all that it uses
};

} // namespace Kvd::Vitals
