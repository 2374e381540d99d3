/*
 * Describes damage, its tags and the elemental shields. A damage record lists tags, and each tag
 * points to a visual record with its colors, icons and texts.
 */
#include "Records/Damage.h"

#include "Types/Describe.h"

namespace Kvd::DamageTags::Reference {

// ElementalDamageRef gets its amounts from DamageRef and its tags from BaseDamageRef. A
// healthDamagePercent of 25 takes 50 from a target that can have 200 health.
DESCRIBE(BaseDamageRef, BASE(EntityRef) FIELDS(tags))
DESCRIBE(DamageRef, BASE(BaseDamageRef) FIELDS(allyDamage, damage))
DESCRIBE(HealthPercentageDamageRef, BASE(BaseDamageRef) FIELDS(healthDamagePercent))
DESCRIBE(MortarDamageRef, BASE(BaseDamageRef) FIELDS(percent))
DESCRIBE(ElementalDamageRef, BASE(DamageRef))
DESCRIBE(FullHealthDamageRef, BASE(BaseDamageRef))
DESCRIBE(DamageTagRef, BASE(EntityRef) FIELDS(visualRef))
DESCRIBE(ElementalDamageTagRef, BASE(DamageTagRef))
DESCRIBE(VisualDamageTagRef, BASE(EntityRef) FIELDS(backColorRef, blackOutlineIcon, colorRef, echoColorRef,
                                 fxBackgroundIcon, icon, lidDescription, lidName, rarityStars, rewardBackgroundColor,
                                 rewardFxPrefab, rewardTitleColor, rewardWindowElementalFxPrefab, weaponDropPrefab))

} // namespace Kvd::DamageTags::Reference

namespace Kvd::Gameplay::Elemental::Meta::Reference {

// With a pauseBeforeRestore of 5 and a restoreDuration of 2, the shield is full again after 5
// seconds; the 2 seconds only concern its bar.
DESCRIBE(ElementalShieldRef, BASE(EntityRef) FIELDS(hp, pauseBeforeRestore, reductionMultiplier, restoreDuration))
DESCRIBE(ElementalShieldVisualRef,
    BASE(EntityRef) FIELDS(damageSound, destroySound, passThroughSound, prefabPath, restoreSound))
DESCRIBE(ElementalEffectVisualRef, BASE(SizeDependablePresentationRef))

} // namespace Kvd::Gameplay::Elemental::Meta::Reference
