#include "Bindings/TypeToPrefabMap.h"

#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "Types/Describe.h"

namespace Kvd::Mvvm {

DESCRIBE(TypeTemplate, FIELDS(type, prefab))
DESCRIBE(TypeToPrefabMap, FIELDS(defaultPrefab, map))

static const AssetKind typeToPrefabMapKind{Tag<TypeToPrefabMap>()};

TypeToPrefabMap::TypeToPrefabMap(const String& path) {
    const AuthoredFile file = ReadContent(path);
    AssetReader(file).ReadInto(file.Root(), TypeOf<TypeToPrefabMap>(), this);
}

const TypeTemplate* TypeToPrefabMap::Find(const List<TypeTemplate>& templates, const Type& type) {
    const auto found = std::find_if(templates.begin(), templates.end(), [&](const TypeTemplate& candidate) {
        const Type* wanted = FindType(candidate.type);
        return wanted && type.Is(*wanted);
    });
    return found == templates.end() ? nullptr : found;
}

const Handle<SceneObject>& TypeToPrefabMap::operator[](const Type& type) const {
    const TypeTemplate* found = Find(map, type);
    return found ? found->prefab : defaultPrefab;
}

} // namespace Kvd::Mvvm
