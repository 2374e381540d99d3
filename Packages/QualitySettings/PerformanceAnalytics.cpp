#include "QualitySettings/PerformanceAnalytics.h"

#include "Diagnostics/Log.h"
#include "QualitySettings/HardwareMap.h"
#include "Scene/Application.h"

namespace Kvd::QualitySettings::PerformanceAnalytics {

namespace {

// One open window.
struct FpsData {
    int32_t unprocessed = 0; // how many of the newest samples in the ring it has not taken in
    int32_t frameCount = 0, framesAboveThreshold = 0;
    double totalMilliSeconds = 0;
    double median = 0; // 0 until it is computed
};

struct FrametimeSamplingEventHandler final : Component, IUpdate {
    void Update() override { Tick(); }
};

Map<String, FpsData> windows;
std::vector<float> ring; // grows up to its capacity, and is then overwritten from its start
int32_t ringCapacity = 0, ringHead = 0;
float threshold = 0;
Handle<SceneObject> ticker;
int64_t lastFrameTicked = -1;

double MedianOfRing() {
    std::vector<float> sorted = ring;
    std::ranges::sort(sorted);
    return (sorted[(sorted.size() - 1) / 2] + sorted[sorted.size() / 2]) / 2;
}

void Process(FpsData& window) {
    if (window.unprocessed == 0) return;
    const bool wasMedianKnown = window.median != 0;
    if (!wasMedianKnown) window.median = MedianOfRing();
    for (; window.unprocessed > 0; window.unprocessed--) {
        const float sample = ring[(ringHead - window.unprocessed + ringCapacity) % ringCapacity];
        window.totalMilliSeconds += sample;
        window.frameCount++;
        window.framesAboveThreshold += sample > threshold;
        const double step = window.totalMilliSeconds / window.frameCount / window.frameCount;
        if (wasMedianKnown) window.median += window.median > sample ? -step : step;
    }
}

void ProcessAndClearRing() {
    for (auto& [name, window] : windows) Process(window);
    ring.clear();
    ringHead = 0;
}

} // namespace

void Init(int32_t ringSize, float frametimeThreshold, bool ticksAutomatically) {
    if (ringSize < 1) throw ArgumentOutOfRangeException("ringSize");
    ProcessAndClearRing();
    ringCapacity = ringSize;
    threshold = frametimeThreshold;
    lastFrameTicked = -1;
    if (ticksAutomatically && !ticker) {
        ticker = &Application::Get().LastingScene().Add("FrametimeSamplingTicker");
        ticker->AddComponent<FrametimeSamplingEventHandler>();
    } else if (!ticksAutomatically && ticker) {
        ticker->DestroyNow();
    }
}

void Tick() {
    const Time& time = Application::Get().GetTime();
    if (windows.Count() == 0 || std::exchange(lastFrameTicked, time.frame) == time.frame) return;
    ring.resize(std::max<size_t>(ring.size(), ringHead + 1));
    ring[ringHead] = time.unscaledDelta * 1000;
    ringHead = (ringHead + 1) % ringCapacity;
    for (auto& [name, window] : windows) {
        window.unprocessed++;
        if (ringHead == 0) Process(window);
    }
}

void BeginFrametimeSampling(const String& name) {
    if (ringCapacity == 0) return LOG_AS(AppLogger, Warn, "You should call Init() first!");
    if (EndFrametimeSampling(name))
        LOG_AS(AppLogger, Warn,
            "Frametime sampling has been restarted due to two consequtive calls to BeginFrametimeSampling() without "
            "EndFrametimeSampling() inbetween.");
    windows.Add(name, {});
}

std::optional<FrametimeSamplingReport> EndFrametimeSampling(const String& name) {
    if (!windows.Contains(name)) return std::nullopt;
    FpsData window = windows.Get(name);
    windows.Remove(name);
    Process(window);
    if (windows.Count() == 0) ProcessAndClearRing();
    const double frames = window.frameCount > 0 ? window.frameCount : NAN;
    return FrametimeSamplingReport{float(window.totalMilliSeconds / frames), float(window.median),
        window.framesAboveThreshold, float(window.framesAboveThreshold / frames)};
}

void PushAnalyticsReport(Map<String, String>& parameters, const FrametimeSamplingReport& report) {
    parameters.Set("averageFrametime", ToText(report.averageFrametime));
    parameters.Set("medianFrametime", ToText(report.medianFrametime));
    parameters.Set("threshFrameRate", ToText(report.framesAboveThresholdRate));
}

Map<String, String> GetDeviceInfo() {
    const SystemInfo& system = SystemInfo::Current();
    return {{"Model", system.deviceModel}, {"CPU", ToText(system.processorCount)}, {"GName", system.gpuName},
        {"GVendor", system.gpuVendor}, {"GVersion", system.graphicsVersion}, {"MEM", ToText(system.memoryMegabytes)},
        {"BRD", DeviceInfo::systemOnChip()}, {"OS", system.operatingSystem},
        {"OEM", system.deviceVendor + " " + system.deviceModel}, {"Platform", "Standalone"}};
}

} // namespace Kvd::QualitySettings::PerformanceAnalytics
