#include "Run/GameplayResultCalc.h"

#include "Records/Abilities.h"
#include "Records/Campaign.h"
#include "Records/Currencies.h"
#include "Records/GameConfig.h"
#include "Records/Player.h"
#include "Records/Rooms.h"
#include "Rules/Numbers/RandomHelper.h"

namespace Gameplay::GameplayResultCalc {

namespace {

struct RoomGains {
    int64_t softCurrency = 0, experience = 0;
};

// The gains of the passed rooms are drawn from the run's seed, so a resumed run gets the same ones.
RoomGains GetRoomGains(const GameplayState& run) {
    using SeededRandom = Kvd::Features::Arithmetics::Rules::RandomHelper;
    RoomGains gains;
    for (const auto& [index, timeMs] : run.roomCompletionTimes) {
        if (run.part == GameplayState::Part::Test || index >= run.regionRef->rooms.Count()) continue;
        const RoomRef& room = *run.regionRef->rooms[index];
        const auto draw = [&, roomIndex = index](int64_t min, int64_t max, int64_t kind) {
            return SeededRandom::Range(
                min, std::max(min, max) + 1, SeededRandom::CombineSeed(run.gameplaySeed, roomIndex, kind));
        };
        gains.softCurrency += draw(room.scGainMin, room.scGainMax, 1);
        gains.experience += draw(room.xpGainMin, room.xpGainMax, 2);
    }
    return gains;
}

void FillRewards(GameResultForPlayerPayload& result, const GameplayState& run, const GameConfigRef& config) {
    Map<Ref<InventoryRef>, int64_t> rewards;
    for (const auto& [drop, count] : run.dropItems)
        if (const auto inventoryDrop = drop.As<InventoryDropItemRef>()) rewards.GetOrAdd(inventoryDrop->item) += count;
    const RoomGains gains = GetRoomGains(run);
    rewards.GetOrAdd(config.currencySc) += gains.softCurrency + ToIntegerLimited<int64_t>(run.bonusCurrency);
    rewards.GetOrAdd(config.playerExpRef) += gains.experience;
    const InventoryRewards& fixed = result.status == GameResultStatus::Win ? run.rewardForWin : run.rewardForLose;
    for (const auto& [item, count] : fixed.AsDictionary()) rewards.GetOrAdd(item) += count;

    result.xpReceived = rewards.GetOrAdd(config.playerExpRef);
    for (const auto& [item, count] : rewards)
        if (count > 0) result.rewardsReceived.Add({item, count});
    for (const auto& [counter, data] : run.dropCounters) result.dropCounters.Add({counter, data});
}

void FillStatistics(GameResultForPlayerPayload& result, const GameplayState& run) {
    for (const auto& [enemy, count] : run.enemiesKilledCount) result.enemiesKilled.Add({enemy, count});
    result.bossesKilledCount = run.bossesKilledCount;
    result.enemiesKilledWithHeadshot = run.enemiesKilledWithHeadshot;
    result.bossRoomsCleared = run.bossRoomsCleared;
    result.battleRoomsCleared = run.battleRoomsCleared;
    result.timeInGameplaySeconds = run.timeInGameplaySeconds.ToInteger<int64_t>();
    // The run also keeps the times of rooms without a fight, where being fast is no achievement.
    for (const auto& [index, timeMs] : run.roomCompletionTimes)
        if (index < run.regionRef->rooms.Count() && run.regionRef->rooms[index]->roomType == RoomType::Battle)
            result.roomCompletionTimes.Add({index, timeMs});
    for (const auto& [skill, count] : run.skillsUsed) result.skillsUsed.Add({skill, count});
    result.revivesUsed = run.revivesUsed.Clone();
    for (const Ref<AbilityLevelRef> level : run.chosenAbilitiesLevels) result.chosenAbilities.Add(level->ability);
    result.enemyKillInfos = run.Clone().enemyKillInfos;
}

} // namespace

void BookRoom(RunDataManager& run, RoomEndReasonTypes reason) {
    const bool isPassed = reason == RoomEndReasonTypes::Passed;
    if (run.gameplayDrop) {
        run.dropCounters = run.gameplayDrop->GetCounters().Clone();
        for (const auto& [item, total] : run.gameplayDrop->GetSummaryDrop()) {
            const int64_t inRoom = total - std::exchange(run.bookedDrops.GetOrAdd(item), total);
            const bool isKept = item->saveRule == DropItemSaveRule::AlwaysSave ||
                                (item->saveRule == DropItemSaveRule::SaveOnWin && isPassed);
            if (isKept && inRoom > 0) run.dropItems.GetOrAdd(item) += inRoom;
        }
    }
    const bool hasKilledBoss = std::exchange(run.lastBossesKilledCount, run.bossesKilledCount) < run.bossesKilledCount;
    if (!isPassed) return;
    run.battleRoomsCleared += run.room()->roomType == RoomType::Battle;
    run.bossRoomsCleared += hasKilledBoss;
    run.roomCompletionTimes.Set(run.roomIndex, run.timeInRoomMs());
}

GameResultStatus GetStatus(RoomEndReasonTypes reason) {
    switch (reason) {
    case RoomEndReasonTypes::Passed: return GameResultStatus::Win;
    case RoomEndReasonTypes::ExitFromTowerSave: return GameResultStatus::Saved;
    case RoomEndReasonTypes::UserExit: return GameResultStatus::Abandoned;
    default: return GameResultStatus::Loose;
    }
}

GameplayResult GetGameplayResult(const GameplayState& run, Ref<GameConfigRef> config, RoomEndReasonTypes reason) {
    GameResultForPlayerPayload record{.gameplayType = run.gameplayType,
        .status = GetStatus(reason),
        .playedRegionRef = run.regionRef,
        .heroRef = run.heroRef,
        .runId = run.id,
        .seed = run.gameplaySeed,
        .challengeId = run.challengeId,
        .trialsSectorId = run.sectorId,
        .hordeEventDifficultyId = run.hordeEventDifficultyId,
        .hordeEventMatchId = run.hordeEventMatchId,
        .hordeEventWinStreak = run.hordeEventWinStreak,
        .lastPassedRoomIndex = run.roomIndex + (reason == RoomEndReasonTypes::Passed)};
    FillRewards(record, run, *config);
    FillStatistics(record, run);
    record.hash = CalculateGameplayResultHash(record);

    GameplayResult result{.completedScenarios = run.completedScenarios.Clone()};
    result.resultRecords.Add(std::move(record));
    return result;
}

} // namespace Gameplay::GameplayResultCalc
