/*
 * Rebuilds a level from a snapshot, and takes a snapshot of a layout. Loading checks the counts,
 * resolves each stored path to a template, and only then replaces the scene's level and builds its
 * navigation mesh. TakeSnapshot goes the other way, from templates to paths, so what it writes
 * must stay readable by AssetPathToResourcePath and ParseTileString.
 */
#include "Rooms/Level/LevelSnapshotLoader.h"

#include "Rooms/Level/LevelGeneratorRoot.h"
#include "Text/Format.h"
#include "Text/Parse.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

namespace {

constexpr std::string_view ResourcesFolderWithSlashes = "/Resources/", TemplateExtension = ".json";

void CheckSnapshotSizes(const LevelSnapshotData& snapshot) {
    const int32_t width = snapshot.Width, height = snapshot.Height;
    // The product is taken in 64 bits, since the sides are not yet checked: 65536 * 65536 does not
    // fit in 32.
    if (snapshot.Tiles.Count() != int64_t{width} * height)
        throw InvalidDataException(
            Format("Tiles count = {0} not equal to width={1} * height={2}", snapshot.Tiles.Count(), width, height));
    if (std::min(width, height) < 1 || std::max(width, height) > LevelSnapshotLoader::MaxSide)
        throw InvalidDataException(Format("A level cannot be {0}x{1} tiles large", width, height));
    // Null means a level without walls; otherwise a 5x4 level needs 18. The side check comes
    // first, which keeps this sum small.
    if (snapshot.Walls != nullptr && snapshot.Walls.Count() != 2 * (width + height))
        throw InvalidDataException(Format(
            "Walls count = {0} is not equal to 2 * (width={1} + height={2}", snapshot.Walls.Count(), width, height));
    if (snapshot.Roofs != nullptr && snapshot.Roofs.Count() != 1)
        throw InvalidDataException("LevelSnapshotData must contain exactly one roof");
    if (snapshot.Backs.Count() > LevelSnapshotLoader::MaxBacks)
        throw InvalidDataException(Format("A level cannot have {0} background pieces", snapshot.Backs.Count()));
    // The sum is not finite as soon as one value is NaN or infinite. NaN needs this test, because
    // it would pass the distance comparison.
    for (const auto& [path, x, z, yaw] : snapshot.Backs)
        if (!std::isfinite(x + z + yaw) || std::hypot(x, z) > LevelSnapshotLoader::MaxBackDistance)
            throw InvalidDataException("The background piece \"" + path + "\" lies outside the world");
}

} // namespace

Async<> LevelSnapshotLoader::Load(LevelSnapshotData snapshot, CancellationToken token) {
    const LevelLayout layout = co_await LoadLayout(std::move(snapshot), token);
    const SceneObject* surfaces = co_await _loader.LoadAsync<SceneObject>(NavmeshSurfacesPath, token);
    // The old level is destroyed only after everything has loaded, so a rejected snapshot or a
    // failed load leaves it standing.
    SceneObject& root = RecreateAndReturnLevelRoot();
    InstantiateTiles(layout, root);
    InstantiateWalls(layout, root);
    InstantiateBacks(layout, root);
    InstantiateRoof(layout, root);
    // Furnishing comes before the navigation mesh, so that any colliders it adds are taken into
    // account.
    if (_furnish) _furnish(root);
    co_await GenerateNavmesh(surfaces, &root, token);
}

Async<LevelLayout> LevelSnapshotLoader::LoadLayout(LevelSnapshotData snapshot, CancellationToken token) {
    CheckSnapshotSizes(snapshot);
    LevelLayout layout = {.width = snapshot.Width, .height = snapshot.Height};
    for (const String& entry : snapshot.Tiles) {
        const auto [path, direction] = ParseTileString(entry);
        layout.tiles.push_back({co_await LoadPrefab(path, token), direction});
    }
    // A null list leaves the optional absent, and the loop after it then has nothing to do.
    if (snapshot.Walls != nullptr) layout.walls.emplace();
    for (const String& path : snapshot.Walls) layout.walls->push_back(co_await LoadPrefab(path, token));
    for (const String& path : snapshot.Roofs) layout.roof = co_await LoadPrefab(path, token);
    if (snapshot.Backs != nullptr) layout.backs.emplace();
    for (const LevelSnapshotDataRecord& back : snapshot.Backs)
        layout.backs->push_back({co_await LoadPrefab(back.path, token), {back.pos_x, 0, back.pos_z}, back.rot_y});
    co_return layout;
}

