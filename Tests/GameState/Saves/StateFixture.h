#pragma once
#include "Records/Campaign.h"
#include "Records/Currencies.h"
#include "Records/Heroes.h"
#include "Records/HordeEvents.h"
#include "Records/Quests.h"
#include "Records/Tasks.h"
#include "Saves/StateCodec.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

// Static data with a few records; any of them can be left out.
inline std::shared_ptr<IReference> SmallReference(const List<String>& without = {}) {
    Reference::RecordMap records;
    const auto add = [&](std::unique_ptr<EntityRef> record, const char* id) {
        const EntityRefId key = record->id = EntityRefId(id);
        if (!without.Contains(id)) records.Add(key, std::move(record));
    };
    for (const char* id : {"scout", "medic"}) add(std::make_unique<HeroRef>(), id);
    for (const char* id : {"gold", "gems"}) add(std::make_unique<CurrencyRef>(), id);
    add(std::make_unique<QuestRef>(), "hunt");
    add(std::make_unique<HordeEventRef>(), "siege");
    add(std::make_unique<RegionRef>(), "castle");
    add(std::make_unique<TimerTaskRef>(), "wait");
    return std::make_shared<IReference>(std::move(records), "");
}

} // namespace Kvd::Test
