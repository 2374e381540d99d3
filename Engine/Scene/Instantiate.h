#pragma once
#include "Scene/Application.h"

namespace Engine {

// A deep copy of an object, its components and all below it: everything that their types describe. What refers to a
// part of the original refers to that part of the copy.
std::unique_ptr<SceneObject> Copy(const SceneObject& original);

// Deep-copies any described value; both pointers must be to constructed values of the type.
void CopyValue(const Type& type, const void* from, void* to);

// Adds a copy below a parent, with the original's local pose, or as a root of the active scene.
SceneObject& Instantiate(const SceneObject& original, SceneObject* parent = nullptr);

// Instantiates copies over several frames, to keep each frame short. When the original or the parent is destroyed, the
// task is cancelled and leaves no copies.
Async<std::vector<Handle<SceneObject>>> InstantiateAsync(
    Handle<const SceneObject> original, int32_t count, Handle<SceneObject> parent = {}, CancellationToken token = {});
// Like InstantiateAsync, but passes each copy to a callback at once. Copies made before a cancellation stay.
Async<> InstantiateEachAsync(Handle<const SceneObject> original, int32_t count, Handle<SceneObject> parent,
    std::function<void(SceneObject&)> onCopy, CancellationToken token);

} // namespace Engine
