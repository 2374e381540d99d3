/*
 * Loads the templates that a configuration names and turns them into input for the solver. Prepare
 * loads the tiles, then the optional kinds, and sends the tags of tiles, walls and outer sides
 * through one numbering, so that they can be compared as numbers. ProcessTileLimitsToLabels joins
 * the tiles' own limits to the configured ones.
 */
#include "Rooms/Level/LevelGeneratorData.h"

#include "Rooms/Level/LevelGeneratorUtils.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

Async<LevelGeneratorData> LevelGeneratorData::Prepare(
    ILoader* loader, const LevelGeneratorConfig* config, CancellationToken token) {
    LevelGeneratorData data;
    StrToIntTag numbering;
    data.TileVariants =
        GenerateFromTilePrefabs(co_await loader->LoadAsync<SceneObject>(config->TilePaths(), token), numbering);
    if (config->UseWalls) {
        // Made before the loop, so walls that are in use but have no paths give an empty list, not
        // an absent one.
        data.Walls.emplace();
        for (const String& path : config->WallPaths) {
            const Wall* wall = (co_await loader->LoadAsync<SceneObject>(path, token))->GetComponent<Wall>();
            if (!wall) throw Exception("Cannot get Wall component from prefab loaded from \"" + path + "\"");
            data.Walls->emplace_back(*wall, numbering);
        }
    }
    if (config->UseRoof) data.Roofs = co_await loader->LoadAsync<SceneObject>(config->RoofPaths.Clone(), token);
    if (config->UseBacks) data.Backs = co_await loader->LoadAsync<SceneObject>(config->BackPaths.Clone(), token);
    data.OuterTags = numbering.GetIntTags(ParseCommaSeparatedString(config->OuterTags));
    co_return data;
}

LabelLimitMap ProcessTileLimitsToLabels(const LevelGeneratorConfig& config, const std::vector<TileVariant>& tiles) {
    LabelLimitMap limits = config.GetLabelLimits();
    // A tile limit of 3 becomes {0, 3} and replaces a configured limit for the same label.
    for (const TileVariant& tile : tiles)
        for (const String& label : tile.Labels)
            if (label.StartsWith(TileVariant::LimitLabelPrefix)) limits.Set(label, {0, tile.Limit});
    return limits;
}

} // namespace Kvd::Features::Gameplay::LevelGenerator
