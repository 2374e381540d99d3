#include "Graphics/WeaponRenderFeature.h"

#include "Graphics/WeaponRenderFeatureCameraData.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Kvd::Qel::Graphics {

DESCRIBE(WeaponRenderFeature, BASE(RenderFeature) FIELDS(layerMask, clearZ, useDifferentProjection))

void WeaponRenderFeature::Execute(CommandBuffer& commands, const Camera& camera, const CullingResults& visible) const {
    const auto* data = camera.Object().GetComponent<WeaponRenderFeatureCameraData>();
    if (!data || !data->enabled()) return;
    if (clearZ) commands.Add(CommandBuffer::Clear{.depth = 1});
    if (useDifferentProjection)
        commands.Add(CommandBuffer::SetCamera{
            visible.view, Matrix::Perspective(data->fov(), camera.Aspect(), data->near(), data->far())});

    Material* replacement = data->regularOverrideMaterial().Get();
    visible.Draw(commands, DrawSettings::Opaque(ForwardTag, layerMask, replacement));
    visible.Draw(commands, DrawSettings::Opaque(UnlitTag, layerMask, replacement));
    if (!replacement || data->drawOverridenTransparents()) {
        visible.Draw(commands, DrawSettings::Transparent(UnlitTag, layerMask, replacement));
        visible.Draw(commands, DrawSettings::Transparent(ForwardTag, layerMask, replacement));
    }
    if (Material* effect = data->effectMaterial().Get())
        visible.Draw(commands, DrawSettings::Opaque(ForwardTag, layerMask, effect));
}

} // namespace Kvd::Qel::Graphics
