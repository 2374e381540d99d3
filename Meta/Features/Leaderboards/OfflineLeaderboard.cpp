#include "Current/GameState.h"
#include "Leaderboards/LeaderboardRecords.h"
#include "Leaderboards/LeaderboardRules.h"
#include "Records/HordeEvents.h"
#include "Records/Leaderboards.h"
#include "Rules/Numbers/RandomHelper.h"
#include "Rules/Tasks/ScheduleRules.h"
#include "Server/OfflineServer/OfflineServerHandlers.h"
#include "Text/Format.h"

namespace Kvd::Features::Leaderboards {

using Common::LeaderboardEntry;
using namespace Protocol;

namespace {

using Arithmetics::Rules::RandomHelper;

// The other guests on the board. Each keeps his name for good.
constexpr std::array guests = {"Mrs Pell, 211", "The gentleman from 309", "Colonel Wick", "The twins in 118",
    "Miss Amaranth", "Room 404", "Old Mr Dray", "The bride", "A friend of the house", "Dr Sallow",
    "The lady with the dog", "Mr Finch, late again", "The second violin", "Baron Ohm", "Nobody from 12", "Mrs Quill",
    "The honeymooners", "Father Lamb", "The man in the lift", "Tilda, 5th floor", "Mr Ash and son", "The widow Crane",
    "Somebody's uncle", "The night nurse", "Captain Moth", "Miss Ivory, 88", "A Mr Smith", "Another Mr Smith",
    "The card players", "Madame Vesper", "The inspector", "Young Mr Dray", "Lady Hollow", "The sleepwalker",
    "Professor Tock", "The pianist's wife", "Mr Underhill", "The boy from 301", "Signor Basso", "The understudy",
    "Miss Lark", "The salesman", "Mrs Thorn, 7", "The ventriloquist", "His friend", "Mr Gold, penthouse",
    "The first guest", "The last guest", "Countess Noir"};

// Returns a seed that stays the same as long as the event of this board.
int64_t GetPeriodSeed(const PlayRules& rules, Ref<LeaderboardRef> board) {
    for (const auto& [id, event] : rules.gameState->hordeEventStateTable.items)
        if (event->eventRef->leaderboardRef == board)
            if (const auto period = ScheduleRules::GetPeriodRef(*event->eventRef->scheduleRef, event->activationTime))
                return period->startDateTime.UnixSeconds();
    return 0;
}

// An offline player is compared with guests that don't exist. Their scores reach from a lost run to the last reward of
// an event, each about a tenth above the one before it, and last as long as the event.
List<LeaderboardEntry> MakeGuests(int32_t count, int64_t seed) {
    constexpr double lowest = 60, highest = 12'000;
    const int64_t shift = RandomHelper::Range(0, std::max(count, 1), seed);
    List<LeaderboardEntry> entries;
    for (int32_t i = 0; i < count; i++) {
        const String name = i < std::ssize(guests) ? String(guests[i]) : Format("Room {0}", 500 + i);
        const double place = double((i * 17 + shift) % count) / std::max(count - 1, 1);
        const int64_t percent = RandomHelper::Range(96, 105, RandomHelper::CombineSeed(seed, int64_t{i}));
        entries.Add({.playerId = Format("guest {0}", i),
            .nickname = name,
            .score = int64_t(lowest * std::pow(highest / lowest, place)) * percent / 100});
    }
    return entries;
}

GetLeaderboardResponseDto GetLeaderboard(
    const String& playerId, PlayRules& rules, const GetLeaderboardParametersDto& page) {
    const int64_t score = rules.Get<LeaderboardRules>().GetOwnValueForLeaderboard(page.leaderboard).value_or(0);
    List<LeaderboardEntry> all = MakeGuests(page.leaderboard->bracketSize - 1, GetPeriodSeed(rules, page.leaderboard));
    if (score > 0) all.Add({.playerId = playerId, .score = score});
    all.Sort([](const auto& a, const auto& b) { return a.score > b.score; });

    GetLeaderboardResponseDto answer;
    int64_t rank = 0;
    for (LeaderboardEntry& entry : all) {
        entry.rank = ++rank;
        if (entry.playerId == playerId) answer.you = entry;
        if (rank > page.startRank && rank - page.startRank <= page.size) answer.entries.Add(entry);
    }
    return answer;
}

const OfflineServerHandlers handlers([](OfflineServer& server) {
    server.handlers.Add<GetLeaderboardParametersDto>("leaderboard",
        [&server](PlayRules& rules, const auto& page) { return GetLeaderboard(server.playerId, rules, page); });
});

} // namespace

} // namespace Kvd::Features::Leaderboards
