#include "Combat/Characters/IntangibleController.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(IntangibleController, BASE(Component))

void IntangibleController::SetTriggerActivity(bool value) {
    if (auto* trigger = Object().GetComponent<Collider>()) trigger->enabled(value);
}

} // namespace Gameplay
