#pragma once
#include "Core/EntityId.h"
#include "Types/Type.h"
#include "Types/Vector.h"

// Values that several components share.

namespace Gameplay {

enum class AbilitySelectionMode : int32_t { Single, All };
enum class AmmoBuffType : int32_t { None, StockAmmo };
DESCRIBED(AmmoBuffType)
enum class CharacterBodyPartType : int32_t { None, Body, Head, Shield, ShieldFull, Detachable };
DESCRIBED(CharacterBodyPartType)
enum class CompareType : int32_t { Less, Greater };
DESCRIBED(CompareType)
enum class DeathReviveState : int32_t { PlayingDeath, ReviveWait, PlayingRevive };
enum class DeathReviveViewState : int32_t { PlayingDeath, ReviveWait, PlayingRevive, Death, ReviveComplete };
enum class DropItemTakeType : int32_t { Free, Subscription };
// When systems see an event, and how long it is there.
enum class EventLife : int32_t {
    ThisPass,     // those that run after its maker, until the end of the pass
    NextPass,     // all, in the next pass
    UntilHandled, // until one of them deletes it
};
enum class ExplosiveBarrelState : int32_t { Idle, Exploding, Exploded };
enum class FlamethrowerState : int32_t { Init, RunUp, Working, Fading };
enum class GameplayTutorialCommonStep : int32_t {
    TUTORIAL_START,
    TUTORIAL_CUTSCENE_INTRO,
    TUTORIAL_CAMERA,
    TUTORIAL_MOVEMENT_1,
    TUTORIAL_CUTSCENE_DASH,
    TUTORIAL_DELAY_BEFORE_TIME_STOP,
    TUTORIAL_TIME_STOP,
    TUTORIAL_DASH,
    TUTORIAL_FIRE,
    TUTORIAL_DASH_OLD,
    TUTORIAL_MOVEMENT_2,
    TUTORIAL_GRENADE,
    TUTORIAL_WEAPON,
    TUTORIAL_MAIN_TASK,
    TUTORIAL_MASTERY,
    TUTORIAL_ABILITIES,
    TUTORIAL_AMMO,
    TUTORIAL_CHEST_MOVE,
    TUTORIAL_CHEST_OPEN,
    TUTORIAL_MOVEMENT_3,
    TUTORIAL_CUTSCENE_FINAL,
    TUTORIAL_DOOR,
    TUTORIAL_COMPLETE,
};
enum class HitEffectType : int32_t { None, Environment, Head, Body, Explosion, Mechanical, Detachable, Empty };
DESCRIBED(HitEffectType)
enum class InteractiveObjectState : int32_t { NonInteractive, Interactive, Used };
enum class KatanaState : int32_t { Init, BeforeHit, AfterHit, Overtime };
enum class LaserMode : int32_t { Tease, Ready, None };
enum class RadiusOwnerType : int32_t {
    All,
    Explosion,
    DamageZone,
    Stun,
    Singularity,
    ExplodeShot,
    WeaponProjectile,
};
DESCRIBED(RadiusOwnerType)
enum class RecoilState : int32_t { RECOIL, DECAY, NONE };
enum class RoomEndReasonTypes : int32_t { Lose, Passed, UserExit, Restart, ExitFromTowerSave, HardEnrage, TimeIsUp };
// Where a buff spawns something: at its owner, at the character that fired its trigger, or where that happened.
enum class SpawnPositionType : int32_t { Master, Target, PositionFromEvent };
DESCRIBED(SpawnPositionType)
enum class WeaponSlot : int32_t { Slot1, Slot2, Slot3, SlotsCount };

struct CharacterBodyPartData {
    CharacterBodyPartType characterBodyPartType{};
    bool isCritical = false; // always
    float criticalBonusCoef = 0;
};

struct DamageData {
    float shieldCoef = 0, critCoef = 0;
};

} // namespace Gameplay

namespace Gameplay::Weapon {

enum class ReloadWeaponType : int32_t { None, Reload, ReloadFromPistol, Continue };

} // namespace Gameplay::Weapon

namespace Kvd::Features::Gameplay::Modifiers {

enum class AssignModifierBuffTarget : int32_t { All, ExceptSelf };
DESCRIBED(AssignModifierBuffTarget)

// The character that fired a trigger, and where.
struct ParticipantData {
    EntityId characterId;
    Vector3 eventPosition;
};

} // namespace Kvd::Features::Gameplay::Modifiers

namespace Portable::Reference::Modifiers {

// The elements of the HUD.
enum class ElementType : int32_t { Minimap, OverheadDisplay, Count };
DESCRIBED(ElementType)

} // namespace Portable::Reference::Modifiers

using namespace Gameplay;
using ::Gameplay::Weapon::ReloadWeaponType;
using Kvd::Features::Gameplay::Modifiers::AssignModifierBuffTarget;
using Kvd::Features::Gameplay::Modifiers::ParticipantData;
using Portable::Reference::Modifiers::ElementType;
