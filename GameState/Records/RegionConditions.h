#pragma once
#include "Records/Conditions.h"
#include "Reference/Expressions.h"

namespace Kvd::Features::Regions::Conditions::Reference {

enum class RegionPowerType : int32_t { Lock, Green, Red, Orange };

struct CompleteRegionConditionRef : RegionConditionRef {};

struct CompleteRegionWithNoReviveConditionRef : RegionConditionRef {};

struct CompleteRegionUsingAnySkillsConditionRef : RegionConditionRef {};

struct CompleteRegionUsingSpecificSkillConditionRef : RegionConditionRef {
    Ref<SkillRef> skillRef;
};

struct CompleteRegionWithSpecificAbilityConditionRef : RegionConditionRef {
    Ref<AbilityRef> abilityRef;
};

struct CompleteRegionInTimeConditionRef : RegionConditionRef {};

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

struct KillSpecificTypeOfZombieConditionRef : RegionConditionRef {
    Ref<DamageTagRef> damageTagRef;
};

struct RegionPowerDeltaConditionRef : ComparisonConditionRef {
    int32_t delta = 0;
    RegionPowerType powerType{};
    Ref<RegionRef> regionRef;
};

} // namespace Kvd::Features::Regions::Conditions::Reference

namespace Kvd::Conditions::Reference {

struct RegionProgressConditionRef : ConditionRef {
    Ref<RegionRef> regionRef;
    int32_t roomsCleared = 0;
};

struct RegionRunCountConditionRef : ComparisonConditionRef {
    int32_t count = 0;
    Ref<RegionRef> regionRef;
};

struct RegionIndexConditionRef : ComparisonConditionRef {
    StringExpression regionIndex;
};

} // namespace Kvd::Conditions::Reference