Async<const SceneObject*> LevelSnapshotLoader::LoadPrefab(String assetPath, CancellationToken token) {
    return _loader.LoadAsync<SceneObject>(AssetPathToResourcePath(assetPath), std::move(token));
}

// "Assets/Resources/Tiles/A.json" becomes "Tiles/A". The last "/Resources/" counts, and the folder
// name needs a slash on both sides to be found.
String LevelSnapshotLoader::AssetPathToResourcePath(const String& assetPath) {
    const String path = assetPath.Replace("\\", "/");
    const int32_t folder = path.LastIndexOf(ResourcesFolderWithSlashes);
    if (folder < 0) throw InvalidDataException("Path \"" + path + "\" do not contain \"Resources\" folder");
    const String resource =
        path.Substring(folder + static_cast<int32_t>(ResourcesFolderWithSlashes.size())).Replace(TemplateExtension, "");
    // Tested after the replacements, since these can themselves produce a slash or a "..".
    if (resource.StartsWith("/") || resource.Split("/").Contains(".."))
        throw InvalidDataException("Path \"" + path + "\" leaves the \"Resources\" folder");
    return resource;
}

// "Assets/Resources/Tiles/A.json:3" gives the path and the side with index 3, the number that
// TakeSnapshot writes. A path with a colon of its own is refused.
std::pair<String, Direction> LevelSnapshotLoader::ParseTileString(const String& entry) {
    const List<String> pieces = entry.Split(":", true);
    if (pieces.Count() != 2) throw InvalidDataException("Cannot parse tile string \"" + entry + "\"");
    const std::optional<int32_t> turns = TryParse<int32_t>(pieces[1]);
    if (!turns) throw InvalidDataException("Cannot parse value \"" + pieces[1] + "\" to integer");
    return {pieces[0], Sides[SideIndex(static_cast<Direction>(*turns))]};
}

Async<LevelSnapshotData> TakeSnapshot(
    ILoader* loader, const LevelGeneratorConfig* config, LevelLayout layout, CancellationToken token) {
    List<String> used = config->TilePaths();
    if (layout.walls) used.AddRange(config->WallPaths);
    if (layout.roof) used.AddRange(config->RoofPaths);
    if (layout.backs) used.AddRange(config->BackPaths);
    // A layout holds template pointers, not paths, so the paths are found by loading the used
    // templates again. This relies on the loader returning the same object for the same path.
    Map<const SceneObject*, String> paths;
    for (const String& path : used)
        paths.Set(co_await loader->LoadAsync<SceneObject>(path, token),
            Format("Assets{0}{1}{2}", ResourcesFolderWithSlashes, path, TemplateExtension));

    // The lists are null by default, so each is made before anything is added. Kinds that the
    // layout lacks stay null and load as absent.
    LevelSnapshotData snapshot = {.Width = layout.width, .Height = layout.height, .Tiles = {}};
    for (const auto& [prefab, direction] : layout.tiles)
        snapshot.Tiles.Add(Format("{0}:{1}", paths.Get(prefab), SideIndex(direction)));
    if (layout.walls) {
        snapshot.Walls = {};
        for (const SceneObject* prefab : *layout.walls) snapshot.Walls.Add(paths.Get(prefab));
    }
    if (layout.roof) snapshot.Roofs = {paths.Get(layout.roof)};
    if (layout.backs) {
        snapshot.Backs = {};
        // Height is not stored; LoadLayout puts background pieces at y = 0.
        for (const auto& [prefab, position, yaw] : *layout.backs)
            snapshot.Backs.Add({paths.Get(prefab), position.x, position.z, yaw});
    }
    co_return snapshot;
}

} // namespace Kvd::Features::Gameplay::LevelGenerator
