#include "Records/RegionConditions.h"

#include "Types/Describe.h"

namespace Kvd::Features::Regions::Conditions::Reference {

DESCRIBE(RegionPowerType, VALUES(Lock, Green, Red, Orange))

DESCRIBE(CompleteRegionConditionRef, BASE(RegionConditionRef))
DESCRIBE(CompleteRegionWithNoReviveConditionRef, BASE(RegionConditionRef))
DESCRIBE(CompleteRegionUsingAnySkillsConditionRef, BASE(RegionConditionRef))
DESCRIBE(CompleteRegionUsingSpecificSkillConditionRef, BASE(RegionConditionRef) FIELDS(skillRef))
DESCRIBE(CompleteRegionWithSpecificAbilityConditionRef, BASE(RegionConditionRef) FIELDS(abilityRef))
DESCRIBE(CompleteRegionInTimeConditionRef, BASE(RegionConditionRef))
DESCRIBE(CompleteAnyRoomInTimeConditionRef, BASE(RegionConditionRef))
DESCRIBE(KillSpecificZombieConditionRef, BASE(RegionConditionRef) FIELDS(botAssemblyRef))
DESCRIBE(KillSpecificZombieInTimeConditionRef, BASE(RegionConditionRef) FIELDS(botAssemblyRef, killInTimeSec))
DESCRIBE(KillSpecificZombieWithAnySkillConditionRef, BASE(RegionConditionRef) FIELDS(botAssemblyRef))
DESCRIBE(
    KillSpecificZombieWithSpecificDamageTagConditionRef, BASE(RegionConditionRef) FIELDS(botAssemblyRef, damageTagRef))
DESCRIBE(KillSpecificZombieWithSpecificWeaponCategoryConditionRef,
    BASE(RegionConditionRef) FIELDS(botAssemblyRef, weaponsCategoryRef))
DESCRIBE(
    KillSpecificZombieWithSpecificWeaponConditionRef, BASE(RegionConditionRef) FIELDS(botAssemblyRef, weaponGroupRef))
DESCRIBE(KillAnyZombieWithSpecificWeaponConditionRef, BASE(RegionConditionRef) FIELDS(weaponGroupRef))
DESCRIBE(KillShieldedZombieWithSpecificWeaponConditionRef, BASE(RegionConditionRef) FIELDS(weaponGroupRef))
DESCRIBE(KillSpecificTypeOfZombieConditionRef, BASE(RegionConditionRef) FIELDS(damageTagRef))
DESCRIBE(RegionPowerDeltaConditionRef, BASE(ComparisonConditionRef) FIELDS(delta, powerType, regionRef))

} // namespace Kvd::Features::Regions::Conditions::Reference

namespace Kvd::Conditions::Reference {

DESCRIBE(RegionProgressConditionRef, BASE(ConditionRef) FIELDS(regionRef, roomsCleared))
DESCRIBE(RegionRunCountConditionRef, BASE(ComparisonConditionRef) FIELDS(count, regionRef))
DESCRIBE(RegionIndexConditionRef, BASE(ComparisonConditionRef) FIELDS(regionIndex))

} // namespace Kvd::Conditions::Reference
