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
    _target = _rtCache.Obtain({int32_t(size.x) / 2, int32_t(size.y) / 2}, true, true);
    const RTData& target = _rtCache.GetRTData(_target);

    const ProfilingScope scope(context, "FloorMirror");
    context.SetGlobal("_floorMirror", Handle<Texture>()); // nothing reads the target that it is drawn to
    context.commands.Add(target.AsTarget());
    context.commands.Add(CommandBuffer::Clear{camera.backgroundColor, 1});
    context.commands.Add(CommandBuffer::SetCamera{_reflected->view, _reflected->projection});
    context.DrawAll(*_reflected, RenderQueueType::Opaque, nullptr, layerMask);
    context.SetGlobal("_floorMirror", Handle(target.color.get()));
}

void FloorMirror::Release() {
    if (_target != RTCache::INVALID_ID) _rtCache.Release(std::exchange(_target, RTCache::INVALID_ID));
    _reflected = nullptr;
}

} // namespace Kvd::Helion
