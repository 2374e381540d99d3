#pragma once
#include "Scene/SceneObject.h"

namespace Engine {

// Returns the nearest object of this name at any depth below the root, or nullptr.
SceneObject* FindDescendant(const SceneObject& root, std::string_view name);

// Returns the object at a path as content files write it, or nullptr: "" is the root, "Body/Head" a child's child, and
// "**/head" the nearest descendant of that name.
SceneObject* FindObject(const SceneObject& root, std::string_view path);

} // namespace Engine
