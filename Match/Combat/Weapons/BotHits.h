#pragma once
#include "Core/Contexts.h"
#include "Records/Forward/Combat.h"

// How the attacks of bots reach their victims.
namespace Gameplay {

// Hurts the victim, and shows the hit.
void HitCharacterEntityMelee(Contexts& contexts, GameEntity attacker, GameEntity victim, Ref<DamageRef> damage);

// Requests a shot that hits at once, with the sound of the shooter's current attack. It is resolved in the same pass.
void HitCharacterEntityShot(Contexts& contexts, GameEntity shooter, const Ray& ray);

} // namespace Gameplay
