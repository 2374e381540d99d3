#include "App/RoomTest.h"

using RunTest = RoomTest;

TEST_F(RunTest, TheScriptedPlayerFindsTheExitOfAnEmptyRoom) {
    Enter("room=1,scenario=scenario_quiet");
    AddScriptedPlayer();
    EXPECT_TRUE(PlayUntil([&] { return Run().roomIndex == 1 && IsInRoom(); }, 40));
}
