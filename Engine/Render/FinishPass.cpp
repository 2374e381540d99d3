#include "Render/FinishPass.h"

#include "Input/Input.h"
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

Areas FinishPass::Present(RenderDevice& device, const Areas& changed) {
    const bool isGraded = RenderQuality::Current().isGraded, hasBloom = isGraded && RenderQuality::Current().hasBloom;
    const Vector4 grading = PostProcessVolume::Blend();
    const Screen& screen = Input::Get().screen;
    const Rect whole = {0, 0, float(screen.width), float(screen.height)};
    Areas areas;
    if (std::exchange(_grading, grading) != grading || (!changed.IsEmpty() && _color->width != screen.width))
        areas.Add(whole);
    const float reach = hasBloom ? 32 : 4; // of the bloom or the smoothing, in pixels
    for (const Rect& area : changed)
        areas.Add(
            Rect{area.x - reach, area.y - reach, area.width + 2 * reach, area.height + 2 * reach}.Intersect(whole));
    const int32_t id = device.screen ? device.screen->InstanceId() : 0;
    const bool isKept = std::exchange(_screen, id) == id && id != 0;
    if (isKept && areas.IsEmpty()) return areas;

    if (!_material)
        _material = std::make_unique<Material>(Application::Get().GetAssets().Get<Shader>("Shaders/Finish"));
    CommandBuffer commands;
    const auto draw = [&](std::string_view tag, Texture& source, Texture* target, Vector4 stride = {}) {
        commands.Add(CommandBuffer::SetTarget{target});
        if (!target && isKept) commands.Add(CommandBuffer::SetClip{areas.Bounds()});
        commands.Add(CommandBuffer::DrawMesh{&ScreenTriangle(), _material.get(), {}, 0,
            std::max(_material->shader->FindPass(tag), 0),
            {{"picture", Handle(&source)}, {"bloom", Handle(_bloom.get())}, {"stride", stride}, {"grading", grading}}});
    };
    if (hasBloom) {
        draw("Bright", *_color, _bloom.get(), {1.0f / _color->width, 1.0f / _color->height});
        draw("Blur", *_bloom, _blurred.get(), {1.5f / _bloom->width, 0});
        draw("Blur", *_blurred, _bloom.get(), {0, 1.5f / _bloom->height});
    }
    draw(hasBloom ? "FinishWithBloom" : isGraded ? "Finish" : "Copy", *_color, nullptr);
    device.Execute(commands);
    return areas;
}

} // namespace Engine
