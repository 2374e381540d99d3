#pragma once
#include "Graphics/IWeaponRenderFeature.h"
#include "Helion/Frame/PipelineConfig.h"

namespace Kvd::Qel::Graphics {

// The weapon's settings under the studio pipeline: those of a camera of its own, and the pass "PlayerVFX" for effects.
// Not used by the game.
class WeaponRenderFeatureStudio final : public IWeaponRenderFeature {
public:
    // Looks for that pass in the active pipeline. Either camera may be missing.
    WeaponRenderFeatureStudio(Handle<Camera> cameraPlayer, Handle<Camera> cameraEnvironment);

    float fov() const override { return _cameraPlayer ? _cameraPlayer->fieldOfView : 60; }
    void fov(float value) override { Set(&Camera::fieldOfView, value); }
    float near() const override { return _cameraPlayer ? _cameraPlayer->nearClipPlane : 0.001f; }
    void near(float value) override { Set(&Camera::nearClipPlane, value); }
    float far() const override { return _cameraPlayer ? _cameraPlayer->farClipPlane : 100; }
    void far(float value) override { Set(&Camera::farClipPlane, value); }
    // The pass is enabled while it has one.
    Handle<Material> effectMaterial() const override { return _vfxPass ? _vfxPass->overrideMaterial : nullptr; }
    void effectMaterial(Handle<Material> value) override;
    // The override materials of regular geometry are stored, but not drawn with here.
    Handle<Material> regularOverrideMaterial() const override { return _regularOverrideMaterial; }
    void regularOverrideMaterial(Handle<Material> value) override { _regularOverrideMaterial = value; }
    bool drawOverridenTransparents() const override { return _drawOverridenTransparents; }
    void drawOverridenTransparents(bool value) override { _drawOverridenTransparents = value; }

    // Returns the position that the player camera draws where the environment camera draws the given one.
    Vector3 TransformWorldPosition(Vector3 position) const override;

private:
    void Set(float Camera::* member, float value) {
        if (_cameraPlayer) (*_cameraPlayer).*member = value;
    }

    const Handle<Camera> _cameraPlayer, _cameraEnvironment;
    std::shared_ptr<Helion::RenderPassesConfiguration::Pass> _vfxPass;
    Handle<Material> _regularOverrideMaterial;
    bool _drawOverridenTransparents = false;
};

} // namespace Kvd::Qel::Graphics
