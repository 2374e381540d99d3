#pragma once
#include "Scene/SceneObject.h"

// Searches and changes of whole trees of objects.
namespace Utils {

// Sets the layer of the object and of all active objects below it.
SceneObject& SetLayerRecursively(SceneObject& object, int32_t layer);
constexpr bool IsInLayerMask(int32_t layer, int32_t mask) { return mask >> (layer & 31) & 1; }

// Finds a child by its whole name, which may have a "/" in it; nullptr when there is none.
SceneObject* GetDirectChild(const SceneObject& object, std::string_view name);
// The object itself or the first below it, parents before children: only among the active ones, or among all.
SceneObject* GetChildWithNameRecursively(SceneObject& object, std::string_view name);
SceneObject* FindTransform(SceneObject& object, std::string_view name);
// Finds an object by its name or path below the parent or any of its children, nearest first; nullptr if there is none.
SceneObject* FindTransformInChildren(const SceneObject& parent, std::string_view name);

// Gives the target the children that the source has, by their names, with their places; and takes away all others.
void CopyHierarchy(SceneObject& target, const SceneObject& source);
void RemoveOldHierarchy(SceneObject& target, const SceneObject& source);

// Puts it where its parent is.
SceneObject& Reset(SceneObject& object);
// The place in the parent, also of all below that the target has, too.
void CopyPose(const SceneObject& source, SceneObject& target);

void DeleteAllChildGameObjects(const SceneObject& parent);
// Destroys every object in the tree, the parent included, that has such a component.
template<class T> void DeleteChildGameObjectsWithComponent(const SceneObject& parent) {
    for (const T* component : parent.GetComponentsInChildren<T>()) component->Object().Destroy();
}

} // namespace Utils
