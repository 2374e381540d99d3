#pragma once
#include "Scene/Application.h"
#include "Types/DateTime.h"

namespace Kvd::Meta {

// A stopwatch that goes by the frames' unscaled time. It is stopped at first. Not used by the game.
class Chronograph {
public:
    void Reset() { _start.reset(); }
    void Restart() { _start = Now(); }
    bool isRunning() const { return _start.has_value(); }
    TimeSpan elapsed() const { return TimeSpan(_start ? static_cast<int64_t>((Now() - *_start) * 1e7) : 0); }

private:
    static double Now() { return Application::Get().GetTime().unscaled; }

    std::optional<double> _start;
};

} // namespace Kvd::Meta
