/*
 * Splits a character's view into small ECS components, most of them a single handle to one
 * interface, so the set of components on an entity tells which animations and effects it can play.
 * Systems select entities by these components and call through the handle, without having to know
 * the kind of character. A few components carry values instead of a handle or next to one:
 * movement parameters, a motion vector and the state of smoothing, which must last from one update
 * to the next.
 */
#pragma once
#include "Core/Forward.h"

FORWARD(Gameplay, AnimationStatesManager)
FORWARD(Gameplay, CharacterGroundNormal)
FORWARD(Gameplay, IBaseBotAnimation)
FORWARD(Gameplay, IBotCharacterFX)
FORWARD(Gameplay, IBruteSniperAnimation)
FORWARD(Gameplay, IBufferAnimation)
FORWARD(Gameplay, ICharacterAiming)
FORWARD(Gameplay, ICharacterAimingWithMuzzle)
FORWARD(Gameplay, ICharacterBodyHitAnimation)
FORWARD(Gameplay, ICharacterDeathAnimation)
FORWARD(Gameplay, ICharacterDeathFX)
FORWARD(Gameplay, ICharacterDodgeAnimation)
FORWARD(Gameplay, ICharacterEnragedAnimation)
FORWARD(Gameplay, ICharacterExplodeAnimation)
FORWARD(Gameplay, ICharacterFireSpitterAnimation)
FORWARD(Gameplay, ICharacterLadyAnimation)
FORWARD(Gameplay, ICharacterLookView)
FORWARD(Gameplay, ICharacterMeleeAnimation)
FORWARD(Gameplay, ICharacterMeleeExtendedAnimation)
FORWARD(Gameplay, ICharacterMoveAnimation)
FORWARD(Gameplay, ICharacterPouncerAnimation)
FORWARD(Gameplay, ICharacterPukerAnimation)
FORWARD(Gameplay, ICharacterRotateAnimation)
FORWARD(Gameplay, ICharacterShooterAnimation)
FORWARD(Gameplay, ICharacterSpitAttackAnimation)
FORWARD(Gameplay, ICharacterSpitAttackExtendedAnimation)
FORWARD(Gameplay, ICharacterView)
FORWARD(Gameplay, ICharacterWanderAnimation)
FORWARD(Gameplay, ICharacterWithAttackIndicator)
FORWARD(Gameplay, ICharacterWithShieldRoot)
FORWARD(Gameplay, IDeathDissolveEffect)
FORWARD(Gameplay, IDecapitationEffect)
FORWARD(Gameplay, IDetachablePartsView)
FORWARD(Gameplay, IFlyingMenaceAnimation)
FORWARD(Gameplay, IScorpView)
FORWARD(Gameplay, IScorpyView)
FORWARD(Gameplay, ISummonerAnimation)
FORWARD(Gameplay, ISuperZyborgAnimation)
FORWARD(Gameplay, ITheThingAnimation)
FORWARD(Gameplay, IThirdPersonView)
FORWARD(Gameplay, IZyborgAnimation)

// The interfaces of a character's view that systems call. They are added when the view is created.

