#pragma once
#include "Rooms/Generator/TileVariant.h"
#include "Scene/Component.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

using namespace ::Features::Gameplay::LevelGenerator::Core;

// Which quarter turns of a tile the generator may use: all, the first two, or only the authored one.
enum class Rotations : int32_t { Four, Two, None };
DESCRIBED(Rotations)

// Marks the template of one grid cell and says what it may touch. Tags and labels are comma-separated lists.
struct Tile final : Component {
    static constexpr float Size = 10; // in metres

    // Returns whether any side offers the tag.
    bool ContainsTag(const String& tag) const;
    // Appends a variant for each rotation that may be used; none when the weight is 0.
    void CollectVariants(StrToIntTag& numbering, std::vector<TileVariant>& variants) const;

    String _north, _east, _south, _west;             // the tags that each side offers
    String _northNeg, _eastNeg, _southNeg, _westNeg; // the tags that each side refuses to face
    String _labels;
    int32_t _weight = 1;
    Rotations _rotations = Rotations::Four;
    int32_t _limit = 0; // uses in one level; 0 is unlimited
};
DESCRIBED(Tile)

// Marks the object that holds the variants of a tile. Not used by the game.
struct TileVariantsHolderComponent final : Component {};
DESCRIBED(TileVariantsHolderComponent)

// Returns the variants of all templates, in order. Throws for a template without a Tile.
std::vector<TileVariant> GenerateFromTilePrefabs(
    const std::vector<const SceneObject*>& prefabs, StrToIntTag& numbering);

} // namespace Kvd::Features::Gameplay::LevelGenerator
