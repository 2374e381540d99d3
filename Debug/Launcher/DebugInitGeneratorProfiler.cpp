#include "Launcher/DebugInitGeneratorProfiler.h"

#include "Diagnostics/Log.h"
#include "Records/Maps.h"
#include "Rooms/Level/LevelGeneratorProfiler.h"
#include "Scene/Application.h"
#include "Text/Format.h"
#include "Types/Describe.h"

namespace Roomfall {

DESCRIBE(DebugInitGeneratorProfiler, BASE(Component) FIELDS(_iterations, _maxTries, _generatorProfilerButton,
                                         _generatorProfilerSlider, _generatorProfilerText) ACTIONS(Profile))

void DebugInitGeneratorProfiler::SetMap(Ref<MapRef> map, std::shared_ptr<ILoader> loader) {
    if (const auto running = std::move(_measurement)) running->Cancel();
    _mapRef = map;
    _loader = std::move(loader);
    ShowIdle("");
}

void DebugInitGeneratorProfiler::ShowIdle(const String& text) const {
    _generatorProfilerButton->interactable(true);
    _generatorProfilerSlider->Object().activeSelf(false);
    _generatorProfilerText->text(text);
}

Async<> DebugInitGeneratorProfiler::Measure() {
    SetMap(_mapRef, _loader);
    _measurement = std::make_unique<CancellationSource>();
    try {
        ShowIdle(Format("{0:F2}ms", co_await RunGenerator(_measurement->Token())));
    } catch (const OperationCanceledException&) {
    } catch (const Exception& error) {
        LOG_AS(AppLogger, Error, "{0}", error.what());
        ShowIdle(Format("<color=ruby>{0}</color>", error.what()));
    }
}

Async<float> DebugInitGeneratorProfiler::RunGenerator(CancellationToken token) {
    using namespace Kvd::Features::Gameplay::LevelGenerator;
    if (!_mapRef) throw InvalidOperationException("Must call SetMap() before calling profiler");
    if (_mapRef->levelGeneratorConfigName.IsNullOrEmpty())
        throw InvalidDataException(Format("There is no level generator config for map \"{0}\"", _mapRef->id));
    _generatorProfilerButton->interactable(false);
    _generatorProfilerSlider->Object().activeSelf(true);
    _generatorProfilerSlider->value(0);

    const std::shared_ptr<ILoader> loader = _loader;
    const auto* config =
        co_await loader->LoadAsync<LevelGeneratorConfig>("Levels/" + _mapRef->levelGeneratorConfigName, token);
    const Async<LevelGeneratorData> data = LevelGeneratorData::Prepare(loader.get(), config, token);
    co_await data;
    LevelGeneratorProfiler::Result result;
    const Disposable progress = Application::Get().Frames(Phase::LateUpdate).Subscribe([&](float) {
        _generatorProfilerSlider->value(float(result.IterationsSucceeded) / float(_iterations));
    });
    co_await LevelGeneratorProfiler::Start(config, &data.Result(), _iterations, _maxTries, &result, {}, token);
    co_return result.TimeAverage;
}

} // namespace Roomfall
