#pragma once
#include "Overlays/FrameTimeStats.h"
#include "Streams/CompositeDisposable.h"
#include "Ui/Label.h"

namespace Hux::Tools {

// Shows how many frames a second there are, and how many there were on average and at worst since the last scene was
// loaded.
class UiFpsCounter final : public Component, public IUpdate {
public:
    Handle<Label> line;
    Color goodColor{0, 1, 0}, badColor{1, 0, 0};
    int32_t fpsThreshold = 20;   // fewer are bad
    float updateInterval = 0;    // seconds after the scene was loaded in which the text stays as it was
    bool showMemoryData = false; // what the program takes now and took at most, in MB

private:
    void OnEnable() override;
    void OnDisable() override { _subscriptions.Clear(); }
    void Update() override;
    void Reset();

    FrameTimeStats _stats;
    const FrameTimeStats::FrameTimeRangeStats& _full = _stats.AddFpsRange(0, INFINITY);
    double _lastTime = 0; // of a reset
    int64_t _memoryMax = 0;
    std::array<int64_t, 5> _shown{};
    CompositeDisposable _subscriptions;
};
DESCRIBED(UiFpsCounter)

} // namespace Hux::Tools
