#include "Render/FinishPass.h"

#include "Render/PostProcessVolume.h"
#include "Render/RenderQuality.h"
#include "Scene/Application.h"

namespace Engine {

Mesh& ScreenTriangle() {
    static Mesh triangle("Screen");
    if (triangle.Version() > 0) return triangle;
    MeshData data{{{{-1, 3, 0}, {0, 2}}, {{-1, -1, 0}, {0, 0}}, {{3, -1, 0}, {2, 0}}}, {0, 2, 1}};
    triangle.Swap(data);
    return triangle;
}

bool FinishPass::IsNeeded() {
    return RenderQuality::Current().isGraded || QualityLevels::resolutionScalingFixedDPIFactor < 1;
}

CommandBuffer::SetTarget FinishPass::Begin(Vector2 size) {
    const float factor = QualityLevels::resolutionScalingFixedDPIFactor;
    const Vector2 scaled = size * (factor < 1 ? std::max(factor, 0.25f) : 1);
    const int32_t width = std::max(scaled.x, 1.0f), height = std::max(scaled.y, 1.0f);
    if (!_color || _color->width != width || _color->height != height) {
        _color = std::make_unique<Texture>("Scene", width, height);
        _depth = std::make_unique<Texture>("Scene depth", width, height, TextureFormat::Depth);
        for (auto* quarter : {&_bloom, &_blurred})
            *quarter = std::make_unique<Texture>("Bloom", std::max(width / 4, 1), std::max(height / 4, 1));
    }
    return {_color.get(), _depth.get()};
}

void FinishPass::Present(RenderDevice& device) {
    if (!_material)
        _material = std::make_unique<Material>(Application::Get().GetAssets().Get<Shader>("Shaders/Finish"));
    CommandBuffer commands;
    const auto draw = [&](std::string_view tag, Texture& source, Texture* target, Vector4 stride = {}) {
        commands.Add(CommandBuffer::SetTarget{target});
        commands.Add(CommandBuffer::DrawMesh{&ScreenTriangle(), _material.get(), {}, 0,
            std::max(_material->shader->FindPass(tag), 0),
            {{"picture", Handle(&source)}, {"bloom", Handle(_bloom.get())}, {"stride", stride},
                {"grading", PostProcessVolume::Blend()}}});
    };
    const bool isGraded = RenderQuality::Current().isGraded, hasBloom = isGraded && RenderQuality::Current().hasBloom;
    if (hasBloom) {
        draw("Bright", *_color, _bloom.get(), {1.0f / _color->width, 1.0f / _color->height});
        draw("Blur", *_bloom, _blurred.get(), {1.5f / _bloom->width, 0});
        draw("Blur", *_blurred, _bloom.get(), {0, 1.5f / _bloom->height});
    }
    draw(hasBloom ? "FinishWithBloom" : isGraded ? "Finish" : "Copy", *_color, nullptr);
    device.Execute(commands);
}

} // namespace Engine
