#include "Helion/Frame/Air.h"

#include "Helion/Frame/ShaderConstants.h"

namespace Kvd::Helion {

void Air::Render(RenderContext& context, const Camera& camera, const CullingResults& visible, int32_t layerMask) {
    const auto isAir = [](const DrawItem& item) {
        return item.material->shader->FindPass(ShaderConstants::AIR_SHADER_TAG_ID) >= 0;
    };
    // The first time it draws even without air, which compiles the program while a long frame doesn't matter.
    if (std::exchange(_isCompiled, true) && std::ranges::none_of(visible.Items(), isAir)) return;
    const ProfilingScope scope(context, "Air");
    const Vector2Int size = _postProcess.bufferSize();
    const int32_t target = _rtCache.Obtain({std::max(size.x / 2, 1), std::max(size.y / 2, 1)}, true, false);
    const RTData& air = _rtCache.GetRTData(target);
    context.commands.Add(air.AsTarget());
    context.commands.Add(CommandBuffer::Clear{Color{0, 0, 0, 0}});
    visible.Draw(context.commands, DrawSettings::Transparent(ShaderConstants::AIR_SHADER_TAG_ID, layerMask));
    _postProcess.BlendAir(context, air, camera);
    _rtCache.Release(target);
}

} // namespace Kvd::Helion
