/*
 * Finds, replaces and completes the scene object that holds a level. The root is recognized by its
 * Level component, not by its name. The navigation mesh comes last, because it is built from
 * colliders that must already stand in the scene.
 */
#include "Rooms/Level/LevelGeneratorRoot.h"

#include "Core/NavMeshInfo.h"
#include "Navigation/NavMeshSurface.h"
#include "Navigation/Navigation.h"
#include "Rooms/Level/Level.h"
#include "Scene/Instantiate.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

using ::Gameplay::Level;

SceneObject* GetLevelRoot() {
    const std::vector<Level*> levels = Application::Get().FindComponents<Level>();
    return levels.empty() ? nullptr : &levels.front()->Object();
}

SceneObject& RecreateAndReturnLevelRoot() {
    // Destroyed at once, so that a search made after this does not find the old level.
    if (SceneObject* old = GetLevelRoot()) old->DestroyNow();
    SceneObject& root = Application::Get().ActiveScene().Add(LevelRootObjectName);
    root.AddComponent<Level>();
    return root;
}

Async<> GenerateNavmesh(const SceneObject* surfacesPrefab, Handle<SceneObject> root, CancellationToken token) {
    // The found surfaces are kept as handles, because frames pass between the builds and the scene
    // may change meanwhile.
    const std::vector<NavMeshSurface*> found =
        Instantiate(*surfacesPrefab, &*root).GetComponentsInChildren<NavMeshSurface>();
    // One surface a frame, so that the loading screen keeps moving.
    for (const Handle<NavMeshSurface>& surface : std::vector<Handle<NavMeshSurface>>(found.begin(), found.end())) {
        surface->Build();
        co_await Application::Get().NextFrame(token);
    }
}

bool HasCompletePath(Vector3 from, Vector3 to) {
    return Navigation::FindPath(from, to, Common::NavMeshInfo::AreaMasks[0]).IsComplete();
}

} // namespace Kvd::Features::Gameplay::LevelGenerator
