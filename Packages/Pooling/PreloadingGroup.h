#pragma once
#include "Scene/SceneObject.h"
#include "Types/List.h"

namespace Kvd::Pooling {

// A template, and how many copies of it are wanted.
struct PrefabData {
    Handle<SceneObject> _prefab;
    int32_t _count = 0;
};
DESCRIBED(PrefabData)

// Stands on a template and names what each of its copies will take from the pool.
class PreloadingDependencies final : public Component {
public:
    List<PrefabData> _items;
};
DESCRIBED(PreloadingDependencies)

// What a pool should have ready. In the content folder it is a file of counts by template: { "Views/HeroCard": 12 }
class PreloadingGroup final : public EngineObject {
public:
    PreloadingGroup() = default;
    explicit PreloadingGroup(const String& path);

    List<PrefabData> entries;
};
DESCRIBED(PreloadingGroup)

} // namespace Kvd::Pooling
