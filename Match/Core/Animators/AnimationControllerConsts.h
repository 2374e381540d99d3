#pragma once
#include "Animation/Animator.h"

namespace Gameplay {

// The name of an animator parameter with its hash.
using AnimatorParam = AnimatorName;

// The names of parameters, states and layers that code and animator controllers share.
namespace AnimationControllerConsts {

// Parameters of the first-person hands.
inline const AnimatorParam fire = "fire";
inline const AnimatorParam reload = "reload";
inline const AnimatorParam hideLeftHand = "hideLeftHand";
inline const AnimatorParam dash = "dash";
inline const AnimatorParam hideWeapon = "hideWeapon";
inline const AnimatorParam throwGrenade = "throwGrenade";
inline const AnimatorParam isReloadOver = "isReloadOver";
inline const AnimatorParam isMoving = "isMoving";
inline const AnimatorParam isHidingLeftHand = "isHidingLeftHand";
inline const AnimatorParam playbackSpeedFire = "playbackSpeedFire";
inline const AnimatorParam playbackSpeedReload = "playbackSpeedReload";
inline const AnimatorParam playbackSpeedReloadIn = "playbackSpeedReloadIn";
inline const AnimatorParam playbackSpeedReloadCycle = "playbackSpeedReloadCycle";
inline const AnimatorParam playbackSpeedReloadOut = "playbackSpeedReloadOut";
inline const AnimatorParam playbackSpeedWeaponUp = "playbackSpeedWeaponUp";
inline const AnimatorParam playbackSpeedWeaponDown = "playbackSpeedWeaponDown";
inline const AnimatorParam playbackSpeedLeftHandDown = "playbackSpeedLeftHandDown";
inline const AnimatorParam playbackSpeedLeftHandIdle = "playbackSpeedLeftHandIdle";
inline const AnimatorParam playbackSpeedLeftHandUp = "playbackSpeedLeftHandUp";
inline const AnimatorParam playbackSpeedThrowGrenade = "playbackSpeedThrowGrenade";
inline const AnimatorParam playerFov = "playerFov";
inline const AnimatorParam envFovDelta = "envFovDelta";
inline const AnimatorParam firstDraw = "firstDraw";

// Parameters and states of bots and of the hands' animation controller. "BuffTrıgger" has a dotless i.
inline const AnimatorName MoveName = "Move";
inline const AnimatorName SpeedName = "Speed";
inline const AnimatorName MeleeAttackName = "MeleeAttack";
inline const AnimatorName AttackName = "Attack";
inline const AnimatorName ActionTypeName = "ActionType";
inline const AnimatorName MoveTypeName = "MoveType";
inline const AnimatorName LogicStateName = "LogicState";
inline const AnimatorName ThrowGrenadeName = "ThrowGrenade";
inline const AnimatorName ReloadIdleName = "ReloadIdle";
inline const AnimatorName ShouldFireName = "ShouldFire";
inline const AnimatorName PlaybackSpeedReload = "PlaybackSpeedReload";
inline const AnimatorName PlaybackQuickReload = "PlaybackQuickReload";
inline const AnimatorName StunName = "Stun";
inline const AnimatorName StunTriggerName = "StunTrigger";
inline const AnimatorName JumpName = "JumpOffStatus";
inline const AnimatorName RageName = "Rage";
inline const AnimatorName IdleName = "Idle";
inline const AnimatorName StompName = "Stomp";
inline const AnimatorName AimingName = "Aiming";
inline const AnimatorName EnragedName = "Enraged";
inline const AnimatorName DamageReceivedName = "DamageReceived";
inline const AnimatorName RandomFloatValueName = "RandomFloatValue";
inline const AnimatorName DodgeName = "Dodge";
inline const AnimatorName RightDodgeName = "RightDodge";
inline const AnimatorName PlungeName = "PlungeStatus";
inline const AnimatorName BuffTriggerName = "BuffTrıgger";
inline const AnimatorName TurnStatusName = "TurnStatus";
inline const AnimatorName TurnSpeedName = "TurnSpeed";
inline const AnimatorName IgnoreIdleName = "IgnoreIdle";
inline const AnimatorName EmptyName = "Empty";
inline const AnimatorName CurveAimingParamName = "CurveAiming";
inline const AnimatorName AimStateName = "AimState";
inline const AnimatorName HideWeaponName = "HideWeapon";
inline const AnimatorName HidePistolName = "HidePistol";
inline const AnimatorName UseConsumable1Name = "UseConsumable1";
inline const AnimatorName UseConsumable2Name = "UseConsumable2";
inline const AnimatorName HiddenName = "Hidden";
inline const AnimatorName DeathName = "Death";
inline const AnimatorName MotherDeathName = "MotherDeath";
inline const AnimatorName PlaybackDuration = "PlaybackDuration";
inline const AnimatorName PlaybackSpeedAim = "PlaybackSpeedAim";
inline const AnimatorName PlaybackSpeedScopeOut = "PlaybackSpeedScopeOut";
inline const AnimatorName PlaybackSpeedWeaponUp = "PlaybackSpeedWeaponUp";
inline const AnimatorName PlaybackSpeedWeaponDown = "PlaybackSpeedWeaponDown";
inline const AnimatorName PlaybackSpeedFire = "PlaybackSpeedFire";
inline const AnimatorName PlaybackSpeedLeftHandIn = "PlaybackSpeedLeftHandIn";
inline const AnimatorName PlaybackSpeedLeftHandOut = "PlaybackSpeedLeftHandOut";
inline const AnimatorName PlaybackSpeedPistolIn = "PlaybackSpeedPistolIn";
inline const AnimatorName PlaybackSpeedPistolOut = "PlaybackSpeedPistolOut";
inline const AnimatorName BoltActionInScope = "BoltActionInScope";
inline const AnimatorName BombInteraction = "BombInteraction";
inline const AnimatorName DefibrillatorInteraction = "ReviveTool";

constexpr std::string_view TurnLayerName = "Turn";

constexpr std::string_view FirstPersonStates[] = {"HipIdle", "HipIdleExt0", "HipIdleExt1", "HipIdleExt2", "HipShot",
    "HipMoveStart", "HipMove", "Reload", "Sprint", "Slide", "IronSightIn", "IronSightIdle", "IronSightOut",
    "IronSightShot", "LeftHandIn", "LeftHandIdle", "LeftHandOut", "Draw", "Hide", "HipShotInTree", "HipShotIdleTree",
    "HipShotOut", "IronsightShotIn", "IronsightShotIdle", "IronsightShotOut"};

} // namespace AnimationControllerConsts

// Returns whether there is a parameter of this name and, if one is given, of this type.
bool HasParameter(
    const List<AnimatorParameter>& parameters, AnimatorName name, std::optional<AnimatorParameterType> type = {});
bool HasParameter(const Animator* animator, AnimatorName name, std::optional<AnimatorParameterType> type = {});

} // namespace Gameplay
