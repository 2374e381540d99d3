#pragma once
#include "Core/Views/BotAnimations.h"
#include "Records/Forward/Combat.h"

enum class AttackType : int32_t;

// What the views of single kinds of bots add to BotAnimations.h.
namespace Gameplay {

class PyramidCollider;

struct IBruteSniperAnimation : virtual ICharacterMeleeAnimation, virtual ICharacterShooterAnimation {
    // Prepares the dissolving of the shield that comes off.
    virtual void InitShield(const String& dissolveMaterialPath) = 0;
    virtual void PlayAttack() = 0;
    virtual void SetEnraged(bool value) = 0;
    virtual Vector3 legPosition() const = 0; // the centre of a stomp
};

struct ITheThingAnimation {
    virtual ~ITheThingAnimation() = default;
    virtual void PlaySpawnAttack() = 0;
    virtual void PlayIgnoreIdle(bool value) = 0;
    // Returns where the index-th bot of one call appears.
    virtual Vector3 GetSpawnPosition(int32_t index) const = 0;
};

struct IZyborgAnimation : virtual ICharacterMeleeAnimation {
    virtual void PlayAttackStart() = 0;
    virtual void PlayAttackEnd() = 0;
    // Returns true once for each shot event of the attack clip.
    virtual bool WasShotFired() = 0;
    virtual Vector3 fireStartPosition() const = 0;
};

struct ISuperZyborgAnimation : virtual IZyborgAnimation, virtual ICharacterAimingWithMuzzle {
    virtual void PlaySectorAttackStart() = 0;
    virtual float maxAimRotationDegPerSec() const = 0;
};

struct IFlyingMenaceAnimation {
    virtual ~IFlyingMenaceAnimation() = default;
    virtual void PlaySpawnAttack() = 0;
};

struct ISummonerAnimation {
    virtual ~ISummonerAnimation() = default;
    virtual void isStunned(bool value) = 0;
    virtual void PlaySpawnBot() = 0;
    virtual void RotateHeadTowards(Vector3 point) = 0;
};

struct IScorpView {
    virtual ~IScorpView() = default;
    virtual void SetStingColorMelee() = 0;
    virtual void SetStingColorShot() = 0;
    virtual void SetStingColorDefault() = 0;
    // Returns true once for each spawn event of the death clip.
    virtual bool WasSpawnTriggered() = 0;
    virtual Handle<SceneObject> rootBone() const = 0;
};

struct IScorpyView {
    virtual ~IScorpyView() = default;
    virtual bool IsSpawnComplete() const = 0;
};

// Shows which attack is about to come.
struct ICharacterWithAttackIndicator {
    virtual ~ICharacterWithAttackIndicator() = default;
    virtual void PlayAttackIndicator(AttackType type) = 0;
    virtual void StopAttackIndicator() = 0;
};

struct ICharacterLadyAnimation : virtual ICharacterWithAttackIndicator {
    virtual void PlayRushStart() = 0;
    virtual void PlayRushAttack() = 0;
    virtual void PlaySelfBuff() = 0;
    virtual void StopSelfBuff() = 0;
};

struct IBufferAnimation {
    virtual ~IBufferAnimation() = default;
    virtual void PlayApplyBuff() = 0;
};

struct ICharacterDodgeAnimation {
    virtual ~ICharacterDodgeAnimation() = default;
    virtual void PlayDodge(bool right, float seconds) = 0;
};

struct ICharacterPouncerAnimation {
    virtual ~ICharacterPouncerAnimation() = default;
    virtual void plungeMode(int32_t phase) = 0; // 2 in the air, 1 landing, otherwise 0
    virtual void SetGroundNormal(Vector3 normal, Vector3 bodyRight) = 0;
};

struct ICharacterPukerAnimation : virtual ICharacterAiming {
    // Times are in seconds, the angle in degrees.
    virtual void PlayConeAttack(float delay, float duration, float angle) = 0;
    virtual void StopConeAttack() = 0;
    virtual PyramidCollider* pyramidCollider() const = 0;
};

// Index 0 is the straight shot, 1 the arc.
struct ICharacterFireSpitterAnimation : virtual ICharacterPukerAnimation {
    virtual void PlaySpitAttack(bool isArc) = 0;
    virtual Vector3 GetSpitStartPositions(int32_t index) const = 0;
    virtual Vector3 GetVirtualSpitStartPositions(int32_t index) const = 0;
};

struct ICharacterWithShieldRoot {
    virtual ~ICharacterWithShieldRoot() = default;
    virtual Handle<SceneObject> shieldRoot() const = 0;
};

} // namespace Gameplay
