#include "Versions/Campaign.h"
#include "Versions/Steps.h"

namespace Kvd::GameStateConversionSystem::Conversion {

namespace {

// Regions may have more rooms now. The first goal of a region is to win it, so a region whose first goal was met is
// completed.
void MeetGoalsToWin(Save& now) {
    for (int region = 1; region <= Campaign::RegionCount; region++) {
        const String id = Campaign::RegionId(region);
        const Node* row = FindRow(now["regionStateTable"], "regionRef", id);
        if (!row || (*row)["progress"].Integer() < Campaign::RoomCount(region)) continue;
        Node& mask = now.GetOrAddRow("regionConditionFinishedStateTable", "regionRef", id)["finishedBitMask"];
        mask = mask.Integer() | 1;
    }
}

void ConvertTo_2_4_1(Migration& migration) {
    Save& now = migration.now;
    MeetGoalsToWin(now);
    // There is one queue box now.
    for (auto& [id, pending] : Rows(now["storePendingRewardStateTable"]))
        if (!pending["rewards"].IsNull())
            MergeItems(pending["rewards"]["_items"].Members(),
                [](std::string_view item) { return item.starts_with("id_queue_drop"); }, "id_queue_drop");
}

} // namespace

const Step To_2_4_1{.version = "2.4.1", .convert = ConvertTo_2_4_1};

} // namespace Kvd::GameStateConversionSystem::Conversion
