#pragma once
#include "Records/Forward/Rooms.h"
#include "Rooms/Level/Loader.h"
#include "Ui/Label.h"
#include "Ui/Slider.h"

namespace Roomfall {

// The launcher's panel that runs the level generator for one map, and shows the average time.
class DebugInitGeneratorProfiler final : public Component {
public:
    using ILoader = Kvd::Features::Gameplay::LevelGenerator::ILoader;

    // Ends a running measurement, and hides the last result.
    void SetMap(Ref<MapRef> map, std::shared_ptr<ILoader> loader);
    // Starts a measurement. The reason why it can't is shown in place of the result.
    void Profile() { Measure().Detach(); }

    int32_t _iterations = 20, _maxTries = 100;
    Handle<Selectable> _generatorProfilerButton;
    Handle<Slider> _generatorProfilerSlider;
    Handle<Label> _generatorProfilerText;

private:
    void OnDisable() override { SetMap(_mapRef, _loader); }
    Async<> Measure();
    // Returns the average time in milliseconds.
    Async<float> RunGenerator(CancellationToken token);
    void ShowIdle(const String& text) const;

    Ref<MapRef> _mapRef;
    std::shared_ptr<ILoader> _loader;
    std::unique_ptr<CancellationSource> _measurement;
};
DESCRIBED(DebugInitGeneratorProfiler)

} // namespace Roomfall
