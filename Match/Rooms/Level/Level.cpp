/*
 * Describes the level's marker components and forwards a room parameter to the Animator on the
 * same object, doing nothing when there is none.
 */
#include "Rooms/Level/Level.h"

#include "Animation/Animator.h"
#include "Rooms/Level/LevelEnter.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(Level::Path, FIELDS(points))
DESCRIBE(Level, BASE(Component) FIELDS(paths))
DESCRIBE(LevelEnter, BASE(Component))
DESCRIBE(SceneAnimator, BASE(Component))

void SceneAnimator::SetValue(const String& parameter, float value) const {
    if (auto* animator = Object().GetComponent<Animator>()) animator->Set(parameter, value);
}

} // namespace Gameplay
