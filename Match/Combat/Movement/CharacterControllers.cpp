#include "Combat/Movement/CharacterControllers.h"

#include "Combat/Characters/CharacterEntityController.h"
#include "Combat/Movement/CharacterControllerCollisionDetector.h"
#include "Combat/Movement/CharacterControllerFixer.h"
#include "Core/Components/Characters.h"
#include "Scene/SceneObject.h"

namespace Gameplay {

void AddCharacterController(GameEntity character, SceneObject& object) {
    auto* controller = object.GetComponent<CharacterController>();
    if (!controller) throw InvalidDataException("The character " + object.name + " has no CharacterController.");
    character.Add<CharacterControllerComponent>(controller, object.GetComponent<CharacterControllerFixer>(),
        object.GetComponent<CharacterControllerCollisionDetector>(), object.GetComponent<CharacterEntityController>());
}

} // namespace Gameplay
