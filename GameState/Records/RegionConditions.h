#pragma once
#include "Records/Conditions.h"
#include "Records/Forward/Combat.h"
#include "Records/Forward/Items.h"
#include "Reference/Expressions.h"

namespace Kvd::Features::Regions::Conditions::Reference {

enum class RegionPowerType : int32_t { Lock, Green, Red, Orange };

struct CompleteRegionConditionRef : RegionConditionRef {};

struct CompleteRegionWithNoReviveConditionRef : RegionConditionRef {};

// Counts the uses of skills in runs that were won.
struct CompleteRegionUsingAnySkillsConditionRef : RegionConditionRef {};

// Counts the uses of a skill in runs that were won.
struct CompleteRegionUsingSpecificSkillConditionRef : RegionConditionRef {
    Ref<SkillRef> skillRef;
};

struct CompleteRegionWithSpecificAbilityConditionRef : RegionConditionRef {
    Ref<AbilityRef> abilityRef;
};

// The fastest run that was won.
struct CompleteRegionInTimeConditionRef : RegionConditionRef {};

// The fastest room of a run that was won.
struct CompleteAnyRoomInTimeConditionRef : RegionConditionRef {};

struct KillSpecificZombieConditionRef : RegionConditionRef {
    Ref<BotAssemblyRef> botAssemblyRef;
};

struct KillSpecificZombieInTimeConditionRef : RegionConditionRef {
    Ref<BotAssemblyRef> botAssemblyRef;
    int32_t killInTimeSec = 0;
};

struct KillSpecificZombieWithAnySkillConditionRef : RegionConditionRef {
    Ref<BotAssemblyRef> botAssemblyRef;
};

struct KillSpecificZombieWithSpecificDamageTagConditionRef : RegionConditionRef {
    Ref<BotAssemblyRef> botAssemblyRef;
    Ref<DamageTagRef> damageTagRef;
};

struct KillSpecificZombieWithSpecificWeaponCategoryConditionRef : RegionConditionRef {
    Ref<BotAssemblyRef> botAssemblyRef;
    Ref<WeaponsCategoryRef> weaponsCategoryRef;
};

struct KillSpecificZombieWithSpecificWeaponConditionRef : RegionConditionRef {
    Ref<BotAssemblyRef> botAssemblyRef;
    Ref<WeaponGroupRef> weaponGroupRef;
};

struct KillAnyZombieWithSpecificWeaponConditionRef : RegionConditionRef {
    Ref<WeaponGroupRef> weaponGroupRef;
};

struct KillShieldedZombieWithSpecificWeaponConditionRef : RegionConditionRef {
    Ref<WeaponGroupRef> weaponGroupRef;
};

// Enemies with an attack that has this tag.
struct KillSpecificTypeOfZombieConditionRef : RegionConditionRef {
    Ref<DamageTagRef> damageTagRef; // none for all enemies
};

// How far the player's gear score is above a power of the region.
struct RegionPowerDeltaConditionRef : ComparisonConditionRef {
    int32_t delta = 0;
    RegionPowerType powerType{};
    Ref<RegionRef> regionRef;
};

} // namespace Kvd::Features::Regions::Conditions::Reference

namespace Kvd::Conditions::Reference {

// The region is open, and so many of its rooms were cleared.
struct RegionProgressConditionRef : ConditionRef {
    Ref<RegionRef> regionRef;
    int32_t roomsCleared = 0;
};

struct RegionRunCountConditionRef : ComparisonConditionRef {
    int32_t count = 0;
    Ref<RegionRef> regionRef;
};

// The number of completed regions.
struct RegionIndexConditionRef : ComparisonConditionRef {
    StringExpression regionIndex;
};

} // namespace Kvd::Conditions::Reference
