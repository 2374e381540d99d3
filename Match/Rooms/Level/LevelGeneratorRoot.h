#pragma once
#include "Scene/SceneObject.h"
#include "Tasks/Async.h"

// The object that carries the Level component and holds everything that a level is built from.
namespace Kvd::Features::Gameplay::LevelGenerator {

constexpr const char* LevelRootObjectName = "Level";

// Returns nullptr when the loaded scenes have no level.
SceneObject* GetLevelRoot();
// Destroys the current level, and returns an empty root at the origin.
SceneObject& RecreateAndReturnLevelRoot();

// Copies the template of navigation mesh surfaces below the root, and builds each surface from the scene's colliders.
Async<> GenerateNavmesh(const SceneObject* surfacesPrefab, Handle<SceneObject> root, CancellationToken token);
// Returns whether an agent of the default size has a complete path between the points.
bool HasCompletePath(Vector3 from, Vector3 to);

} // namespace Kvd::Features::Gameplay::LevelGenerator
