#pragma once
#include "Scene/SceneObject.h"

namespace Kvd::Utils::EngineObjectExtensions {

// Sets the active state of the object and of everything below it.
inline void SetActiveAllChild(SceneObject* object, bool isActive) {
    if (!object) return;
    object->activeSelf(isActive);
    for (const auto& child : object->Children()) SetActiveAllChild(child.get(), isActive);
}

// Skips what is absent or destroyed.
template<class T, class F> void SafeForEach(const List<Handle<T>>& objects, F action) {
    for (const Handle<T>& object : objects)
        if (object) action(*object);
}

// Returns nullptr when none exists.
template<class T> T* TryFindFirstNotNull(const List<Handle<T>>& objects) {
    for (const Handle<T>& object : objects)
        if (object) return object.Get();
    return nullptr;
}

} // namespace Kvd::Utils::EngineObjectExtensions
