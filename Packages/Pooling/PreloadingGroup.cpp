#include "Pooling/PreloadingGroup.h"

#include "Scene/Application.h"
#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "Types/Describe.h"

namespace Kvd::Pooling {

DESCRIBE(PrefabData, FIELDS(_prefab, _count))
DESCRIBE(PreloadingDependencies, BASE(Component) FIELDS(_items))
DESCRIBE(PreloadingGroup, FIELDS(entries))
static const AssetKind preloadingGroupKind{Tag<PreloadingGroup>()};

PreloadingGroup::PreloadingGroup(const String& path) {
    const AuthoredFile file = ReadContent(path);
    for (const auto& [prefab, count] : AuthoredReader(file).Read<Map<String, int32_t>>(file.Root()))
        entries.Add({const_cast<SceneObject*>(&Application::Get().GetTemplates().Get(prefab)), count});
}

} // namespace Kvd::Pooling
