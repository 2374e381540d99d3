/*
 * Opens the exits of a room and reports when the player leaves. ActivateAll reaches each kind of
 * exit through Activate; for a LevelExit this lets later trigger contacts raise OnExit.
 */
#include "Rooms/Level/LevelExit.h"

#include "Animation/Animator.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(LevelExitBase, BASE(Component))
DESCRIBE(LevelExit, BASE(LevelExitBase) FIELDS(nextLevelObject))
DESCRIBE(LevelExitFx, BASE(LevelExitBase) FIELDS(gameObject))
DESCRIBE(LevelExitWall, BASE(LevelExitBase) FIELDS(animator, triggerName))

void LevelExitBase::ActivateAll() {
    for (LevelExitBase* exit : Application::Get().FindComponents<LevelExitBase>()) exit->Activate();
}

void LevelExit::Awake() {
    if (nextLevelObject) nextLevelObject->activeSelf(false);
}

void LevelExit::Activate() {
    _exitEnabled = true;
    if (nextLevelObject) nextLevelObject->activeSelf(true);
}

void LevelExit::ProcessExit() {
    // The order matters: a closed or held exit stops before the exchange, so the contact doesn't
    // use up the single firing. `_exited` is set before OnExit runs, so a contact during the
    // notification can't fire it again.
    if (_exitEnabled && !(isHeld && isHeld()) && !std::exchange(_exited, true)) OnExit.OnNext();
}

SceneObject* LevelExit::exitPointTransform() const { return Object().GetComponent<Collider>() ? &Object() : nullptr; }

void LevelExitWall::Activate() { animator->Set(triggerName, true); }

} // namespace Gameplay
