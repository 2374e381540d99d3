#pragma once
#include "Scene/Component.h"

// Brings templates to life below its object, once for each name of such an object, however often scenes are loaded. Not
// used by the game.
class InitPrefabSpawner : public Component {
public:
    bool markAsDontDestroyOnLoad = true;
    List<Handle<SceneObject>> prefabs;

protected:
    void Awake() override;

private:
    bool _hasSpawned = false;
};
DESCRIBED(InitPrefabSpawner)
