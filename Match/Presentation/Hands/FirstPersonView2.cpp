#include "Presentation/Hands/FirstPersonView2.h"

#include "Core/Animators/AnimationControllerConsts.h"
#include "Core/Components/Singleton.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Lifetime/EntityObjects.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/ActionHands.h"
#include "Models/Figure.h"
#include "Presentation/Vfx/VFXPlayer.h"
#include "Records/Heroes.h"
#include "Records/Skills.h"
#include "Render/Renderer.h"
#include "Scene/Application.h"
#include "Scene/Instantiate.h"
#include "Shell/BlendShapes/BlendShapesProvider.h"
#include "Text/Format.h"
#include "Types/Describe.h"
#include "Types/Rotations.h"
#include "Types/Smooth.h"
#include "Utils/Rendering/PipelineCameraController.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::Views {

namespace Names = AnimationControllerConsts;
using Kvd::Features::Gameplay::BlendShapes::Runtime::BlendShapeWeights;

DESCRIBE(FirstPersonView2,
    BASE(Component) FIELDS(cameraRootTransform, cameraMovementTransform, weaponRootTransform, flashlightObject,
        rotationDamper, inertialRoll, hitImpulseSource, landingImpulseSource, baseFov, weaponFovMultiplier))

void FirstPersonView2::Init(Contexts& contexts) {
    _contexts = &contexts;
    CreateCameras(contexts.singleton.services().gameplayCommonRef->envCameraPath);
    flashlight(false);
    ChooseLooks();
}

void FirstPersonView2::ChooseLooks() {
    const GameplayOptions& options = _contexts->singleton.options();
    const HeroVisualRef& visual = *options.heroInfo.heroRef->visualRef;
    const SceneObject& hero = Application::Get().GetTemplates().Get(visual.gameplayCharacterAsset);
    _looks = "+" + hero.RequireComponent<Figure>().model->name;
    if (!visual.femaleHands) _looks = _looks + "+MensHands";
    for (const EquipmentInfo& item : options.equipmentInfos)
        if (!item.path.IsNullOrEmpty()) _looks = _looks + "+" + item.path;
}

void FirstPersonView2::Dress(const SceneObject& hands, const String& looks) const {
    const SceneObject* arms = hands.FindChild("Model");
    auto* figure = arms ? arms->GetComponent<Figure>() : nullptr;
    if (!figure || !figure->model) return;
    figure->model = &Application::Get().GetAssets().Get<Model>(figure->model->name + looks);
    for (const EquipmentInfo& item : _contexts->singleton.options().equipmentInfos)
        BlendShapeWeights::Apply(&item.blendShapeWeights, std::array{figure});
}

void FirstPersonView2::CreateCameras(const String& path) {
    const SceneObject& rig = InstantiatePrefab(path, cameraMovementTransform.Get());
    const auto cameraNamed = [&](std::string_view name) {
        const SceneObject* child = rig.FindChild(name);
        return child ? child->GetComponent<Camera>() : nullptr;
    };
    _environmentVirtualCamera = rig.GetComponent<VirtualCamera>();
    _environmentCamera = cameraNamed("EnvCamera");
    _backgroundCamera = cameraNamed("BackCamera");
    if (_environmentCamera)
        _weaponRenderFeature =
            _environmentCamera->Object().GetComponent<Kvd::Qel::Graphics::WeaponRenderFeatureCameraData>();
    if (!_weaponRenderFeature)
        throw InvalidOperationException(
            Format("Couldn't find WeaponRenderFeatureCameraData on environment camera {0}", rig.name));

    const auto stack = _contexts->singleton.services().TryResolve<::Utils::PipelineCameraController>();
    if (!stack) return;
    // Rooms without windows need no background camera, which would cost a pass.
    if (_backgroundCamera) stack->SetBaseCamera(*_backgroundCamera);
    stack->InsertCamera(*_environmentCamera, _backgroundCamera ? 1 : 0);
}

Vector3 FirstPersonView2::viewPosition() const { return Object().transform.position(); }
void FirstPersonView2::viewPosition(Vector3 value) { Object().transform.position(value); }
Quaternion FirstPersonView2::viewRotation() const { return cameraRootTransform->transform.rotation(); }
void FirstPersonView2::viewPositionOffset(Vector3 value) { cameraRootTransform->transform.localPosition(value); }
void FirstPersonView2::flashlight(bool value) { flashlightObject->activeSelf(value); }

void FirstPersonView2::viewRotation(const Quaternion& value) {
    cameraRootTransform->Parent()->transform.rotation(Quaternion::Euler({0, value.EulerAngles().y, 0}));
    cameraRootTransform->transform.rotation(value);
}

