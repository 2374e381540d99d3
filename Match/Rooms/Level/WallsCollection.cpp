#include "Rooms/Level/WallsCollection.h"

#include "Rooms/Generator/RandomChoice.h"
#include "Text/Format.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

std::vector<const WallInfo*> WallsCollection::Get(int32_t amount) {
    Counts counts;
    std::vector<const WallInfo*> chosen(std::max(amount, 0));
    std::ranges::generate(chosen, [&] { return GetNext(counts); });
    return OrderByRandomKey(chosen, _rnd);
}

const WallInfo* WallsCollection::GetNext(Counts& counts) {
    std::vector<const WallInfo*> candidates = GetWallsToFulfillGlobalMinLimit(counts);
    if (candidates.empty()) candidates = GetWallsBelowMaxLimits(counts);
    if (candidates.empty()) throw Exception("Cannot get another wall, conditions is too strict");
    const WallInfo* wall = GetWeightedRandom(candidates);
    for (const String& label : wall->Labels) counts.labels.GetOrAdd(label)++;
    counts.walls.GetOrAdd(wall)++;
    return wall;
}

std::vector<const WallInfo*> WallsCollection::GetWallsToFulfillGlobalMinLimit(Counts& counts) const {
    std::vector<const WallInfo*> found;
    for (const auto& [label, limit] : _globalLimits) {
        if (counts.labels.GetOrAdd(label) >= limit.min) continue;
        const size_t before = found.size();
        for (const WallInfo& wall : _walls)
            if (std::ranges::count(wall.Labels, label) > 0 && counts.IsLeft(wall)) found.push_back(&wall);
        if (found.size() == before)
            throw Exception(
                Format("Cannot find walls with label = \"{0}\" to fulfill requirement of min = {1}", label, limit.min));
    }
    return found;
}

std::vector<const WallInfo*> WallsCollection::GetWallsBelowMaxLimits(Counts& counts) const {
    const auto hasRoom = [&](const String& label) {
        const LabelRange* limit = _globalLimits.Find(label);
        return !limit || counts.labels.GetOrAdd(label) < limit->max;
    };
    std::vector<const WallInfo*> found;
    for (const WallInfo& wall : _walls)
        if (counts.IsLeft(wall) && std::ranges::all_of(wall.Labels, hasRoom)) found.push_back(&wall);
    return found;
}

const WallInfo* WallsCollection::GetWeightedRandom(const std::vector<const WallInfo*>& walls) {
    const auto chosen = ChooseWeighted(walls, &WallInfo::Weight, _rnd);
    return chosen != walls.end() ? *chosen : walls[_rnd.Next(static_cast<int32_t>(walls.size()))];
}

} // namespace Kvd::Features::Gameplay::LevelGenerator
