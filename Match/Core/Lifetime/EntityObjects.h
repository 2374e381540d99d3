#pragma once
#include "Core/Contexts.h"

// The scene objects of entities. A template that is missing or broken throws an error that names its file.
namespace Gameplay {

// Returns a copy of the template, below the parent or as a root of the room's scene.
SceneObject& InstantiatePrefab(const String& path, SceneObject* parent = nullptr);
// Makes a copy of the template that becomes the entity's GameObject and Transform, and is destroyed with it.
SceneObject& InstantiatePrefab(GameEntity entity, const String& path);

// Returns a copy from the run's pool. It goes back when the entity is deleted.
SceneObject& GetPooledObject(Contexts& contexts, GameEntity owner, const String& path, SceneObject* parent = nullptr);

} // namespace Gameplay
