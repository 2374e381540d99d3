#include "Rooms/Generator/TagsBitMask.h"

#include "Text/Format.h"

namespace Features::Gameplay::LevelGenerator::Core {

TagsBitMask::TagsBitMask(const std::vector<int32_t>& tags) {
    for (const int32_t tag : tags) {
        if (tag >= MaxCount) throw Exception(Format("Too big tag value, maximum supported is {0}", MaxCount - 1));
        _flags.set(tag);
    }
}

TagsBitMask TagsBitMask::Full() {
    TagsBitMask mask;
    mask._flags.set();
    return mask;
}

int32_t StrToIntTag::GetIntTag(const String& tag) {
    if (const int32_t* known = _numbers.Find(tag)) return *known;
    return _numbers.Add(tag, _numbers.Count());
}

std::vector<int32_t> StrToIntTag::GetIntTags(const Set<String>& tags) {
    std::vector<int32_t> numbers;
    for (const String& tag : tags) numbers.push_back(GetIntTag(tag));
    return numbers;
}

} // namespace Features::Gameplay::LevelGenerator::Core
