#include "Helion/Frame/FloorMirror.h"

namespace Kvd::Helion {

void FloorMirror::Render(
    RenderContext& context, const Camera& camera, const CullingResults& visible, int32_t layerMask) {
    const ShaderValue* floor = visible.globals.Find("roomFloor");
    if (!floor) return context.SetGlobal("_floorMirrorStrength", 0.0f);

    // Mirrored twice, so that triangles keep their front: at the floor, and sideways.
    const Matrix atFloor = Matrix::Place({0, 2 * std::get<float>(*floor), 0}, {}, {1, -1, 1});
    const Matrix sideways = Matrix::Place({}, {}, {-1, 1, 1});
    _reflected = std::make_unique<const CullingResults>(
        visible.view * atFloor, sideways * visible.projection, camera.cullingMask & layerMask, visible.options);
    const Vector2 size = camera.PixelSize();
    const int32_t width = size.x, height = size.y;
    const RTData& mirror = Obtain({width / 2, height / 2}, true);

    const ProfilingScope scope(context, "FloorMirror");
    // Nothing reads the targets that it is drawn to.
    context.SetGlobal("_floorMirror", Handle<Texture>());
    context.SetGlobal("_floorStreaks", Handle<Texture>());
    context.commands.Add(mirror.AsTarget());
    context.commands.Add(CommandBuffer::Clear{camera.backgroundColor, 1});
    context.commands.Add(CommandBuffer::SetCamera{_reflected->view, _reflected->projection});
    context.DrawAll(*_reflected, RenderQueueType::Opaque, nullptr, layerMask);
    context.SetGlobal("_floorMirror", Handle(mirror.color.get()));

    const Vector2Int small = {std::max(width / 4, 1), std::max(height / 8, 1)};
    const RTData &blurred = Obtain(small, false), &streaks = Obtain(small, false);
    _postProcess.BlurUpright(context, mirror, blurred, 1);
    _postProcess.BlurUpright(context, blurred, streaks, 1.2f);
    context.SetGlobal("_floorStreaks", Handle(streaks.color.get()));
}

const RTData& FloorMirror::Obtain(Vector2Int size, bool hasDepth) {
    return _rtCache.GetRTData(_targets.emplace_back(_rtCache.Obtain(size, true, hasDepth)));
}

void FloorMirror::Release() {
    for (const int32_t target : std::exchange(_targets, {})) _rtCache.Release(target);
    _reflected = nullptr;
}

} // namespace Kvd::Helion