template<class T> T& FirstPersonView2::CreateHandsView(const String& path, const String& weaponLook) {
    // It stays inactive until it is switched to, so that its scripts wake after they have their contexts.
    std::unique_ptr<SceneObject> copy = Copy(Application::Get().GetTemplates().Get(path));
    T* view = copy->GetComponent<T>();
    if (!view) throw InvalidOperationException(Format("{0} has no {1}.", path, TypeOf<T>().name));
    copy->activeSelf(false);
    Dress(*copy, _looks + weaponLook); // the weapon's comes last, so that it leaves the arms alone
    copy->ForEach([](SceneObject& part) { part.layer(Common::LayerConsts::PlayerLayer); });
    SceneObject& hands = weaponRootTransform->AddChild(std::move(copy));
    for (Renderer* renderer : hands.GetComponentsInChildren<Renderer>(true))
        renderer->probeAnchor = cameraRootTransform;
    if (auto* player = hands.GetComponent<Kvd::Features::Gameplay::Vfx::Presentation::VFXPlayer>())
        player->Init(VfxEntityFactory(_contexts->vfx), &_environmentCamera->Object());
    return *view;
}

void FirstPersonView2::CreateWeaponView(const std::shared_ptr<WeaponConfiguration>& config) {
    if (_weaponViews.Find(config->weaponId)) return;
    auto& view =
        CreateHandsView<FirstPersonWeaponView2>(config->firstPersonPath(), "+" + config->weaponRef->rarityRef->id.id);
    view.Init(_contexts->sfx, *config);
    _weaponViews.Add(config->weaponId, &view);
}

Component* FirstPersonView2::CreateActionHandsView(Ref<ActionHandsRef> hands) {
    if (_actionHandViews.Find(hands)) return nullptr;
    auto& view = CreateHandsView<FirstPersonActionHandsView>(hands->mainFP);
    _actionHandViews.Add(hands, &view);
    return &view;
}

void FirstPersonView2::SwitchHands(FirstPersonActionHandsView& hands) {
    if (_currentActionHandsView.Get() == &hands) return;
    if (_currentWeaponView && !_leavingWeaponView) StartPuttingAway(*_currentWeaponView);
    if (_currentActionHandsView && _currentActionHandsView != _leavingWeaponView)
        _currentActionHandsView->Object().activeSelf(false);
    _currentActionHandsView = &hands;
    hands.Object().activeSelf(true);

    const FPWeaponViewSettings& settings = hands.weaponViewSettings;
    if (rotationDamper) rotationDamper->turnInertia = settings.turnInertia;
    if (!inertialRoll) return;
    inertialRoll->rollFromLook = settings.rollFromLook;
    inertialRoll->rollFromStrafe = settings.rollFromStrafe;
    inertialRoll->leftRollAngleLimit = settings.leftRollAngleLimit;
    inertialRoll->rightRollAngleLimit = settings.rightRollAngleLimit;
}

void FirstPersonView2::SwitchToWeapon(const EntityRefId& weaponId, bool useFirstDraw) {
    const auto* view = _weaponViews.Find(weaponId.id);
    if (!view)
        throw InvalidOperationException(
            "SwitchToWeapon " + weaponId.id + " is not supported without CreateHands() called first");
    if (*view == _currentWeaponView) return;
    SwitchHands(**view);
    _currentWeaponView = *view;
    // The new weapon is current at once, but stays unseen until the one that is seen has left the picture.
    ShowCurrentHands(!_leavingWeaponView || _leavingWeaponView == _currentWeaponView);
    _currentWeaponView->animator().Set(Names::firstDraw, useFirstDraw);
}

void FirstPersonView2::StartPuttingAway(FirstPersonWeaponView2& weapon) {
    constexpr float putAwaySeconds = 0.18f;
    _leavingWeaponView = &weapon;
    _putAwayTime = std::max(putAwaySeconds, _hideLeftHandTime);
    Animator& animator = weapon.animator();
    animator.Set(Names::fire, false); // a shot or a reload of the same frame would bring it back
    animator.Set(Names::reload, false);
    animator.Set(Names::hideWeapon, true);
}

void FirstPersonView2::FinishPuttingAway() {
    std::exchange(_leavingWeaponView, nullptr)->Object().activeSelf(false);
    if (!_currentWeaponView) return;
    _currentWeaponView->Object().activeSelf(true); // it is the same one when the player has changed his mind
    ShowCurrentHands(true);
}

void FirstPersonView2::ShowCurrentHands(bool areShown) const {
    _currentActionHandsView->animator().speed = areShown ? 1 : 0;
    for (Figure* figure : _currentActionHandsView->Object().GetComponentsInChildren<Figure>(true))
        figure->enabled(areShown);
}

