#pragma once
#include "Rooms/Generator/LevelGeneratorCore.h"
#include "Rooms/Level/Tile.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

// Which sides of a level get background pieces. Left and right are as seen from the entrance.
enum class BacksOnSides : int32_t { All, LeftRight, NorthSouthFromWest, NorthSouthFromEast };
DESCRIBED(BacksOnSides)

// How many tiles, walls and background pieces of a level may carry a label. A maximum of 0 forbids it.
struct LabelLimit {
    String label;
    int32_t min = 0, max = 0;
};
DESCRIBED(LabelLimit)

// One kind of generated level: its tile set and its sizes. An asset that a map record names.
struct LevelGeneratorConfig {
    LevelGeneratorConfig() = default;
    explicit LevelGeneratorConfig(const String& path);

    List<String> TilePaths() const;
    // Throws when a label is listed twice.
    LabelLimitMap GetLabelLimits() const;

    String name;                 // the asset's path, for error messages
    String OuterTags = "ground"; // what the outer sides of border cells must show; comma-separated
    bool UseWalls = true, UseRoof = false, UseBacks = false;

    // Sizes are in cells.
    bool ManualDimensions = false; // use Width and Height instead of the ranges
    int32_t SquareMin = 4, SquareMax = 16;
    int32_t SideMin = 2, SideMax = 5;
    int32_t Width = 5, Height = 4;

    ::Features::Gameplay::LevelGenerator::Core::LevelDirection LevelDirection{};
    bool EnterExitOnNarrowSides = false;
    ::Features::Gameplay::LevelGenerator::Core::EnterExitPositions EnterExitPositions{};
    ::Kvd::Features::Gameplay::LevelGenerator::BacksOnSides BacksOnSides{};

    bool ManualSeed = false; // use Seed for every level
    String Seed;             // in letters, see HumanReadableSeed

    bool GenerateNavmesh = false; // when off, generation stops after the tiles
    Handle<SceneObject> NavMeshSurfacesPrefab;
    bool IgnorePassability = false; // accept a level whose exit cannot be reached
    List<LabelLimit> LabelLimits;

    List<String> _tilePaths;
    bool UseAdditionalTiles = false;
    List<String> _tileAdditionalPaths;
    List<String> WallPaths, RoofPaths, BackPaths;
};
DESCRIBED(LevelGeneratorConfig)

} // namespace Kvd::Features::Gameplay::LevelGenerator
