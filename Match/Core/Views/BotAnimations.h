#pragma once
#include "Core/Forward.h"

// How the match drives the animations of bots. Components on a bot's view implement these; when the bot is spawned,
// each one that is found becomes a component of Core/Components/CharacterViews.h.
namespace Gameplay {

struct IBaseBotAnimation {
    virtual ~IBaseBotAnimation() = default;
    virtual void SetAnimationSpeed(float factor) = 0;
};

struct ICharacterMoveAnimation {
    virtual ~ICharacterMoveAnimation() = default;
    virtual void isMoving(bool value) = 0;
    virtual void isStunned(bool value) = 0;
    virtual void jumpMode(int32_t phase) = 0; // 0 on the ground
    // The root motion of this frame, in world space.
    virtual Vector3 animDeltaPosition() const = 0;
    virtual void SetDesiredAnimationVelocity(float metresPerSecond) = 0;
    virtual void SkipEmergence() = 0;
};

struct ICharacterWanderAnimation {
    virtual ~ICharacterWanderAnimation() = default;
    virtual void isWandering(bool value) = 0;
};

// Turns in place. Angles are in degrees.
struct ICharacterRotateAnimation {
    virtual ~ICharacterRotateAnimation() = default;
    virtual float animRotationAngle() const = 0; // in this frame
    virtual bool isPlayingRotation() const = 0;
    virtual void SetRotationAllowed(bool value) = 0;
    virtual bool CanRotateWithoutAnimation(float angle) const = 0;
    virtual void SetDesiredRotation(float angle, float turnSpeed) = 0;
};

struct ICharacterMeleeAnimation {
    virtual ~ICharacterMeleeAnimation() = default;
    virtual void PlayMeleeAttack() = 0;
};

struct ICharacterMeleeExtendedAnimation : virtual ICharacterMeleeAnimation {
    virtual void PlayMeleeStart() = 0; // the wind-up
};

struct ICharacterSpitAttackAnimation {
    virtual ~ICharacterSpitAttackAnimation() = default;
    virtual void PlaySpitAttack() = 0;
    virtual Vector3 spitStartPosition() const = 0;        // of the projectile
    virtual Vector3 virtualSpitStartPosition() const = 0; // of the checks for a line of sight
};

struct ICharacterSpitAttackExtendedAnimation : virtual ICharacterSpitAttackAnimation {
    virtual void SetPlayMode(bool isArc) = 0;
    virtual void PlaySpitStart() = 0;
    virtual bool supportsContinuousAttackAnimation() const = 0;
    virtual bool canChangeSpitPositions() const = 0;
    virtual void ChangeSpitPosition() = 0;
};

struct ICharacterExplodeAnimation {
    virtual ~ICharacterExplodeAnimation() = default;
    virtual void PlayExplodeAttack() = 0;
};

struct ICharacterEnragedAnimation {
    virtual ~ICharacterEnragedAnimation() = default;
    virtual void PlayEnraged() = 0;
};

struct ICharacterAiming {
    virtual ~ICharacterAiming() = default;
    virtual void SetAimingAnimationEnabled(bool value) = 0;
    virtual void SetAimingControllerEnabled(bool value) = 0;
    virtual void SetAimPoint(Vector3 point) = 0;
    virtual void UpdateAimWeight() = 0; // once a frame
};

struct ICharacterAimingWithMuzzle : virtual ICharacterAiming {
    virtual Vector3 muzzlePosition() const = 0;
    virtual Vector3 muzzlePositionWithOffset() const = 0;
    virtual Vector3 muzzleForward() const = 0;
};

struct ICharacterShooterAnimation : virtual ICharacterAimingWithMuzzle {
    virtual Vector3 headDummyPosition() const = 0;
    virtual Vector3 pelvisDummyPosition() const = 0;
    virtual Vector3 beamPosition() const = 0;
    virtual Vector3 beamRaycastPosition() const = 0;
};

struct ICharacterDeathAnimation {
    virtual ~ICharacterDeathAnimation() = default;
    // Returns false when the body has nothing to show and vanishes at once.
    virtual bool PlayDeath() = 0;
};

struct ICharacterDeathRagdoll : ICharacterDeathAnimation {
    virtual void ApplyForce(Vector3 force, const Handle<Rigidbody>& hitBody) = 0;
};

struct ICharacterDeathFX {
    virtual ~ICharacterDeathFX() = default;
    virtual String nameFX() const = 0;
};

} // namespace Gameplay
