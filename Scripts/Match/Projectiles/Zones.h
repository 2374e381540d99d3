#pragma once
#include "Match/Contexts.h"

namespace Gameplay {

// A zone that hurts whoever stands in it, of this character; for its buffs it is larger.
GameEntity CreateDamageZone(Contexts& contexts, GameEntity invoker, Ref<DamageZoneRef> record, Vector3 position);

// A point that pulls bots of these categories for a while.
GameEntity CreateSingularityPointEntity(GameContext& game, Vector3 position, float duration, float radius,
    float attractVelocity, const List<Ref<BotCategoryRef>>& categories);

} // namespace Gameplay
