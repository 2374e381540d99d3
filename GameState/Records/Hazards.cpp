#include "Records/Hazards.h"

#include "Types/Describe.h"

namespace Kvd::Features::Gameplay::Hazards::Meta::Reference {

DESCRIBE(HazardRef, BASE(EntityRef) FIELDS(tag))
DESCRIBE(DamageZoneHazardRef, BASE(HazardRef) FIELDS(damageZoneRef))
DESCRIBE(
    ExplosiveBarrelRef, BASE(HazardRef) FIELDS(assetPath, burnSound, explosionCameraShakeFX, explosionDamageRef,
                            explosionDelayMax, explosionDelayMin, explosionRadius, explosionSound, health, telegraph))
DESCRIBE(HazardsGroupRef, BASE(EntityRef) FIELDS(parsedCounts, parsedHazardRefs, spawns))

} // namespace Kvd::Features::Gameplay::Hazards::Meta::Reference