Component* FirstPersonView2::SwitchToActionHands(Ref<ActionHandsRef> hands) {
    const auto* view = _actionHandViews.Find(hands);
    if (!view)
        throw InvalidOperationException(
            "SwitchToActionHands " + hands->mainFP + " is not supported without CreateActionHands() called first");
    SwitchHands(**view);
    _currentWeaponView = nullptr;
    return view->Get();
}

void FirstPersonView2::Dash() {
    if (_currentActionHandsView) _currentActionHandsView->animator().Set(Names::dash, true);
}

void FirstPersonView2::Fire(float shotTime) {
    if (!_currentWeaponView) return;
    Animator& animator = _currentWeaponView->animator();
    animator.Set(Names::fire, true);
    animator.Set(Names::playbackSpeedFire, PlaybackSpeed(_currentWeaponView->durations().fire, shotTime));
    _currentWeaponView->weaponSfx().PlayShotSFX(shotTime);
}

void FirstPersonView2::Reload(float reloadTime, ReloadWeaponType reloadWeaponType) {
    if (!_currentWeaponView) return;
    Animator& animator = _currentWeaponView->animator();
    const auto& clips = _currentWeaponView->durations();
    animator.Set(Names::fire, false); // a shot of the same frame would bring the weapon back from its reload
    animator.Set(Names::reload, true);
    animator.Set(Names::isReloadOver, false);
    if (reloadWeaponType == ReloadWeaponType::Continue) {
        animator.Set(Names::playbackSpeedReloadCycle, PlaybackSpeed(clips.reloadCycle, reloadTime));
    } else if (clips.reload > 0) {
        animator.Set(Names::playbackSpeedReload, PlaybackSpeed(clips.reload, reloadTime));
    } else if (clips.reloadIn > 0) {
        // Both clips share the time in proportion to their lengths.
        const float speed = PlaybackSpeed(clips.reloadIn + clips.reloadCycle, reloadTime);
        animator.Set(Names::playbackSpeedReloadIn, speed);
        animator.Set(Names::playbackSpeedReloadCycle, speed);
    }
    _currentWeaponView->weaponSfx().PlayReloadSFX();
}

void FirstPersonView2::EndReload() {
    if (!_currentWeaponView) return;
    _currentWeaponView->animator().Set(Names::isReloadOver, true);
    _currentWeaponView->weaponSfx().StopReloadSFX();
}

void FirstPersonView2::StartThrowGrenade(float throwGrenadeTime) {
    if (!_currentWeaponView) return;
    // The hand that throws is one that is seen, so a weapon that is being put away stays until the hand is down.
    FirstPersonWeaponView2& seen = _leavingWeaponView ? *_leavingWeaponView : *_currentWeaponView;
    Animator& animator = seen.animator();
    const auto& clips = seen.durations();
    const float whole = clips.leftHandDown + clips.throwGrenade + clips.leftHandUp;
    const float down = whole > 0 ? clips.leftHandDown / whole * throwGrenadeTime : 0;
    const float up = whole > 0 ? clips.leftHandUp / whole * throwGrenadeTime : 0;
    const float rest = throwGrenadeTime - down - up;

    animator.Set(Names::hideLeftHand, true);
    animator.Set(Names::playbackSpeedLeftHandDown, PlaybackSpeed(clips.leftHandDown, down));
    animator.Set(Names::playbackSpeedLeftHandUp, PlaybackSpeed(clips.leftHandUp, up));
    animator.Set(Names::playbackSpeedLeftHandIdle, PlaybackSpeed(clips.leftHandIdle, rest));
    animator.Set(Names::playbackSpeedThrowGrenade, PlaybackSpeed(clips.throwGrenade, rest));
    CreatePlaySfx(_contexts->sfx, _contexts->singleton.services().config.soundConfig.grenadeThrowSFX, viewPosition());
    _hideLeftHandTime = down + rest;
    _throwGrenadeTime = down;
    if (_leavingWeaponView) _putAwayTime = _hideLeftHandTime;
    if (!(down > 0)) animator.Set(Names::throwGrenade, true);
}

void FirstPersonView2::Update() {
    if (!_currentActionHandsView) return;
    constexpr float leastSpeed = 0.1f; // metres per second
    const float deltaTime = Application::Get().GetTime().delta;
    const auto runsOut = [&](float& left) { return left > 0 && (left -= deltaTime) <= 0; };
    Animator& animator = _currentActionHandsView->animator();

    animator.Set(Names::isMoving, _speed > leastSpeed);
    if (_speed > leastSpeed) PlayStepSounds(deltaTime);
    if (!std::exchange(_wasGrounded, _grounded) && _grounded) Land();
    Animator& throwing = _leavingWeaponView ? _leavingWeaponView->animator() : animator;
    if (runsOut(_hideLeftHandTime)) throwing.Set(Names::isHidingLeftHand, false);
    if (runsOut(_throwGrenadeTime)) throwing.Set(Names::throwGrenade, true);
    if (runsOut(_putAwayTime)) FinishPuttingAway();
    if (_paused && _currentWeaponView) _currentWeaponView->weaponSfx().StopShotSFX();
}

