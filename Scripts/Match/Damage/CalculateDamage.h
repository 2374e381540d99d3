#pragma once
#include "Match/Components/DamageEvents.h"
#include "Match/Contexts.h"

namespace Gameplay {

// What the damage event takes from the target. None when bullets of another group of the same shot hit the target
// first.
std::optional<ApplyDamageResult> CalculateDamage(Contexts& contexts, GameEntity target, EventsEntity event);

// In some types of run buffs can't do more than so much.
bool DoesCurrentGameplayTypeLimitValues(SingletonContext& singleton);

} // namespace Gameplay
