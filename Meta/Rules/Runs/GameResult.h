#pragma once
#include "Current/EnemyKillInfo.h"
#include "Current/Forward.h"
#include "Records/GameFlow.h"
#include "Rules/Drops/GameplayDrop.h"

namespace Kvd::Features::HordeEvent::Rules {

// One difficulty of a horde event.
struct HordeEventDifficultyId {
    HordeEventId eventId;
    int32_t index = 0;

    friend bool operator==(const HordeEventDifficultyId&, const HordeEventDifficultyId&) = default;
    uint32_t Hash() const { return HashCombine(eventId.Hash(), HashNumber(index)); }
};
DESCRIBED(HordeEventDifficultyId)

} // namespace Kvd::Features::HordeEvent::Rules

using Kvd::Features::HordeEvent::Rules::HordeEventDifficultyId;

namespace Kvd::Features::Gameplay {

struct ReviveUsed {
    Ref<ReviveRef> reviveRef;
    int32_t roomIndex = 0;
};
DESCRIBED(ReviveUsed)

struct ReceivedReward {
    Ref<InventoryRef> id;
    int64_t amount = 0;
};
DESCRIBED(ReceivedReward)

struct ResultDropCounter {
    Ref<DropCounterRef> id;
    DropCounterData data;
};
DESCRIBED(ResultDropCounter)

struct EnemiesKilled {
    Ref<EntityRef> entityRef;
    int32_t amount = 0;
};
DESCRIBED(EnemiesKilled)

struct RoomCompletionTime {
    int32_t index = 0, timeMs = 0;
};
DESCRIBED(RoomCompletionTime)

struct SkillUsed {
    Ref<SkillRef> skill;
    int32_t count = 0;
};
DESCRIBED(SkillUsed)

// The outcome of a run, as the client reports it to the rules and to the server.
struct GameResultForPlayerPayload {
    GameplayType gameplayType{};
    GameResultStatus status{};
    Ref<RegionRef> playedRegionRef;
    Ref<HeroRef> heroRef;
    String runId;
    int64_t seed = 0;

    std::optional<ChallengeId> challengeId;
    std::optional<TrialsSectorId> trialsSectorId;
    std::optional<HordeEventDifficultyId> hordeEventDifficultyId;
    std::optional<HordeEventMatchId> hordeEventMatchId;
    int32_t hordeEventWinStreak = 0;

    int32_t lastPassedRoomIndex = 0;      // the number of passed rooms, not an index
    List<ReceivedReward> rewardsReceived; // each item once
    List<ResultDropCounter> dropCounters;
    int64_t xpReceived = 0;

    List<EnemiesKilled> enemiesKilled;
    int32_t bossesKilledCount = 0, enemiesKilledWithHeadshot = 0, bossRoomsCleared = 0, battleRoomsCleared = 0;
    int64_t timeInGameplaySeconds = 0;
    List<RoomCompletionTime> roomCompletionTimes;
    List<SkillUsed> skillsUsed;
    List<ReviveUsed> revivesUsed;
    List<Ref<AbilityRef>> chosenAbilities;
    List<EnemyKillInfo> enemyKillInfos;

    bool restartRequired = false;
    String hash; // see CalculateGameplayResultHash
};
DESCRIBED(GameResultForPlayerPayload)

struct GameplayResult {
    List<GameResultForPlayerPayload> resultRecords; // one, that of the player
    List<Ref<BaseScenarioRef>> completedScenarios;
};

// Returns a checksum of all fields but `hash`, as a decimal number. Client and server compute the same one.
String CalculateGameplayResultHash(const GameResultForPlayerPayload& result);

} // namespace Kvd::Features::Gameplay

using Kvd::Features::Gameplay::CalculateGameplayResultHash;
using Kvd::Features::Gameplay::GameplayResult;
using Kvd::Features::Gameplay::GameResultForPlayerPayload;
using Kvd::Features::Gameplay::ReviveUsed;
