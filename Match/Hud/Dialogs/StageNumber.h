#pragma once
#include "Core/RunData/RunDataManager.h"
#include "Records/Rooms.h"

namespace Gameplay {

// The number of a run's current room, from 1, and how many rooms of the run have a number. The rooms are counted,
// because the regions of live events borrow campaign rooms, whose `progressionIndex` is their place in the campaign.
struct StageNumber {
    explicit StageNumber(const RunDataManager& run) {
        for (int32_t i = 0; i < run.roomRefs.Count(); i++) {
            total += !run.roomRefs[i]->doNotCountInProgression;
            if (i <= run.roomIndex) stage = total;
        }
    }

    int32_t stage = 0, total = 0;
};

} // namespace Gameplay
