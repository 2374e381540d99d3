#include "HordeEvent/HordeEventRules.h"

#include "HordeEvent/GiveHordeEventRewardOperation.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

using namespace Features::HordeEvent;

TEST(HordeEventRules, KeepTheRankThatAServerGives) {
    TestRecords records;
    TestGame game(std::make_shared<IReference>(std::move(records.records), ""));
    TrackedTable<Rules::HordeEventState> events(game.rules.state);
    events.Add();
    const Tracked<Rules::HordeEventState> event = events.Add();
    for (const char* code : {R"({"@type":"GiveHordeEventRewardOperation","hordeEventId":1,"rankInLeaderboard":9})",
             R"({"@type":"GiveHordeEventRewardOperation","hordeEventId":1,"rankInLeaderboard":5000000000})",
             R"({"@type":"GiveHordeEventRewardOperation","hordeEventId":2,"rankInLeaderboard":1})"}) {
        const auto operation = JSON::JSONCodec().Decode<std::shared_ptr<IServerOperation>>(code);
        game.rules.Get<ServerOperationRules>().ApplyOperation(operation.get());
    }
    EXPECT_EQ(event->finalRankInLeaderboard, 5'000'000'000);
    EXPECT_FALSE(events.Get(Rules::HordeEventId(0))->finalRankInLeaderboard);
}

} // namespace Kvd::Test
