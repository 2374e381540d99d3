#pragma once
#include "Core/GameContext.h"
#include "Scene/Component.h"

namespace Gameplay {

class IntangibleController;

// Anchors on the object of a walking character; each may be missing.
struct CharacterEntityController final : Component {
    Handle<SceneObject> cameraRoot; // where it looks from
    Handle<SceneObject> root, headRoot;
    Handle<SceneObject> grenadeTarget; // where thrown projectiles aim
    Handle<IntangibleController> intangibleController;
};
DESCRIBED(CharacterEntityController)

// Anchors on the object of a flying character; each may be missing.
struct FlyingCharacterConfig final : Component {
    Handle<SceneObject> spawnPoint; // where the bots that it summons appear
    Handle<SceneObject> grenadeTarget;
};
DESCRIBED(FlyingCharacterConfig)

// Where the character looks from, and where to.
Ray GetLookRay(GameEntity character);

} // namespace Gameplay
