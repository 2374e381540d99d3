#include "Bots/Views/BaseBotAnimation.h"

#include "Core/Animators/ParameterBehaviours.h"
#include "Types/Describe.h"
#include "Types/Random.h"

namespace Gameplay {

using namespace AnimationControllerConsts;

DESCRIBE(FlyingRangerFX, BASE(Component) FIELDS(_fxObject))
DESCRIBE(BaseBotAnimation, BASE(Component))
DESCRIBE(PveBotAnimation, BASE(BaseBotAnimation) FIELDS(_spitBone, _virtualSpitBone, _redEyes))

void FlyingRangerFX::OnEnable() {
    if (_fxObject) _fxObject->activeSelf(true);
}

void FlyingRangerFX::OnDisable() {
    if (_fxObject) _fxObject->activeSelf(false);
}

void BaseBotAnimation::Awake() {
    _animator = Object().GetComponent<Animator>();
    if (!_animator) throw InvalidDataException("The bot's view " + Object().name + " has no Animator.");
    if (Object().GetComponent<BaseBotAnimation>() != this)
        throw InvalidDataException("The bot's view " + Object().name + " has two drivers.");
    _flyingFx = Object().GetComponent<FlyingRangerFX>();
}

// A view from the pool starts as a new one does.
void BaseBotAnimation::OnEnable() {
    _isMoving = _isStunned = _isWandering = false;
    _jumpMode = 0;
    _animDeltaPosition = {};
    for (SmbStartTimeRandomizer* behaviour : _animator->FindBehaviours<SmbStartTimeRandomizer>()) behaviour->Restart();
}

void BaseBotAnimation::Update() {
    _animator->Set(MoveName, _isMoving && CanShowMoving());
    _animator->Set(StunName, _isStunned);
    _animator->Set(JumpName, _jumpMode);
    if (_flyingFx) _flyingFx->enabled(!_isStunned && _animator->enabled());
}

void BaseBotAnimation::isMoving(bool value) {
    _isMoving = value;
    if (value && !_isWandering) _animator->Set(MoveTypeName, 0);
}

void BaseBotAnimation::isWandering(bool value) {
    _isWandering = value;
    if (value) _animator->Set(MoveTypeName, 1);
}

void BaseBotAnimation::SetDesiredAnimationVelocity(float metresPerSecond) {
    for (SMBMoveSpeed* behaviour : _animator->FindBehaviours<SMBMoveSpeed>()) behaviour->desiredSpeed = metresPerSecond;
}

// Bots that stand there from the start don't sway in step.
void BaseBotAnimation::SkipEmergence() { _animator->Play(IdleName, 0, Random::Value()); }

void BaseBotAnimation::PlayBodyHit() {
    _animator->Set(RandomFloatValueName, Random::Value());
    Trigger(DamageReceivedName);
}

void BaseBotAnimation::CaptureRootMotion() {
    _disposables.Add(_animator->moved.Subscribe(
        [this](const RootMotion& motion) { _animDeltaPosition = {motion.position.x, 0, motion.position.z}; }));
}

void BaseBotAnimation::OnClipEvent(Animator3PEventsType type, std::function<void()> callback) {
    if (auto* events = Object().GetComponent<Animation3PEventsHandler>())
        _disposables.Add(events->OnEventAction.Subscribe([type, callback](Animator3PEventsType raised) {
            if (raised == type) callback();
        }));
}

void BaseBotAnimation::PlayAttackVariant(int32_t actionType) {
    Trigger(AttackName);
    _animator->Set(ActionTypeName, actionType);
}

Vector3 BaseBotAnimation::PositionOf(const Handle<SceneObject>& object) {
    return object ? object->transform.position() : Vector3();
}

void PveBotAnimation::Awake() {
    BaseBotAnimation::Awake();
    CaptureRootMotion();
}

void PveBotAnimation::OnEnable() {
    BaseBotAnimation::OnEnable();
    if (_redEyes) _redEyes->activeSelf(false);
}

void PveBotAnimation::PlayMeleeAttack() { PlayAttackVariant(Random::Range(0, 2)); }

void PveBotAnimation::PlayEnraged() {
    Trigger(RageName);
    if (_redEyes) _redEyes->activeSelf(true);
}

void PlayEffect(const Handle<ParticleSystem>& effect) {
    if (effect) effect->Play();
}

void StopEffect(const Handle<ParticleSystem>& effect, bool clears) {
    if (!effect) return;
    effect->Stop();
    if (clears) effect->Clear();
}

} // namespace Gameplay
