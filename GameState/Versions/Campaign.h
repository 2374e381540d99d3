#pragma once
#include "Text/Format.h"

// The campaign as it was from version 2.2.0 on. Its regions count from 1.
namespace Kvd::GameStateConversionSystem::Conversion::Campaign {

constexpr int RegionCount = 66;

inline String RegionId(int region) { return Format("region_{0:00}", region); }

inline int RoomCount(int region) {
    constexpr int Long[] = {4, 7, 9, 11, 15, 19, 21, 23, 26, 28, 31, 34, 37, 41, 44, 47, 50, 53, 55, 58, 61, 63};
    return std::ranges::binary_search(Long, region) ? 10 : 6;
}

inline String ActId(int region) {
    constexpr int LastRegions[] = {5, 12, 22, 32, 42, 54, 66};
    return Format("id_act_{0}", std::ranges::lower_bound(LastRegions, region) - LastRegions + 1);
}

} // namespace Kvd::GameStateConversionSystem::Conversion::Campaign
