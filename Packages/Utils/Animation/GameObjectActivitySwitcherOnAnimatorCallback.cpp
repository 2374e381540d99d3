#include "Utils/Animation/GameObjectActivitySwitcherOnAnimatorCallback.h"

#include "Diagnostics/Log.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Kvd::Utils {

DESCRIBE(GameObjectGroup, FIELDS(gameObjects))
DESCRIBE(GameObjectActivitySwitcherOnAnimatorCallback,
    BASE(Component) FIELDS(indexedGroups) ACTIONS(EnableGameObjectsCallback, DisableGameObjectsCallback))

void GameObjectActivitySwitcherOnAnimatorCallback::SwitchActivity(int32_t groupIndex, bool newActivity) {
    const char* activity = newActivity ? "True" : "False";
    if (indexedGroups.IsEmpty())
        return LOG(Error, "You are trying to switch activity to '{0}' of group with index '{1}' while {2} is empty",
            activity, groupIndex, "indexedGroups");
    if (groupIndex < 0 || groupIndex >= indexedGroups.Count())
        return LOG(Error, "You are trying to switch activity to '{0}' of group with index '{1}'; '{2}' is out of range",
            activity, groupIndex, groupIndex);
    for (const Handle<SceneObject>& object : indexedGroups[groupIndex].gameObjects)
        if (object)
            object->activeSelf(newActivity);
        else
            LOG(Error,
                "You are trying to switch activity to '{0}' of group with index '{1}': GameObject at such index is "
                "NULL",
                activity, groupIndex);
}

} // namespace Kvd::Utils
