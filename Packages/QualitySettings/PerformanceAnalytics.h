#pragma once
#include "Types/Map.h"
#include "Types/String.h"

// Measures how smoothly the game runs during named windows, which may overlap. Times are in milliseconds.
namespace Kvd::QualitySettings::PerformanceAnalytics {

// Frame times of one sampling period. The average and the rate are NaN when no frame was sampled.
struct FrametimeSamplingReport {
    float averageFrametime = 0, medianFrametime = 0;
    int32_t framesAboveThreshold = 0;
    float framesAboveThresholdRate = 0; // from 0 to 1
};

// Replaces the ring of frame times; open windows go on. Without automatic ticking, the caller calls Tick in each frame.
void Init(int32_t ringSize, float frametimeThreshold, bool ticksAutomatically);
// Records the current frame, once, while a window is open.
void Tick();

// Beginning an open window restarts it.
void BeginFrametimeSampling(const String& name);
// Returns nothing if no such window is open. Beyond one ring of frames the median is an estimate.
std::optional<FrametimeSamplingReport> EndFrametimeSampling(const String& name);

void PushAnalyticsReport(Map<String, String>& parameters, const FrametimeSamplingReport& report);
// Describes this machine for analytics.
Map<String, String> GetDeviceInfo();

} // namespace Kvd::QualitySettings::PerformanceAnalytics
