#pragma once
#include "Core/GameContext.h"

namespace Gameplay {

// Casts the crosshair ray, and records the first living character along it in the player's PlayerCameraRaycastHit.
// Without a target the component is removed. `hits` is scratch memory.
void AimRaycast(GameContext& game, GameEntity player, const Ray& ray, std::vector<RaycastHit>& hits);

} // namespace Gameplay
