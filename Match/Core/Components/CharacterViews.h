#pragma once
#include "Core/Forward.h"

// The parts of a character's view that systems talk to. Who has one got it when its view was made.

namespace Gameplay::ECS::Components {

struct AnimationLookViewComponent {
    Handle<ICharacterLookView> lookView;
};

struct AnimationMoveCacheDataComponent {
    Vector3 position;
    float smoothDotForward = 0, dotForwardSmoothVelocity = 0, smoothDotRight = 0, dotRightSmoothVelocity = 0;
};

struct AnimationMoveParametersComponent {
    float speed = 0, strafe = 0;
};

struct AnimationStatesManagerComponent {
    Handle<AnimationStatesManager> animationStatesManager;
};

struct BaseBotAnimationComponent {
    Handle<IBaseBotAnimation> baseBotAnimation;
};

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

struct CharacterAimingWithMuzzleComponent {
    Handle<ICharacterAimingWithMuzzle> characterAimingWithMuzzle;
};

struct CharacterBodyHitAnimationComponent {
    Handle<ICharacterBodyHitAnimation> characterBodyHitAnimation;
};

struct CharacterViewComponent {
    Handle<ICharacterView> view;
};

struct CharacterWithAttackIndicatorComponent {
    Handle<ICharacterWithAttackIndicator> characterWithAttackIndicator;
};

struct CharacterWithShieldRootComponent {
    Handle<ICharacterWithShieldRoot> characterWithShieldRoot;
};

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

struct MeleeExtendedAnimationComponent {
    Handle<ICharacterMeleeExtendedAnimation> meleeExtendedAnimation;
};

struct MoveAnimationComponent {
    Handle<ICharacterMoveAnimation> moveAnimation;
    Vector3 motion;
};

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

struct SuperZyborgAnimationComponent {
    Handle<ISuperZyborgAnimation> superZyborgAnimation;
};

struct TheThingAnimationComponent {
    Handle<ITheThingAnimation> theThingAnimation;
};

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
