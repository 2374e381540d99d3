#pragma once
#include "Core/Components/DamageEvents.h"
#include "Core/Contexts.h"

namespace Gameplay {

// What the damage event takes from the target. None when bullets of another group of the same shot hit the target
// first.
std::optional<ApplyDamageResult> CalculateDamage(Contexts& contexts, GameEntity target, EventsEntity event);

// How strongly the explosion reaches this part of a body: of all its parts a character is hurt by the one with the
// most. None where nothing arrives.
std::optional<float> CalculateExposure(const ProjectileDamageDataComponent& data);

// Does this type of run limit what buffs can do?
bool DoesCurrentGameplayTypeLimitValues(SingletonContext& singleton);

} // namespace Gameplay