void FirstPersonView2::Land() {
    landingImpulseSource->Fire({0, -1, 0});
    CreatePlaySfx(_contexts->sfx, _contexts->singleton.services().config.soundConfig.landingSFX, viewPosition());
}

void FirstPersonView2::PlayStepSounds(float deltaTime) {
    constexpr Vector3 feet{0, -1.5f, 0};
    if ((_stepSfxTime -= deltaTime) > 0) return;
    const SoundConfig& sounds = _contexts->singleton.services().config.soundConfig;
    const SingletonEntity match = _contexts->singleton.uniqueEntity();
    const String ofFloor = match.Has<LevelDataComponent>() ? match.Get<LevelDataComponent>().stepSFX : "";
    CreatePlaySfx(_contexts->sfx, ofFloor.IsNullOrEmpty() ? sounds.runStepOwnSFX : ofFloor,
        viewPosition() + Object().transform.rotation() * feet);
    _stepSfxTime = sounds.runStepDelaySec;
}

void FirstPersonView2::LateUpdate() {
    if (!_currentActionHandsView) return;
    FollowCameraBone(Application::Get().GetTime().delta);
    const Animator& animator = _currentActionHandsView->animator();
    _environmentVirtualCamera->fieldOfView = baseFov + animator.Get(Names::envFovDelta);
    if (_backgroundCamera) _backgroundCamera->fieldOfView = _environmentVirtualCamera->fieldOfView;
    _weaponRenderFeature->fov(animator.Get(Names::playerFov) * weaponFovMultiplier);
}

// Recoil, sway and bob come from the clips of the hands, and reach the camera smoothed.
void FirstPersonView2::FollowCameraBone(float deltaTime) {
    constexpr float smoothTime = 0.1f;
    const Transform &bone = _currentActionHandsView->cameraTransform->transform, &root = weaponRootTransform->transform;
    Transform& camera = cameraMovementTransform->transform;
    const Vector3 position = root.WorldToLocal().TransformPoint(bone.position());
    camera.localPosition(SmoothDamp(camera.localPosition(), position, _cameraPositionVelocity, smoothTime, deltaTime));

    const Quaternion rotation = root.rotation().Inverse() * bone.rotation();
    if (const float angle = AngleBetween(camera.localRotation(), rotation); angle > 0) {
        const float remaining = SmoothDamp(angle, 0.0f, _cameraAngleVelocity, smoothTime, deltaTime);
        camera.localRotation(Slerp(camera.localRotation(), rotation, 1 - remaining / angle));
    }
}

Vector3 FirstPersonView2::firePosition() const {
    const auto* hands = _currentActionHandsView ? _currentActionHandsView->As<IFireTransformView>() : nullptr;
    const Handle<SceneObject> point = _currentWeaponView ? _currentWeaponView->activeAnchors().fireTransform
                                      : hands            ? hands->fireTransform()
                                                         : nullptr;
    return point ? point->transform.position() : viewPosition();
}

std::span<const Vector3> FirstPersonView2::tracerPositions() {
    _tracerPositions.clear();
    if (!_currentWeaponView) return {};
    const bool isCorrected = _contexts->singleton.services().gameplayCommonRef->enableFOVCorrections;
    for (const Handle<SceneObject>& start : _currentWeaponView->activeAnchors().tracerTransforms) {
        const Vector3 position = start->transform.position();
        _tracerPositions.push_back(isCorrected ? _weaponRenderFeature->TransformWorldPosition(position) : position);
    }
    return _tracerPositions;
}

const WeaponEffectAnchors* FirstPersonView2::weaponAnchors() const {
    return _currentWeaponView ? &_currentWeaponView->effectAnchors() : nullptr;
}

WeaponIndicators* FirstPersonView2::weaponIndicators() {
    return _currentWeaponView ? &_currentWeaponView->indicators : nullptr;
}

void FirstPersonView2::SetVfxMaterial(const String& name, bool isRegular) {
    Material* material =
        name.IsNullOrEmpty() ? nullptr : &Application::Get().GetAssets().Get<Material>("Materials/" + name);
    if (isRegular)
        _weaponRenderFeature->regularOverrideMaterial(material);
    else
        _weaponRenderFeature->effectMaterial(material);
}

} // namespace Gameplay::Views
