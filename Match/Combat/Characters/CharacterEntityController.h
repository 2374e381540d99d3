#pragma once
#include "Core/GameContext.h"
#include "Scene/Component.h"

namespace Gameplay {

class IntangibleController;

// On the body of the player's character.
struct CharacterEntityController final : Component {
    Handle<SceneObject> cameraRoot; // where it looks from
    Handle<IntangibleController> intangibleController;
};
DESCRIBED(CharacterEntityController)

// Where the character looks from, and where to.
Ray GetLookRay(GameEntity character);

} // namespace Gameplay
