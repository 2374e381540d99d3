#include "Text/ToText.h"
#include "Versions/Steps.h"

namespace Kvd::GameStateConversionSystem::Conversion {

namespace {

void CleanUpFor_2_3_2(Save& old) {
    const NodeMap& rewards = Rows(old["storePendingRewardStateTable"]);
    RemoveIf(Rows(old["adShowStateTable"]),
        [&](const String&, const Node& show) { return !rewards.Contains(ToText(show["pendingRewardId"].Integer())); });
}

void ConvertTo_2_3_2(Migration& migration) {
    for (auto& [id, reward] : Rows(migration.now["storePendingRewardStateTable"]))
        if (Rows(migration.old["storePendingRewardStateTable"]).Get(id)["isTopUp"].Bool()) reward["source"] = "TopUp";
}

} // namespace

const Step To_2_3_2{
    .version = "2.3.2",
    .cleanUp = CleanUpFor_2_3_2,
    .convert = ConvertTo_2_3_2,
};

} // namespace Kvd::GameStateConversionSystem::Conversion
