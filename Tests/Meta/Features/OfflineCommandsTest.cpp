#include "Current/GameState.h"
#include "Features/PlayedGame.h"
#include "Leaderboards/LeaderboardRecords.h"
#include "Leaderboards/LeaderboardRules.h"
#include "PlayerNickname/PlayerChangeNicknameModel.h"
#include "Records/Leaderboards.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

namespace {

struct OfflineCommands : testing::Test {
    const Tests::TempFolder folder;
    OfflineGame game{folder.Path(), BuiltInReference()};
};

} // namespace

TEST_F(OfflineCommands, ChangeTheNicknameOnBothSides) {
    using Status = Features::PlayerNickname::ServerProtocol::Datapackets::ChangeNicknameStatus;
    PlayRules rules(game.Start(), game.reference, game.clientClock, std::make_shared<IGameAnalytics>());
    EXPECT_TRUE(rules.gameState->nickname.StartsWith("Guest"));
    EXPECT_EQ(rules.gameState->nickname.Length(), 10);
    const Subject<> ticks;
    const auto meta = std::make_shared<MetaModel>(rules, game.transport, ticks);
    PlayerChangeNicknameModel model(meta, game.transport, std::make_shared<IRulesExecutionListener>());
    const auto change = [&](const char* nickname) { return model.ChangeNickname(nickname).Result(); };
    EXPECT_EQ(change(""), Status::NicknameEmpty);
    EXPECT_EQ(change("Hunter one, two, three"), Status::InvalidChars);
    EXPECT_EQ(change("Hunter_one_two_three"), Status::NicknameIsTooLong);
    EXPECT_EQ(change("Hu"), Status::NicknameIsTooShort);
    EXPECT_EQ(change("Hunter"), Status::Success);
    EXPECT_EQ(change("HUNTER"), Status::NoChanges);
    EXPECT_EQ(game.json->Encode(*game.saves->Load()->playerNicknameState.unlockTask),
        game.json->Encode(*rules.gameState->playerNicknameState.unlockTask));
    EXPECT_EQ(game.saves->Load()->nickname, "Hunter");
}

TEST_F(OfflineCommands, CompareThePlayerWithOthers) {
    using namespace Features::Leaderboards::Protocol;
    const Ref<LeaderboardRef> board = game.reference->GetAll<LeaderboardRef>()[0];
    game.clientClock->now = game.serverClock->now = board->startTime;
    game.Start();
    const auto ask = [&](int32_t startRank, int32_t size) {
        return game.transport->Send<GetLeaderboardResponseDto>(
            "leaderboard", GetLeaderboardParametersDto{board, startRank, size});
    };
    EXPECT_FALSE(ask(0, 10).Result().you);
    const auto rankWith = [&](int64_t score) {
        game.saves->Load()->leaderboardStateTable.items.begin()->value->score = score;
        return ask(0, 1).Result().you->rank;
    };
    EXPECT_EQ(rankWith(1), board->bracketSize);
    int64_t rank = rankWith(150);
    for (const int64_t score : {300, 600, 1200, 2400, 4800, 9600})
        EXPECT_GT(std::exchange(rank, rankWith(score)), rank);
    EXPECT_EQ(rankWith(20'000), 1);

    const auto answer = ask(1, 3);
    const List<Features::Leaderboards::Common::LeaderboardEntry>& entries = answer.Result().entries;
    ASSERT_EQ(entries.Count(), 3);
    EXPECT_EQ(entries[0].rank, 2);
    EXPECT_GT(entries[0].score, entries[1].score);
}

TEST_F(OfflineCommands, ShowThePlayerInPlaceOfAnybody) {
    game.Start();
    const String profile =
        game.server->HandleServerCommand("profile", R"({"playerId":"somebody"})", game.serverClock->now, true);
    EXPECT_TRUE(profile.Contains(R"("playerId":"somebody","playerExp":0,"playerName":"Guest)")) << profile.CString();
    EXPECT_TRUE(profile.Contains(R"("slot6":{"slotRef":"slot_)")) << profile.CString();
}

} // namespace Kvd::Test
