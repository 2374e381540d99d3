#include "Helion/Frame/Volumetric.h"

#include "Helion/Frame/ShaderConstants.h"

namespace Kvd::Helion {

void Volumetric::Render(RenderContext& context, const Camera& camera, const CullingResults& visible,
    const std::optional<StencilState>& stencil, int32_t layerMask) {
    using namespace ShaderConstants;
    const Vector2 size = camera.PixelSize();
    const int32_t target = _rtCache.Obtain({int32_t(size.x), int32_t(size.y)}, true, true);
    const RTData& fronts = _rtCache.GetRTData(target);

    const ProfilingScope scope(context, "Volumetric");
    context.commands.Add(fronts.AsTarget());
    context.commands.Add(CommandBuffer::Clear{Color{0, 0, 0, 0}, 1});
    context.SetGlobal(Z_BUFFER_PARAMS_SHADER_ID, CalcZBufferParams(camera));
    context.commands.Add(CommandBuffer::SetStencil{stencil});
    visible.Draw(context.commands, DrawSettings::Transparent(VOLUMETRIC_FRONT_SHADER_TAG_ID, layerMask));
    context.SetGlobal(VOLUMETRIC_DEPTH_MAP_SHADER_ID, Handle(fronts.depth.get()));
    _postProcess.SetBackRT(context, camera);
    visible.Draw(context.commands, DrawSettings::Transparent(VOLUMETRIC_BACK_SHADER_TAG_ID, layerMask));
    context.commands.Add(CommandBuffer::SetStencil{});
    _rtCache.Release(target);
}

} // namespace Kvd::Helion
