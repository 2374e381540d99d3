#include "Render/RenderQuality.h"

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

const ReadOnlyReactiveProperty<int32_t>& QualityLevels::Level() { return LevelProperty(); }

} // namespace Engine
