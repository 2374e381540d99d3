#pragma once
#include "Core/Animators/Animation3PEventsHandler.h"
#include "Core/Animators/AnimationControllerConsts.h"
#include "Core/Views/BotKindAnimations.h"
#include "Core/Views/HitViews.h"
#include "Particles/ParticleSystem.h"
#include "Scene/SceneObject.h"

namespace Gameplay {

// An effect that a flyer shows unless it is stunned or dead. Not used by the game.
struct FlyingRangerFX final : Component {
    Handle<SceneObject> _fxObject;

    void OnEnable() override;
    void OnDisable() override;
};
DESCRIBED(FlyingRangerFX)

// Translates the match's commands into the parameters of the animator on its object. The drivers of all kinds of bots
// derive from it. By itself it reports no root motion, which suits flyers.
class BaseBotAnimation : public Component,
                         public IUpdate,
                         public ICharacterMoveAnimation,
                         public ICharacterBodyHitAnimation,
                         public ICharacterWanderAnimation,
                         public IBaseBotAnimation {
public:
    void isMoving(bool value) override;
    void isStunned(bool value) override { _isStunned = value; }
    void isWandering(bool value) override;
    void jumpMode(int32_t phase) override { _jumpMode = phase; }
    Vector3 animDeltaPosition() const override { return _animDeltaPosition; }
    void SetDesiredAnimationVelocity(float metresPerSecond) override;
    void SkipEmergence() override;
    void PlayBodyHit() override;
    void SetAnimationSpeed(float factor) override { _animator->speed = factor; }

protected:
    // Throws when the object has no animator.
    void Awake() override;
    void OnEnable() override;
    void Update() override;
    virtual bool CanShowMoving() const { return !_isStunned && _jumpMode == 0; }

    void CaptureRootMotion();
    // Calls back at each event of this type in the animator's clips.
    void OnClipEvent(Animator3PEventsType type, std::function<void()> callback);
    void Trigger(AnimatorName name) { _animator->Set(name, true); }
    void PlayAttackVariant(int32_t actionType);
    // Returns the world position of a bone or mark, or zero for none.
    static Vector3 PositionOf(const Handle<SceneObject>& object);

    Handle<Animator> _animator; // the ragdoll of a dead bot switches it off
    Handle<FlyingRangerFX> _flyingFx;
    Vector3 _animDeltaPosition;
    bool _isMoving = false, _isStunned = false, _isWandering = false;
    int32_t _jumpMode = 0;
    CompositeDisposable _disposables;
};
DESCRIBED(BaseBotAnimation)

// The driver of ordinary walking bots: they strike, spit, explode and rage.
class PveBotAnimation : public BaseBotAnimation,
                        public virtual ICharacterSpitAttackAnimation,
                        public virtual ICharacterMeleeAnimation,
                        public ICharacterEnragedAnimation,
                        public ICharacterExplodeAnimation {
public:
    Handle<SceneObject> _spitBone, _virtualSpitBone; // where projectiles start, and the checks of their path
    Handle<SceneObject> _redEyes;                    // shown while it is enraged

    void PlayMeleeAttack() override;
    void PlaySpitAttack() override { PlayAttackVariant(2); }
    void PlayExplodeAttack() override { PlayAttackVariant(3); }
    void PlayEnraged() override;
    Vector3 spitStartPosition() const override { return PositionOf(_spitBone); }
    Vector3 virtualSpitStartPosition() const override { return PositionOf(_virtualSpitBone); }

protected:
    void Awake() override;
    void OnEnable() override;
};
DESCRIBED(PveBotAnimation)

// Starts or stops an effect with its children; does nothing without an effect.
void PlayEffect(const Handle<ParticleSystem>& effect);
void StopEffect(const Handle<ParticleSystem>& effect, bool clears);

} // namespace Gameplay
