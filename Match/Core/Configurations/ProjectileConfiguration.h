#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"

namespace Gameplay {

// The grenade that a character throws, which buffs may change.
struct ProjectileConfiguration {
    explicit ProjectileConfiguration(Ref<ProjectilePropertiesRef> record) : projectileRef(record), defaultRef(record) {}

    Ref<ProjectilePropertiesRef> projectileRef;
    const Ref<ProjectilePropertiesRef> defaultRef;
};

struct MineConfiguration {
    Ref<MinePropertiesRef> minePropertiesRef;
};

} // namespace Gameplay
