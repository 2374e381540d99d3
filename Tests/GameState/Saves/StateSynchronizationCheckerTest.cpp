#include "Saves/StateSynchronizationChecker.h"

#include "Saves/StateDiff.h"
#include "Saves/StateOutOfSyncDialog.h"
#include "Support/ExpectedLog.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>

namespace Kvd::StateSynchronizationChecker::Test {

namespace {

struct StateChecks : testing::Test {
    StateChecks() { client.leaderboardStateTable.items.Add(LeaderboardId(4), std::make_shared<LeaderboardState>()); }

    // What is reported for this change of the server's state, which begins like the client's.
    String Check(const String& command, const std::function<void(GameState&)>& change) {
        GameState server;
        const auto room = std::make_shared<LeaderboardState>();
        room->roomId = LeaderboardRoomId{"west", 7};
        server.leaderboardStateTable.items.Add(LeaderboardId(4), room);
        server.lastRequestTime = DateTime(2024, 5, 1);
        server.timeMetricsState.totalTimeInGame = TimeSpan::Hour;
        change(server);
        report = nullptr;
        checker.CheckStates(command, client, server);
        return report;
    }

    GameState client;
    String report;
    const Tests::TempFolder folder;
    StateSynchronizationChecker checker{std::make_shared<JSON::JSONCodec>(), folder / "dumps",
        [this](const StatesOutOfSyncException& error) { report = error.Message(); }};
};

} // namespace

TEST_F(StateChecks, TellWhatDiffers) {
    // Some things only the server knows.
    EXPECT_EQ(Check("claim", [](GameState&) {}), nullptr);
    EXPECT_EQ(folder.Names(), "");
    EXPECT_EQ(Check("claim", [](GameState& server) { server.playerLevelState.levelIndex = 4; }),
        "States are out of sync on command claim \n Field /playerLevelState/levelIndex left:0 right:4 \n");
    Check("cheat/reset", [](GameState& server) { server.nickname = "a"; });
    EXPECT_EQ(folder.Names(), "dumps/1_claim_client dumps/1_claim_diff dumps/1_claim_server dumps/2_cheat_reset_client "
                              "dumps/2_cheat_reset_diff dumps/2_cheat_reset_server");
}

TEST_F(StateChecks, AreShownToThePlayer) {
    Check("claim", [](GameState& server) { server.nickname = "a"; });
    int32_t restarts = 0;
    String shared;
    const Presentation::StateOutOfSyncDialog dialog(StatesOutOfSyncException("differs"), [&] { restarts++; },
        [&](const List<String>& paths) { shared = String::Join(" ", paths); }, folder / "dumps");
    EXPECT_EQ(dialog.body, "differs");
    for (const auto& button : dialog.buttons) button.press();
    EXPECT_EQ(restarts, 1);
    EXPECT_EQ(shared.Replace(folder.Path() + "/dumps/", ""), "1_claim_client 1_claim_diff 1_claim_server");
}

TEST_F(StateChecks, ReportEvenWhenNothingCanBeWritten) {
    const Tests::ExpectedLog log{"The states can't be written"};
    Files::Write(folder / "dumps", "no folder");
    EXPECT_NE(Check("claim", [](GameState& server) { server.nickname = "a"; }), nullptr);
}

TEST(StateDiff, ComparesByMemberAndPosition) {
    using JSON::Node;
    String texts = "";
    for (const StateDiff& difference :
        GetStateDiff(Node::Parse(R"({"a/b":[1,{"x":1}],"c":null})"), Node::Parse(R"({"a/b":[1,{"y":"z"},3],"c":{}})")))
        texts = texts + ToText(difference) + "\n";
    EXPECT_EQ(texts, "Field /a~1b/1/x item has been added 1\nField /a~1b/1/y item has been removed z\n"
                     "Field /a~1b/2 item has been removed 3\nField /c left:null right:{}\n");
}

TEST(StateDump, HasLines) {
    const std::string in(16, ' '), deeper(24, ' '), out(8, ' ');
    EXPECT_EQ(Indentize(R"({"a":1,"b":{"c":2}})"),
        "{\n" + in + "\"a\" : 1,\n" + in + "\"b\" : {\n" + deeper + "\"c\" : 2\n" + in + "}\n" + out + "}");
}

} // namespace Kvd::StateSynchronizationChecker::Test
