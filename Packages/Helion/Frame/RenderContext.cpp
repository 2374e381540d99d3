#include "Helion/Frame/RenderContext.h"

#include "Diagnostics/Log.h"
#include "Helion/Frame/ShaderConstants.h"
#include "Types/Describe.h"

namespace Kvd::Helion {

DESCRIBE(RenderQueueType, VALUES(Opaque, Transparent, All))

void RenderContext::DrawAll(
    const CullingResults& visible, RenderQueueType queue, Material* overrideMaterial, int32_t layerMask) {
    constexpr std::string_view tag = ShaderConstants::REGULAR_SHADER_TAG_ID;
    if (queue < RenderQueueType::Opaque || queue > RenderQueueType::All)
        return LOG(Error, "Unknown type of RenderQueueType");
    if (queue != RenderQueueType::Transparent) {
        const ProfilingScope scope(*this, "GeometryOpaque");
        visible.Draw(commands, DrawSettings::Opaque(tag, layerMask, overrideMaterial));
    }
    if (queue != RenderQueueType::Opaque) {
        const ProfilingScope scope(*this, "GeometryTransparent");
        visible.Draw(commands, DrawSettings::Transparent(tag, layerMask, overrideMaterial));
    }
}

} // namespace Kvd::Helion
