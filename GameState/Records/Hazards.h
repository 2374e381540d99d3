#pragma once
#include "Records/Forward/Combat.h"

namespace Kvd::Features::Gameplay::Hazards::Meta::Reference {

// Something dangerous in a room.
struct HazardRef : EntityRef {
    String tag; // tag of the spawn points where it is put
};

struct DamageZoneHazardRef : HazardRef {
    Ref<DamageZoneRef> damageZoneRef;
};

// A barrel that burns when it is shot, and then explodes.
struct ExplosiveBarrelRef : HazardRef {
    String assetPath;
    SoundAssetId burnSound;
    String explosionCameraShakeFX;
    Ref<DamageRef> explosionDamageRef;
    float explosionDelayMax = 0; // most seconds that it burns before it explodes
    float explosionDelayMin = 0;
    float explosionRadius = 0;
    SoundAssetId explosionSound;
    float health = 0;
    Ref<TelegraphZoneRef> telegraph; // shown while it burns
};

// Hazards that are put into a room together.
struct HazardsGroupRef : EntityRef {
    List<int32_t> parsedCounts; // one for each hazard
    List<Ref<HazardRef>> parsedHazardRefs;
    String spawns; // parsedHazardRefs and parsedCounts as text
};

} // namespace Kvd::Features::Gameplay::Hazards::Meta::Reference
