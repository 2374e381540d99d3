/*
 * Describes the fields of a level configuration so that the constructor can read the whole object
 * from an authored asset. The two getters build new collections from what was read, and neither
 * changes the configuration.
 */
#include "Rooms/Level/LevelGeneratorConfig.h"

#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

DESCRIBE(BacksOnSides, VALUES(All, LeftRight, NorthSouthFromWest, NorthSouthFromEast))
DESCRIBE(LabelLimit, FIELDS(label, min, max))
DESCRIBE(LevelGeneratorConfig,
    FIELDS(OuterTags, UseWalls, UseRoof, UseBacks, ManualDimensions, SquareMin, SquareMax, SideMin, SideMax, Width,
        Height, LevelDirection, EnterExitOnNarrowSides, EnterExitPositions, BacksOnSides, ManualSeed, Seed,
        GenerateNavmesh, NavMeshSurfacesPrefab, IgnorePassability, LabelLimits, _tilePaths, UseAdditionalTiles,
        _tileAdditionalPaths, WallPaths, RoofPaths, BackPaths))
static const AssetKind levelGeneratorConfigKind{Tag<LevelGeneratorConfig>()};

LevelGeneratorConfig::LevelGeneratorConfig(const String& path) : name(path) {
    const AuthoredFile file = ReadContent(path);
    AssetReader(file).ReadInto(file.Root(), TypeOf<LevelGeneratorConfig>(), this);
}

List<String> LevelGeneratorConfig::TilePaths() const {
    // The extra paths are appended to a clone, so the stored list stays as authored however often
    // this is called.
    List<String> paths = _tilePaths.Clone();
    if (UseAdditionalTiles) paths.AddRange(_tileAdditionalPaths);
    return paths;
}

LabelLimitMap LevelGeneratorConfig::GetLabelLimits() const {
    LabelLimitMap limits;
    // Add refuses a second entry for a label, where Set would replace the first.
    for (const LabelLimit& limit : LabelLimits) limits.Add(limit.label, {limit.min, limit.max});
    return limits;
}

} // namespace Kvd::Features::Gameplay::LevelGenerator
