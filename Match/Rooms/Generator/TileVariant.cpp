/*
 * Builds one rotated variant of a tile template and tells whether at least one of its sides shows
 * a given tag.
 */
#include "Rooms/Generator/TileVariant.h"

namespace Features::Gameplay::LevelGenerator::Core {

TileVariant::TileVariant(const SceneObject* prefab, const String& name, ::Direction direction, int32_t weight,
    int32_t limit, Set<String> labels, DirectionTags allowed, DirectionTags denied)
    : TilePrefab(prefab), Direction(direction), Weight(weight), Limit(limit), Labels(std::move(labels)),
      AllowedTags(allowed), DeniedTags(denied) {
    if (weight < 1) throw ArgumentException("Weight must be positive", "weight");
    // With a limit of 0 the labels stay as passed; with 2, a template named A also gets
    // limit_label_A.
    if (limit > 0) Labels.Add(LimitLabelPrefix + name);
}

bool TileVariant::ContainsTagOnAnySide(int32_t tag) const {
    return std::ranges::any_of(AllowedTags.sides, [tag](const TagsBitMask& side) { return side.Contains(tag); });
}

} // namespace Features::Gameplay::LevelGenerator::Core
