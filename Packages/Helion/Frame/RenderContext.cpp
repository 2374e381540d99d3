#include "Helion/Frame/RenderContext.h"

#include "Diagnostics/Log.h"
#include "Types/Describe.h"

namespace Kvd::Helion {

DESCRIBE(RenderQueueType, VALUES(Opaque, Transparent, All))

void RenderContext::DrawAll(
    const CullingResults& visible, RenderQueueType queue, Material* overrideMaterial, int32_t layerMask) {
    if (queue < RenderQueueType::Opaque || queue > RenderQueueType::All)
        return LOG(Error, "Unknown type of RenderQueueType");
    if (queue != RenderQueueType::Transparent) {
        const ProfilingScope scope(*this, "GeometryOpaque");
        visible.Draw(commands, DrawSettings::Opaque(ForwardTag, layerMask, overrideMaterial));
        visible.Draw(commands, DrawSettings::Opaque(UnlitTag, layerMask));
    }
    if (queue != RenderQueueType::Opaque) {
        const ProfilingScope scope(*this, "GeometryTransparent");
        visible.Draw(commands, DrawSettings::Transparent(ForwardTag, layerMask, overrideMaterial));
        visible.Draw(commands, DrawSettings::Transparent(UnlitTag, layerMask));
    }
}

} // namespace Kvd::Helion
