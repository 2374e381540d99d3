#pragma once
#include "Rooms/Level/LevelGeneratorConfig.h"
#include "Rooms/Level/LevelLayout.h"
#include "Rooms/Level/LevelSnapshotData.h"
#include "Rooms/Level/Loader.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

// Builds the level that a snapshot records. Snapshots may be downloaded, so everything in them is checked.
class LevelSnapshotLoader {
public:
    static constexpr const char* NavmeshSurfacesPath = "Levels/NavmeshSurfaces";
    static constexpr int32_t MaxSide = 16;         // in cells
    static constexpr int32_t MaxBacks = 1024;      // pieces
    static constexpr float MaxBackDistance = 1000; // from the origin, in metres

    // `furnish` runs before the navigation mesh is built; it may be empty.
    LevelSnapshotLoader(ILoader& loader, std::function<void(SceneObject& root)> furnish)
        : _loader(loader), _furnish(std::move(furnish)) {}

    // Replaces the level of the active scene, and builds its navigation mesh.
    Async<> Load(LevelSnapshotData snapshot, CancellationToken token);

    // Returns the part after the last "/Resources/", without the file extension.
    static String AssetPathToResourcePath(const String& assetPath);
    static std::pair<String, Direction> ParseTileString(const String& entry);

private:
    Async<LevelLayout> LoadLayout(LevelSnapshotData snapshot, CancellationToken token);
    Async<const SceneObject*> LoadPrefab(String assetPath, CancellationToken token);

    ILoader& _loader;
    const std::function<void(SceneObject& root)> _furnish;
};

// Returns the snapshot of a layout that was generated from this configuration with this loader.
Async<LevelSnapshotData> TakeSnapshot(
    ILoader* loader, const LevelGeneratorConfig* config, LevelLayout layout, CancellationToken token);

} // namespace Kvd::Features::Gameplay::LevelGenerator
