#include "Bots/Mind/BotHelpers.h"
#include "Bots/Pursuits/PyramidCollider.h"
#include "Bots/Views/BaseBotAnimation.h"
#include "Bots/Views/BotAnimationAimingController.h"
#include "Core/GameplayGeometry.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Types/Smooth.h"

// The drivers of bots that add a little to PveBotAnimation. All of them die as ragdolls.
namespace Gameplay {

using namespace AnimationControllerConsts;

namespace {

// Plays an effect after a delay, for a duration. Times are in seconds.
class TimedEffect {
public:
    void Start(const Handle<ParticleSystem>& effect, float delay, float duration) {
        Stop(false);
        _effect = effect;
        _delay = delay;
        _timeLeft = duration;
    }
    void Update(float speed) {
        const float deltaTime = Application::Get().GetTime().delta * speed;
        if (!_delay) {
            if ((_timeLeft -= deltaTime) <= 0) Stop(false);
        } else if ((*_delay -= deltaTime) <= 0) {
            _delay.reset();
            PlayEffect(_effect);
        }
    }
    void Stop(bool clears) { StopEffect(std::exchange(_effect, nullptr), clears); }

private:
    Handle<ParticleSystem> _effect;
    std::optional<float> _delay;
    float _timeLeft = 0;
};

void SetSimulationSpeed(const Handle<ParticleSystem>& effect, float factor) {
    if (!effect || effect->simulationSpeed == factor) return;
    for (ParticleSystem* particles : effect->Object().GetComponentsInChildren<ParticleSystem>(true))
        particles->simulationSpeed = factor;
}

} // namespace

struct BufferAnimation final : PveBotAnimation, IBufferAnimation {
    List<Handle<ParticleSystem>> _particlesFX; // played by the PlayFX events that name their objects

    void PlayApplyBuff() override { Trigger(BuffTriggerName); }
    void Awake() override {
        PveBotAnimation::Awake();
        if (auto* events = Object().GetComponent<Animation3PEventsHandler>())
            _disposables.Add(events->OnPlayFX.Subscribe([this](const String& name) {
                for (const Handle<ParticleSystem>& effect : _particlesFX)
                    if (effect->Object().name == name) return effect->Play();
            }));
    }
};
DESCRIBE(BufferAnimation, BASE(PveBotAnimation) FIELDS(_particlesFX))

struct DodgerBotAnimation final : PveBotAnimation, ICharacterDodgeAnimation {
    Handle<ParticleSystem> _dodgeRightParticleFX, _dodgeLeftParticleFX;

    void PlayDodge(bool right, float seconds) override {
        Trigger(DodgeName);
        _animator->Set(RightDodgeName, right);
        _trail.Start(right ? _dodgeRightParticleFX : _dodgeLeftParticleFX, 0, seconds);
    }
    void Update() override {
        PveBotAnimation::Update();
        _trail.Update(1);
    }
    void OnDisable() override { _trail.Stop(true); }

private:
    TimedEffect _trail;
};
DESCRIBE(DodgerBotAnimation, BASE(PveBotAnimation) FIELDS(_dodgeRightParticleFX, _dodgeLeftParticleFX))

struct PouncerBotAnimation final : PveBotAnimation, ICharacterPouncerAnimation {
    Handle<SceneObject> _leaningBone; // above all bones that clips drive

    void plungeMode(int32_t phase) override { _plungeMode = phase; }
    void SetGroundNormal(Vector3 normal, Vector3 bodyRight) override {
        if (_leaningBone)
            _leaningBone->transform.localRotation(
                Object().transform.rotation().Inverse() * Quaternion::LookRotation(Cross(bodyRight, normal)));
    }
    bool CanShowMoving() const override { return PveBotAnimation::CanShowMoving() && _plungeMode == 0; }
    void Update() override {
        PveBotAnimation::Update();
        _animator->Set(PlungeName, _plungeMode);
    }
    void OnDisable() override { _plungeMode = 0; }

private:
    int32_t _plungeMode = 0;
};
DESCRIBE(PouncerBotAnimation, BASE(PveBotAnimation) FIELDS(_leaningBone))

// Aims with the rig on its object.
struct AimingBotAnimation : PveBotAnimation, virtual ICharacterAiming {
    BotAim _aim;

    void SetAimingAnimationEnabled(bool value) override { _animator->Set(AimingName, value); }
    void SetAimingControllerEnabled(bool value) override { _aim.SetEnabled(value); }
    void SetAimPoint(Vector3 point) override { _aim.SetPoint(Object(), point); }
    void UpdateAimWeight() override { _aim.Update(Object()); }
    void OnDisable() override { _aim.Restart(); }
};
DESCRIBE(AimingBotAnimation, BASE(PveBotAnimation) FIELDS(_aim))

struct ShooterBotAnimation final : AimingBotAnimation, ICharacterShooterAnimation {
    Handle<SceneObject> _headDummy, _pelvisDummy, _muzzleBone, _beamBone;

