#pragma once
#include "Scene/Application.h"

namespace Engine {

// A deep copy of an object, its components and all below it: everything that their types describe. What refers to a
// part of the original refers to that part of the copy.
std::unique_ptr<SceneObject> Copy(const SceneObject& original);

// The same for any described value; both are living values of the type.
void CopyValue(const Type& type, const void* from, void* to);

// A copy that comes to life: below a parent, keeping its place in it, or as a root of the active scene.
SceneObject& Instantiate(const SceneObject& original, SceneObject* parent = nullptr);

// So many copies, in order, made over as many frames as it takes to keep each of them short. Without the original or
// the parent it is cancelled, and leaves no copies.
Async<std::vector<Handle<SceneObject>>> InstantiateAsync(
    Handle<const SceneObject> original, int32_t count, Handle<SceneObject> parent = {}, CancellationToken token = {});
// Like InstantiateAsync, but passes each copy to a callback at once. Copies made before a cancellation stay.
Async<> InstantiateEachAsync(Handle<const SceneObject> original, int32_t count, Handle<SceneObject> parent,
    std::function<void(SceneObject&)> onCopy, CancellationToken token);

} // namespace Engine
