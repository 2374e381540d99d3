#include "Graphics/WeaponRenderFeatureStudio.h"

#include "Helion/PipelineBase.h"

namespace Kvd::Qel::Graphics {

WeaponRenderFeatureStudio::WeaponRenderFeatureStudio(Handle<Camera> cameraPlayer, Handle<Camera> cameraEnvironment)
    : _cameraPlayer(cameraPlayer), _cameraEnvironment(cameraEnvironment) {
    const auto* pipeline = dynamic_cast<const Helion::PipelineBase*>(&RenderPipeline::Active());
    if (!pipeline) return;
    for (auto& pass : pipeline->config->renderPassesAsset.passes)
        if (!_vfxPass && pass.name == "PlayerVFX") _vfxPass = {pipeline->config, &pass};
}

void WeaponRenderFeatureStudio::effectMaterial(Handle<Material> value) {
    if (!_vfxPass) return;
    _vfxPass->overrideMaterial = value;
    _vfxPass->isEnabled = bool(value);
}

Vector3 WeaponRenderFeatureStudio::TransformWorldPosition(Vector3 position) const {
    if (!_cameraPlayer || !_cameraEnvironment) return position;
    return _cameraPlayer->ViewportToWorld(_cameraEnvironment->WorldToViewport(position));
}

} // namespace Kvd::Qel::Graphics