    Vector3 headDummyPosition() const override { return PositionOf(_headDummy); }
    Vector3 pelvisDummyPosition() const override { return PositionOf(_pelvisDummy); }
    Vector3 muzzlePosition() const override { return PositionOf(_muzzleBone); }
    Vector3 muzzlePositionWithOffset() const override { return muzzlePosition(); }
    Vector3 muzzleForward() const override { return ForwardOf(_muzzleBone->transform); }
    Vector3 beamPosition() const override { return PositionOf(_beamBone); }
    Vector3 beamRaycastPosition() const override {
        return beamPosition() + ForwardOf(_beamBone->transform) * Distance(beamPosition(), muzzlePosition());
    }
};
DESCRIBE(ShooterBotAnimation, BASE(AimingBotAnimation) FIELDS(_headDummy, _pelvisDummy, _muzzleBone, _beamBone))

// Something that circles the bot trails behind its body.
struct SwarmShooterBotAnimation final : PveBotAnimation, ICharacterWithShieldRoot {
    Handle<SceneObject> _fxStonesTransform, _rootTransformPosition, _rootTransformRotation, _shieldRoot;
    float _positionDampTime = 0; // seconds
    float _rotationCoef = 0;     // per second

    Handle<SceneObject> shieldRoot() const override { return _shieldRoot; }
    void OnDisable() override { _position.reset(); }
    void Update() override {
        PveBotAnimation::Update();
        if (!_fxStonesTransform) return;
        _fxStonesTransform->activeSelf(_animator->enabled());
        const float deltaTime = Application::Get().GetTime().delta;
        const Vector3 goal = PositionOf(_rootTransformPosition);
        _rotation = Slerp(_rotation, _rootTransformRotation->transform.rotation(),
            _position ? std::min(_rotationCoef * deltaTime, 1.0f) : 1);
        _position = SmoothDamp(_position.value_or(goal), goal, _velocity, _positionDampTime, deltaTime);
        _fxStonesTransform->transform.position({_position->x, goal.y, _position->z});
        _fxStonesTransform->transform.rotation(_rotation);
    }

private:
    std::optional<Vector3> _position;
    Vector3 _velocity;
    Quaternion _rotation;
};
DESCRIBE(SwarmShooterBotAnimation, BASE(PveBotAnimation) FIELDS(_fxStonesTransform, _rootTransformPosition,
                                       _rootTransformRotation, _shieldRoot, _positionDampTime, _rotationCoef))

struct PukerBotAnimation : AimingBotAnimation, virtual ICharacterPukerAnimation {
    Handle<PyramidCollider> _pyramidCollider;
    Handle<ParticleSystem> _pukeParticlesFX;

    void PlayConeAttack(float delay, float duration, float) override {
        Trigger(AttackName);
        _cone.Start(_pukeParticlesFX, delay, duration);
    }
    void StopConeAttack() override { _cone.Stop(false); }
    PyramidCollider* pyramidCollider() const override { return _pyramidCollider.Get(); }
    void SetAnimationSpeed(float factor) override {
        AimingBotAnimation::SetAnimationSpeed(factor);
        SetSimulationSpeed(_pukeParticlesFX, factor);
    }
    // The ragdoll of a dead bot switches the animator off.
    void Update() override {
        AimingBotAnimation::Update();
        _animator->enabled() ? _cone.Update(_animator->speed) : StopConeAttack();
    }
    void OnDisable() override {
        AimingBotAnimation::OnDisable();
        _cone.Stop(true);
    }

private:
    TimedEffect _cone;
};
DESCRIBE(PukerBotAnimation, BASE(AimingBotAnimation) FIELDS(_pyramidCollider, _pukeParticlesFX))

struct FireSpitterBotAnimation final : PukerBotAnimation, ICharacterFireSpitterAnimation {
    List<Handle<SceneObject>> _spitBones, _virtualSpitBones;
    List<Handle<ParticleSystem>> _torchParticlesFX; // burn while it lives

    using PukerBotAnimation::PlaySpitAttack;
    void PlaySpitAttack(bool isArc) override { PlayAttackVariant(isArc); }
    void PlayConeAttack(float delay, float duration, float angle) override {
        PukerBotAnimation::PlayConeAttack(delay, duration, angle);
        PlayAttackVariant(2);
    }
    Vector3 GetSpitStartPositions(int32_t index) const override {
        return PositionOf(index < _spitBones.Count() ? _spitBones[index] : nullptr);
    }
    Vector3 GetVirtualSpitStartPositions(int32_t index) const override {
        return PositionOf(index < _virtualSpitBones.Count() ? _virtualSpitBones[index] : nullptr);
    }
    void Update() override {
        PukerBotAnimation::Update();
        for (const Handle<ParticleSystem>& torch : _torchParticlesFX) {
            SetSimulationSpeed(torch, _animator->speed);
            _animator->enabled() ? PlayEffect(torch) : StopEffect(torch, true);
        }
    }
};
DESCRIBE(FireSpitterBotAnimation, BASE(PukerBotAnimation) FIELDS(_spitBones, _virtualSpitBones, _torchParticlesFX))

} // namespace Gameplay
