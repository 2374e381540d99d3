#include "Combat/Characters/CharacterEntityController.h"

#include "Combat/Characters/IntangibleController.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/GameplayGeometry.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(
    CharacterEntityController, BASE(Component) FIELDS(cameraRoot, root, headRoot, grenadeTarget, intangibleController))
DESCRIBE(FlyingCharacterConfig, BASE(Component) FIELDS(spawnPoint, grenadeTarget))

Ray GetLookRay(GameEntity character) {
    const SceneObject* eyes = nullptr;
    if (character.Has<CharacterControllerComponent>())
        if (const auto& controller = character.Get<CharacterControllerComponent>().entityController)
            eyes = controller->cameraRoot.Get();
    if (!eyes && character.Has<TransformComponent>()) eyes = character.Get<TransformComponent>().transform.Get();
    if (!eyes) return {};
    return {eyes->transform.position(), ForwardOf(eyes->transform)};
}

} // namespace Gameplay
