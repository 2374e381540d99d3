#include "Render/RenderQuality.h"

#include "Render/DrawScene.h"
#include "Render/RenderPipeline.h"
#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(RenderQuality, FIELDS(name, pipeline, lightCount, hasPixelLights, hasShadowMap, isGraded, hasBloom)
                            FIELDS(nearFigures, middleFigures, inkedFigures, nearSceneryDistance))

static ReactiveProperty<int32_t>& LevelProperty() {
    static auto& level = *new ReactiveProperty<int32_t>(-1); // outlives all subscribers
    return level;
}

RenderQuality& RenderQuality::Current() {
    static RenderQuality current;
    return current;
}

List<RenderQuality> QualityLevels::All() {
    const AuthoredFile file = ReadContent("Rendering/QualityLevels");
    auto levels = AuthoredReader(file).Read<List<RenderQuality>>(file.Root());
    if (levels.IsEmpty()) file.Fail(file.Root(), "There must be at least one quality level.");
    return levels;
}

void QualityLevels::SetLevel(int32_t index) {
    const List<RenderQuality> levels = All();
    index = std::clamp(index, 0, levels.Count() - 1);
    RenderQuality::Current() = levels[index];
    RenderPipelineAsset::Use(levels[index].pipeline);
    LevelProperty().value(index);
}

void QualityLevels::ChangeLevel(int32_t index) {
    static int32_t wanted;
    wanted = index;
    const List<RenderQuality> levels = All();
    if (Level().value() < 0 || index < 0 || index >= levels.Count() ||
        levels[index].pipeline != RenderQuality::Current().pipeline)
        return SetLevel(index);
    const auto change = [](int32_t index, RenderQuality quality) -> Async<> {
        co_await CompileScene(quality);
        if (wanted == index) SetLevel(index);
    };
    change(index, levels[index]).Detach();
}

const ReadOnlyReactiveProperty<int32_t>& QualityLevels::Level() { return LevelProperty(); }

} // namespace Engine