namespace Gameplay::ECS::Components {

// The interface is ICharacterLookView; only the component's name speaks of animation.
struct AnimationLookViewComponent {
    Handle<ICharacterLookView> lookView;
};

// Each smoothed value is paired with the velocity of its own smoothing. Both halves must be kept
// between updates and reset together, or the next update continues from a speed that no longer
// fits the value. For unit vectors a dot of 1 means along the axis, 0 across it and -1 against it,
// so a move straight ahead tends to 1 for forward and 0 for right.
struct AnimationMoveCacheDataComponent {
    Vector3 position;
    float smoothDotForward = 0, dotForwardSmoothVelocity = 0, smoothDotRight = 0, dotRightSmoothVelocity = 0;
};

// Both values start at 0, so a new component describes a character that stands still.
struct AnimationMoveParametersComponent {
    float speed = 0, strafe = 0;
};

struct AnimationStatesManagerComponent {
    Handle<AnimationStatesManager> animationStatesManager;
};

struct BaseBotAnimationComponent {
    Handle<IBaseBotAnimation> baseBotAnimation;
};

// The handle is to IBotCharacterFX, although the component and its field say SFX.
struct BotCharacterSFXComponent {
    Handle<IBotCharacterFX> sfx;
};

struct BruteSniperAnimationComponent {
    Handle<IBruteSniperAnimation> bruteSniperAnimation;
};

struct BufferAnimationComponent {
    Handle<IBufferAnimation> bufferAnimation;
};

struct CharacterAimingComponent {
    Handle<ICharacterAiming> characterAiming;
};

// Separate from CharacterAimingComponent and not derived from it, so a query for one doesn't find
// entities that have just the other.
struct CharacterAimingWithMuzzleComponent {
    Handle<ICharacterAimingWithMuzzle> characterAimingWithMuzzle;
};

struct CharacterBodyHitAnimationComponent {
    Handle<ICharacterBodyHitAnimation> characterBodyHitAnimation;
};

// The other components hold handles of their own and don't go through this one. Code that replaces
// the view of a living entity therefore has to renew them too, or they keep pointing to the old
// view.
struct CharacterViewComponent {
    Handle<ICharacterView> view;
};

struct CharacterWithAttackIndicatorComponent {
    Handle<ICharacterWithAttackIndicator> characterWithAttackIndicator;
};

struct CharacterWithShieldRootComponent {
    Handle<ICharacterWithShieldRoot> characterWithShieldRoot;
};

// The death animation, dissolve, FX and decapitation are independent components. Having one says
// nothing about the others, so check for each before using it.
struct DeathAnimationComponent {
    Handle<ICharacterDeathAnimation> deathAnimation;
};

struct DeathDissolveEffectComponent {
    Handle<IDeathDissolveEffect> deathDissolveEffect;
};

struct DeathFXComponent {
    Handle<ICharacterDeathFX> deathFX;
};

struct DecapitationEffectComponent {
    Handle<IDecapitationEffect> decapitationEffect;
};

struct DetachablePartsViewComponent {
    Handle<IDetachablePartsView> detachablePartsView;
};

struct DodgeAnimationComponent {
    Handle<ICharacterDodgeAnimation> dodgeAnimation;
};

struct EnragedAnimationComponent {
    Handle<ICharacterEnragedAnimation> enragedAnimation;
};

struct ExplodeAnimationComponent {
    Handle<ICharacterExplodeAnimation> explodeAnimation;
};

struct FireSpitterAnimationComponent {
    Handle<ICharacterFireSpitterAnimation> fireSpitterAnimation;
};

struct FlyingMenaceAnimationComponent {
    Handle<IFlyingMenaceAnimation> flyingMenaceAnimation;
};

struct LadyAnimationComponent {
    Handle<ICharacterLadyAnimation> ladyAnimation;
};

struct MeleeAnimationComponent {
    Handle<ICharacterMeleeAnimation> meleeAnimation;
};

// Doesn't contain the plain melee handle. A system that needs both interfaces has to ask for both
// components.
struct MeleeExtendedAnimationComponent {
    Handle<ICharacterMeleeExtendedAnimation> meleeExtendedAnimation;
};

struct MoveAnimationComponent {
    Handle<ICharacterMoveAnimation> moveAnimation;
    // Has no initializer here, unlike the floats above, so its first value is what Vector3's
    // default constructor gives.
    Vector3 motion;
};

// The smoothed normal and smoothVel belong together: smoothVel is the state of the smoothing and
// has to survive between updates, so don't turn it into a local variable.
struct PouncerAnimationComponent {
    Handle<ICharacterPouncerAnimation> pouncerAnimation;
    Handle<CharacterGroundNormal> groundNormal;
    Vector3 currentNormal, smoothVel;
};

struct PukerAnimationComponent {
    Handle<ICharacterPukerAnimation> pukerAnimation;
};

struct RotateAnimationComponent {
    Handle<ICharacterRotateAnimation> rotateAnimation;
};

// One letter apart from ScorpyViewComponent. The two are unrelated types with different
// interfaces, so a query for one never matches the other.
struct ScorpViewComponent {
    Handle<IScorpView> scorpView;
};

struct ScorpyViewComponent {
    Handle<IScorpyView> scorpyView;
};

struct ShooterAnimationComponent {
    Handle<ICharacterShooterAnimation> shooterAnimation;
};

struct SpitAttackAnimationComponent {
    Handle<ICharacterSpitAttackAnimation> spitAttackAnimation;
};

struct SpitAttackExtendedAnimationComponent {
    Handle<ICharacterSpitAttackExtendedAnimation> spitAttackExtendedAnimation;
};

struct SummonerAnimationComponent {
    Handle<ISummonerAnimation> summonerAnimation;
};

// Not a kind of ZyborgAnimationComponent as far as the types go: code written for that component
// doesn't reach entities that have just this one.
struct SuperZyborgAnimationComponent {
    Handle<ISuperZyborgAnimation> superZyborgAnimation;
};

struct TheThingAnimationComponent {
    Handle<ITheThingAnimation> theThingAnimation;
};

// The field is called view as in CharacterViewComponent, but its interface is a different one.
struct ThirdPersonViewComponent {
    Handle<IThirdPersonView> view;
};

struct WanderAnimationComponent {
    Handle<ICharacterWanderAnimation> wanderAnimation;
};

struct ZyborgAnimationComponent {
    Handle<IZyborgAnimation> zyborgAnimation;
};

} // namespace Gameplay::ECS::Components
