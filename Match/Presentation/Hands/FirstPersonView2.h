#pragma once
#include "Cameras/CameraBrain.h"
#include "Graphics/WeaponRenderFeatureCameraData.h"
#include "Presentation/Hands/FirstPersonWeaponView2.h"
#include "Presentation/Hands/RigCompanions.h"

namespace Gameplay::Views {

// The hero's camera rig, with one set of hands for each weapon and each special action. The figure "Model" of each set
// has the look of the hero's arms, with what he wears on them, and of the weapon's rarity.
class FirstPersonView2 final : public Component, public IFirstPersonView, public IUpdate, public ILateUpdate {
public:
    // The camera root has the look rotation, and its parent the yaw alone.
    Handle<SceneObject> cameraRootTransform;
    Handle<SceneObject> cameraMovementTransform; // follows the camera bone of the hands; the cameras are below it
    Handle<SceneObject> weaponRootTransform;     // the hands are below it
    Handle<SceneObject> flashlightObject;
    Handle<Kvd::FirstPersonView::RotationDamper> rotationDamper; // both may be none
    Handle<Kvd::FirstPersonView::InertialRoll> inertialRoll;
    Handle<ImpulseSource> hitImpulseSource, landingImpulseSource;
    float baseFov = 65, weaponFovMultiplier = 1;

    void Init(Contexts& contexts) override;

    Vector3 viewPosition() const override;
    void viewPosition(Vector3 value) override;
    Quaternion viewRotation() const override;
    void viewRotation(const Quaternion& value) override;
    void viewPositionOffset(Vector3 value) override;
    Handle<Camera> viewCamera() const override { return _environmentCamera; }

    void paused(bool value) override { _paused = value; }
    void grounded(bool value) override { _grounded = value; }
    void flashlight(bool value) override;
    void SetMove(float deltaForward, float deltaStrafe) override { _speed = std::hypot(deltaForward, deltaStrafe); }
    void Hit(Vector3 hitDirection) override { hitImpulseSource->Fire(hitDirection); }
    void Dash() override;

    void CreateWeaponView(const std::shared_ptr<WeaponConfiguration>& config) override;
    Component* CreateActionHandsView(Ref<ActionHandsRef> hands) override;
    void SwitchToWeapon(const EntityRefId& weaponId, bool useFirstDraw) override;
    Component* SwitchToActionHands(Ref<ActionHandsRef> hands) override;
    Component* GetCurrentActionHands() const override { return _currentActionHandsView.Get(); }

    void Fire(float shotTime) override;
    void Reload(float reloadTime, ReloadWeaponType reloadWeaponType) override;
    void EndReload() override;
    void StartThrowGrenade(float throwGrenadeTime) override;

    Vector3 firePosition() const override;
    std::span<const Vector3> tracerPositions() override;
    const WeaponEffectAnchors* weaponAnchors() const override;
    WeaponIndicators* weaponIndicators() override;

    // The name is that of a material in Materials/.
    void SetVfxMaterial(const String& name, bool isRegular) override;

private:
    void Update() override;
    void LateUpdate() override;
    void CreateCameras(const String& path);
    void ChooseLooks();
    void Dress(const SceneObject& hands, const String& looks) const;
    template<class T> T& CreateHandsView(const String& path, const String& weaponLook = {});
    void SwitchHands(FirstPersonActionHandsView& hands);
    void StartPuttingAway(FirstPersonWeaponView2& weapon);
    void FinishPuttingAway();
    void ShowCurrentHands(bool areShown) const;
    void Land();
    void PlayStepSounds(float deltaTime);
    void FollowCameraBone(float deltaTime);

    Contexts* _contexts = nullptr;
    String _looks; // of the arms, as a model's path names them
    Handle<Camera> _environmentCamera, _backgroundCamera;
    Handle<VirtualCamera> _environmentVirtualCamera;
    Handle<Kvd::Qel::Graphics::WeaponRenderFeatureCameraData> _weaponRenderFeature;

    Map<Ref<ActionHandsRef>, Handle<FirstPersonActionHandsView>> _actionHandViews;
    Map<String, Handle<FirstPersonWeaponView2>> _weaponViews;
    Handle<FirstPersonActionHandsView> _currentActionHandsView;
    Handle<FirstPersonWeaponView2> _currentWeaponView; // none while action hands are shown

    Handle<FirstPersonWeaponView2> _leavingWeaponView; // still seen while it is being put away
    bool _paused = false, _grounded = true, _wasGrounded = true;
    float _speed = 0;
    float _stepSfxTime = 0, _hideLeftHandTime = 0, _throwGrenadeTime = 0, _putAwayTime = 0; // seconds left
    Vector3 _cameraPositionVelocity;
    float _cameraAngleVelocity = 0;
    std::vector<Vector3> _tracerPositions;
};
DESCRIBED(FirstPersonView2)

} // namespace Gameplay::Views
