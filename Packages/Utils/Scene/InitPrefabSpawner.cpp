#include "Utils/Scene/InitPrefabSpawner.h"

#include "Scene/Instantiate.h"
#include "Types/Describe.h"

DESCRIBE(InitPrefabSpawner, BASE(Component) FIELDS(markAsDontDestroyOnLoad, prefabs))

void InitPrefabSpawner::Awake() {
    for (const InitPrefabSpawner* other : Application::Get().FindComponents<InitPrefabSpawner>())
        if (other->_hasSpawned && other->Object().name == Object().name) return Object().Destroy();
    _hasSpawned = true;
    if (markAsDontDestroyOnLoad) Object().MoveTo(Application::Get().LastingScene());
    for (const Handle<SceneObject>& prefab : prefabs) Instantiate(*prefab, &Object());
}
