#include "Graphics/OutlineIgnoreDepthRenderFeature.h"

#include "Types/Describe.h"

namespace Kvd::Qel::Graphics {

DESCRIBE(OutlineIgnoreDepthRenderFeature, BASE(RenderFeature) FIELDS(layerMask, setFakeDepthMaterial))

void OutlineIgnoreDepthRenderFeature::Execute(
    CommandBuffer& commands, const Camera&, const CullingResults& visible) const {
    if (Material* fakeDepth = setFakeDepthMaterial.Get()) {
        visible.Draw(commands, DrawSettings::Opaque(ForwardTag, layerMask, fakeDepth));
        visible.Draw(commands, DrawSettings::Opaque(UnlitTag, layerMask, fakeDepth));
        visible.Draw(commands, DrawSettings::Transparent(UnlitTag, layerMask, fakeDepth));
        visible.Draw(commands, DrawSettings::Transparent(ForwardTag, layerMask, fakeDepth));
    }
    visible.Draw(commands, DrawSettings::Opaque(PassTag(), layerMask));
}

} // namespace Kvd::Qel::Graphics
