#include "Overlays/UiFpsCounter.h"

#include "Diagnostics/FPSMem.h"
#include "Scene/Application.h"
#include "Text/Format.h"
#include "Types/Describe.h"

namespace Hux::Tools {

DESCRIBE(UiFpsCounter, BASE(Component) FIELDS(line, goodColor, badColor, fpsThreshold, updateInterval, showMemoryData))

void UiFpsCounter::OnEnable() {
    Reset();
    Application::Get().sceneLoaded.Subscribe([this](Scene*) { Reset(); }).AddTo(_subscriptions);
}

void UiFpsCounter::Reset() {
    _stats.Reset();
    _lastTime = Application::Get().GetTime().unscaled;
    _memoryMax = 0;
}

void UiFpsCounter::Update() {
    const Time& time = Application::Get().GetTime();
    _stats.Update(time.unscaled, time.unscaledDelta);
    if (!line || time.unscaled - _lastTime <= updateInterval) return;

    const auto rate = [](float frameTime) { return frameTime > 0 ? 1 / frameTime : 0; };
    const float current = rate(_stats.instantFrameTime());
    line->color(current < fpsThreshold ? badColor : goodColor);
    const int64_t memory = showMemoryData ? Kvd::FPSMemorySpy::FPSMem::memorySize().inMb() : 0;
    _memoryMax = std::max(_memoryMax, memory);
    const std::array<int64_t, 5> numbers = {
        std::lround(current), std::lround(rate(_full.avg())), std::lround(rate(_full.max())), memory, _memoryMax};
    // Most frames change nothing, and then cost no memory.
    if (std::exchange(_shown, numbers) == numbers) return;
    const auto [now, average, least, megabytes, most] = numbers;
    const String text = Format("FPS:{0}(avg:{1} min:{2})", now, average, least);
    line->text(showMemoryData ? text + Format(" mem:{0}/{1}", megabytes, most) : text);
}

} // namespace Hux::Tools
