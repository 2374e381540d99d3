#pragma once
#include "Scene/SceneObject.h"

namespace Kvd::Mvvm {

// A class or interface of view models, and the template for them.
struct TypeTemplate {
    String type;
    Handle<SceneObject> prefab;
};
DESCRIBED(TypeTemplate)

// The templates of view models by their types, as a file that many selectors share. The first type that a view model is
// counts, so derived types stand before their bases:
//
//     { "defaultPrefab": "/Views/Missing", "map": [
//         { "type": "IHeroViewModel", "prefab": "/Views/Hero" } ] }
class TypeToPrefabMap final : public EngineObject {
public:
    TypeToPrefabMap() = default;
    explicit TypeToPrefabMap(const String& path);

    Handle<SceneObject> defaultPrefab; // when no type fits
    List<TypeTemplate> map;

    const Handle<SceneObject>& operator[](const Type& type) const;

    // The first one that fits, or nullptr.
    static const TypeTemplate* Find(const List<TypeTemplate>& templates, const Type& type);
};
DESCRIBED(TypeToPrefabMap)

} // namespace Kvd::Mvvm
