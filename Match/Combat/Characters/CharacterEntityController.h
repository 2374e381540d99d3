#pragma once
#include "Core/GameContext.h"
#include "Scene/Component.h"

namespace Gameplay {

class IntangibleController;

// On the object of a walking character: its anchors. Each may be none.
struct CharacterEntityController final : Component {
    Handle<SceneObject> cameraRoot; // where it looks from
    Handle<SceneObject> root, headRoot;
    Handle<SceneObject> grenadeTarget; // where thrown projectiles aim
    Handle<IntangibleController> intangibleController;
};
DESCRIBED(CharacterEntityController)

// The same for a flying one.
struct FlyingCharacterConfig final : Component {
    Handle<SceneObject> spawnPoint; // where the bots that it summons appear
    Handle<SceneObject> grenadeTarget;
};
DESCRIBED(FlyingCharacterConfig)

// Where the character looks from, and where to.
Ray GetLookRay(GameEntity character);

} // namespace Gameplay
