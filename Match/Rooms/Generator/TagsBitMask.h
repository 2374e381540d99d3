#pragma once
#include "Rooms/Generator/Sides.h"
#include "Types/Map.h"
#include "Types/Set.h"

#include <bitset>

namespace Features::Gameplay::LevelGenerator::Core {

// A set of numbered tags. Two sides fit together when their tags intersect.
class TagsBitMask {
public:
    static constexpr int32_t MaxCount = 128;

    TagsBitMask() = default;
    // Throws for a tag that does not fit into the mask.
    explicit TagsBitMask(const std::vector<int32_t>& tags);
    // The mask with every tag: the intersection of no masks.
    static TagsBitMask Full();

    bool Contains(int32_t tag) const { return _flags.test(tag); }
    bool IntersectsWith(const TagsBitMask& other) const { return (_flags & other._flags).any(); }
    void CombineAdd(const TagsBitMask& other) { _flags |= other._flags; }
    void CombineMul(const TagsBitMask& other) { _flags &= other._flags; }

private:
    std::bitset<MaxCount> _flags;
};

// The tags of the four sides.
struct DirectionTags {
    std::array<TagsBitMask, 4> sides; // north, east, south, west

    const TagsBitMask& GetTags(Direction side) const { return sides[SideIndex(side)]; }
    bool Contains(Direction side, int32_t tag) const { return GetTags(side).Contains(tag); }
    // Returns the tags after a clockwise quarter turn.
    DirectionTags Turned() const { return {{sides[3], sides[0], sides[1], sides[2]}}; }
};

// Numbers tag names in the order of their first use. Tiles, walls and outer tags of a tile set share one instance.
class StrToIntTag {
public:
    static constexpr int32_t Enter = 0, Exit = 1;
    static constexpr const char *EnterStr = "enter", *ExitStr = "exit";

    int32_t GetIntTag(const String& tag);
    std::vector<int32_t> GetIntTags(const Set<String>& tags);

private:
    Map<String, int32_t> _numbers = {{EnterStr, Enter}, {ExitStr, Exit}};
};

} // namespace Features::Gameplay::LevelGenerator::Core
