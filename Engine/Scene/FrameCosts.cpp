#include "Scene/FrameCosts.h"

#include "Tasks/MainThread.h"

#include <time.h>

namespace Engine {

namespace {

struct Cost {
    std::string work;
    double milliseconds;
    int32_t count;
};

double limit = 0, frameStart = 0, frameClock = 0;
std::vector<Cost> costs; // of this frame
FrameCosts::Scope* innermost = nullptr;

double TimeOf(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return now.tv_sec * 1e3 + now.tv_nsec / 1e6;
}

} // namespace

double FrameCosts::ThreadTime() { return TimeOf(CLOCK_THREAD_CPUTIME_ID); }

void FrameCosts::PrintAbove(double milliseconds) {
    limit = milliseconds;
    _isOn = true;
    BeginFrame();
}

void FrameCosts::Scope::Begin(const char* what, const String& name) {
    if (!MainThread::IsCurrent()) return;
    _what = what;
    _name = &name;
    _outer = std::exchange(innermost, this);
    _start = ThreadTime();
}

void FrameCosts::Scope::End() {
    const double time = ThreadTime() - _start;
    innermost = _outer;
    if (_outer) _outer->_inner += time;
    std::string work = std::string(_what) + " " + std::string(_name->View());
    const auto known = std::ranges::find(costs, work, &Cost::work);
    Cost& cost = known != costs.end() ? *known : costs.emplace_back(std::move(work), 0, 0);
    cost.milliseconds += time - _inner;
    cost.count++;
}

void FrameCosts::BeginFrame() {
    if (!_isOn) return;
    costs.clear();
    frameStart = ThreadTime();
    frameClock = TimeOf(CLOCK_MONOTONIC);
}

void FrameCosts::EndFrame(int64_t frame) {
    constexpr double least = 0.5; // less explains nothing
    const double time = _isOn ? ThreadTime() - frameStart : 0;
    if (!_isOn || time <= limit) return;
    fprintf(stderr, "Frame %lld, from %.3f to %.3f s, took %.1f ms:\n", static_cast<long long>(frame), frameClock / 1e3,
        TimeOf(CLOCK_MONOTONIC) / 1e3, time);
    std::ranges::sort(costs, std::greater(), &Cost::milliseconds);
    for (const auto& [work, milliseconds, count] : costs)
        if (milliseconds >= least) fprintf(stderr, "%8.1f  %s (%d)\n", milliseconds, work.c_str(), count);
}

} // namespace Engine
