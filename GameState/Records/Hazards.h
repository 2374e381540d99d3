#pragma once
#include "Records/Forward.h"

namespace Kvd::Features::Gameplay::Hazards::Meta::Reference {

struct HazardRef : EntityRef {
    String tag;
};

struct DamageZoneHazardRef : HazardRef {
    Ref<DamageZoneRef> damageZoneRef;
};

struct ExplosiveBarrelRef : HazardRef {
    String assetPath;
    SoundAssetId burnSound;
    String explosionCameraShakeFX;
    Ref<DamageRef> explosionDamageRef;
    float explosionDelayMax = 0;
    float explosionDelayMin = 0;
    float explosionRadius = 0;
    SoundAssetId explosionSound;
    float health = 0;
    Ref<TelegraphZoneRef> telegraph;
};

struct HazardsGroupRef : EntityRef {
    List<int32_t> parsedCounts;
    List<Ref<HazardRef>> parsedHazardRefs;
    String spawns;
};

} // namespace Kvd::Features::Gameplay::Hazards::Meta::Reference
