#pragma once
#include "Graphics/IWeaponRenderFeature.h"
#include "Scene/Component.h"

namespace Kvd::Qel::Graphics {

// The settings of WeaponRenderFeature for the camera on its object. While it is disabled, no weapon is drawn.
class WeaponRenderFeatureCameraData final : public Component, public IWeaponRenderFeature {
public:
    float fov() const override { return _fov; }
    void fov(float value) override { _fov = value; }
    float near() const override { return _near; }
    void near(float value) override { _near = value; }
    float far() const override { return _far; }
    void far(float value) override { _far = value; }
    Handle<Material> effectMaterial() const override { return _effectMaterial; }
    void effectMaterial(Handle<Material> value) override { _effectMaterial = value; }
    Handle<Material> regularOverrideMaterial() const override { return _regularOverrideMaterial; }
    void regularOverrideMaterial(Handle<Material> value) override { _regularOverrideMaterial = value; }
    bool drawOverridenTransparents() const override { return _drawOverridenTransparents; }
    void drawOverridenTransparents(bool value) override { _drawOverridenTransparents = value; }

    // Returns the position that the camera draws where the weapon pass draws the given one.
    Vector3 TransformWorldPosition(Vector3 position) const override;

private:
    float _fov = 45, _near = 0.01f, _far = 5;
    Handle<Material> _effectMaterial, _regularOverrideMaterial;
    bool _drawOverridenTransparents = false;
};
DESCRIBED(WeaponRenderFeatureCameraData)

} // namespace Kvd::Qel::Graphics
