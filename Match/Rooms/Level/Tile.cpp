#include "Rooms/Level/Tile.h"

#include "Rooms/Level/LevelGeneratorUtils.h"
#include "Text/Format.h"
#include "Types/Describe.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

DESCRIBE(Rotations, VALUES(Four, Two, None))
DESCRIBE(Tile, BASE(Component) FIELDS(_north, _east, _south, _west, _northNeg, _eastNeg, _southNeg, _westNeg, _labels,
                   _weight, _rotations, _limit))
DESCRIBE(TileVariantsHolderComponent, BASE(Component))

namespace {

int32_t CountTurns(Rotations rotations) {
    switch (rotations) {
    case Rotations::Four: return 4;
    case Rotations::Two: return 2;
    case Rotations::None: return 1;
    }
    throw ArgumentOutOfRangeException("_rotations");
}

} // namespace

bool Tile::ContainsTag(const String& tag) const {
    return std::ranges::any_of(std::array{_north, _east, _south, _west},
        [&](const String& side) { return ParseCommaSeparatedString(side).Contains(tag); });
}

void Tile::CollectVariants(StrToIntTag& numbering, std::vector<TileVariant>& variants) const {
    if (_weight == 0) return;
    DirectionTags allowed = ParseSideTags(numbering, {_north, _east, _south, _west});
    DirectionTags denied = ParseSideTags(numbering, {_northNeg, _eastNeg, _southNeg, _westNeg});
    for (const Direction turn : std::span(Sides).first(CountTurns(_rotations))) {
        variants.emplace_back(
            &Object(), Object().name, turn, _weight, _limit, ParseCommaSeparatedString(_labels), allowed, denied);
        allowed = allowed.Turned();
        denied = denied.Turned();
    }
}

std::vector<TileVariant> GenerateFromTilePrefabs(
    const std::vector<const SceneObject*>& prefabs, StrToIntTag& numbering) {
    std::vector<TileVariant> variants;
    for (const SceneObject* prefab : prefabs) {
        const Tile* tile = prefab->GetComponent<Tile>();
        if (!tile) throw Exception(Format("There is no Tile component on prefab {0}", *prefab));
        tile->CollectVariants(numbering, variants);
    }
    return variants;
}

} // namespace Kvd::Features::Gameplay::LevelGenerator
