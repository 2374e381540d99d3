#include "Benchmarks/Fight/DrawnFight.h"
#include "Benchmarks/Support/Compare.h"
#include "Core/RunData/RunDataManager.h"
#include "Helion/PipelineBase.h"
#include "Quality/QelQualitySettings.h"
#include "Render/DrawScene.h"

namespace {

// The forward renderer doesn't draw again what looks the same, so no two frames may.
void TurnCameras(float degrees) {
    for (Camera* camera : Application::Get().FindComponents<Camera>()) {
        Transform& transform = camera->Object().transform;
        transform.rotation(transform.rotation() * Quaternion::Euler({0, degrees, 0}));
    }
}

// Draws nearly the same frame again and again. The first drawing compiles shaders and does not count.
double MedianDrawingTime(const Bench::DrawnFight& fight) {
    constexpr int32_t count = 15;
    std::vector<double> times;
    for (int32_t i = 0; i <= count; i++) {
        TurnCameras(i % 2 ? 0.1f : -0.1f);
        const double start = Bench::ProcessorTime();
        DrawCameras(*fight.device);
        fight.surface->WaitUntilDrawn();
        if (i > 0) times.push_back(Bench::ProcessorTime() - start);
    }
    std::ranges::sort(times);
    return times[count / 2];
}

} // namespace

// What the studio pipeline costs beside the forward renderer at its best.
BENCH(fight, UltraBesideHigh) {
    Bench::DrawnFight fight;
    fight.game.run->scope().Resolve<Gameplay::RunDataManager>()->totalMastery = 1'000'000; // no choices of abilities
    fight.HoldFire();
    for (int32_t i = 0; i < 60; i++) fight.AddBot(i % 2 ? "mob_joe" : "mob_runner", i);
    for (int32_t i = 0; i < 60; i++) fight.RunFrame();
    auto& quality = *fight.game.game->GetRootScope().Resolve<Common::QualitySettings::QelQualitySettings>();
    quality.TryOut("High");
    const double high = MedianDrawingTime(fight);
    quality.TryOut("Ultra");
    const double ultra = MedianDrawingTime(fight);
    auto& config = *dynamic_cast<Kvd::Helion::PipelineBase&>(RenderPipeline::Active()).config;
    config.useShadows = false;
    const double unshadowed = MedianDrawingTime(fight);
    config.useShadows = true;

    RecordingDevice recording;
    Bench::MemoryWalk walk;
    double recorded = 1e9; // the shortest, as other programs run too
    for (int32_t i = 0; i < 10; i++) {
        walk.Measure();
        const auto start = Bench::BenchGame::Clock::now();
        DrawCameras(recording);
        recorded = std::min(recorded, Bench::BenchGame::GetMillisecondsSince(start));
    }
    Bench::Count("Ultra, times the processor time of High", ultra / high, 5);
    Bench::Count("Ultra without shadows, times the processor time of High", unshadowed / high, 1.5);
    Bench::Count("Ultra, to record a frame with 60 bots", walk.JudgeShortest(recorded), 2);
}
