/*
 * Describes by name the values of the enums that Values.h marks with DESCRIBED. The lists repeat
 * the enums in declaration order, so a value added there needs an entry here too.
 */
#include "Core/Values.h"

#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(AmmoBuffType, VALUES(None, StockAmmo))
DESCRIBE(CharacterBodyPartType, VALUES(None, Body, Head, Shield, ShieldFull, Detachable))
DESCRIBE(CompareType, VALUES(Less, Greater))
DESCRIBE(HitEffectType, VALUES(None, Environment, Head, Body, Explosion, Mechanical, Detachable, Empty))
DESCRIBE(RadiusOwnerType, VALUES(All, Explosion, DamageZone, Stun, Singularity, ExplodeShot, WeaponProjectile))
DESCRIBE(SpawnPositionType, VALUES(Master, Target, PositionFromEvent))

} // namespace Gameplay

namespace Kvd::Features::Gameplay::Modifiers {

DESCRIBE(AssignModifierBuffTarget, VALUES(All, ExceptSelf))

} // namespace Kvd::Features::Gameplay::Modifiers

namespace Portable::Reference::Modifiers {

// Count comes last and so equals the number of real elements: Minimap is 0, OverheadDisplay 1,
// Count 2.
DESCRIBE(ElementType, VALUES(Minimap, OverheadDisplay, Count))

} // namespace Portable::Reference::Modifiers
