#pragma once
#include "Core/GameContext.h"

namespace Gameplay {

// Gives a walking character the CharacterController component, with the controller and the scripts of its object. It
// stands still in its first frame. Throws when the object has no controller.
void AddCharacterController(GameEntity character, SceneObject& object);

} // namespace Gameplay
