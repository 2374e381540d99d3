#pragma once
#include "Scene/Component.h"

namespace Kvd::Utils {

// Not used by the game.
struct GameObjectGroup {
    List<Handle<SceneObject>> gameObjects;
};
DESCRIBED(GameObjectGroup)

// Switches groups of objects on and off when events of animations say so. Not used by the game.
class GameObjectActivitySwitcherOnAnimatorCallback : public Component {
public:
    List<GameObjectGroup> indexedGroups;

    void EnableGameObjectsCallback(int32_t index) { SwitchActivity(index, true); }
    void DisableGameObjectsCallback(int32_t index) { SwitchActivity(index, false); }
    void SwitchActivity(int32_t groupIndex, bool newActivity);
};
DESCRIBED(GameObjectActivitySwitcherOnAnimatorCallback)

} // namespace Kvd::Utils
