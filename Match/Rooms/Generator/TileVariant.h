#pragma once
#include "Rooms/Generator/TagsBitMask.h"

namespace Engine {
class SceneObject;
}

namespace Features::Gameplay::LevelGenerator::Core {

// One rotation of a tile template.
struct TileVariant {
    // A template with a use limit gets a label of this prefix and its name, which all its variants share.
    static constexpr const char* LimitLabelPrefix = "limit_label_";

    // Throws when the weight is below 1.
    TileVariant(const SceneObject* prefab, const String& name, ::Direction direction, int32_t weight, int32_t limit,
        Set<String> labels, DirectionTags allowed, DirectionTags denied);

    bool ContainsTagOnAnySide(int32_t tag) const;
    bool isEnter() const { return ContainsTagOnAnySide(StrToIntTag::Enter); }
    bool isExit() const { return ContainsTagOnAnySide(StrToIntTag::Exit); }
    bool isEnterOrExit() const { return isEnter() || isExit(); }

    const SceneObject* TilePrefab; // opaque to the solver
    ::Direction Direction;
    int32_t Weight;
    int32_t Limit; // uses of the template in one level; 0 is unlimited
    Set<String> Labels;
    DirectionTags AllowedTags; // what each side shows
    DirectionTags DeniedTags;  // what each side refuses to face
};

} // namespace Features::Gameplay::LevelGenerator::Core
