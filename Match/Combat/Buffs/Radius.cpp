#include "Combat/Buffs/Radius.h"

#include "Combat/Buffs/CharacterBuffs.h"
#include "Core/Components/DamageBuffs.h"

namespace Gameplay {

float GetRadius(Contexts& contexts, EntityId characterId, float baseRadius, RadiusOwnerType type) {
    float factor = 1;
    CharacterBuffs<RadiusChangeBuffComponent>(contexts).ForEach(
        characterId, [&](const RadiusChangeBuffComponent& buff) {
        const auto& types = buff.ownerTypes;
        if (types.IsEmpty() || types.Contains(RadiusOwnerType::All) || types.Contains(type)) factor += buff.radiusCoef;
    });
    return baseRadius * factor;
}

} // namespace Gameplay
