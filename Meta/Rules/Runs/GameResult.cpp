#include "Rules/Runs/GameResult.h"

#include "Json/Converters.h"
#include "Json/JSONCodec.h"
#include "Reference/EntityRefConverter.h"
#include "Rules/Numbers/PortableHash.h"
#include "Text/ToText.h"
#include "Types/Describe.h"

namespace Kvd::Features::HordeEvent::Rules {

DESCRIBE(HordeEventDifficultyId, FIELDS(eventId, index))

} // namespace Kvd::Features::HordeEvent::Rules

namespace Kvd::Features::Gameplay {

DESCRIBE(ReviveUsed, FIELDS(reviveRef, roomIndex))
DESCRIBE(ReceivedReward, FIELDS(id, amount))
DESCRIBE(ResultDropCounter, FIELDS(id, data))
DESCRIBE(EnemiesKilled, FIELDS(entityRef, amount))
DESCRIBE(RoomCompletionTime, FIELDS(index, timeMs))
DESCRIBE(SkillUsed, FIELDS(skill, count))
DESCRIBE(GameResultForPlayerPayload,
    FIELDS(gameplayType, status, playedRegionRef, heroRef, runId, seed, challengeId, trialsSectorId,
        hordeEventDifficultyId, hordeEventMatchId, hordeEventWinStreak, lastPassedRoomIndex, rewardsReceived,
        dropCounters, xpReceived, enemiesKilled, bossesKilledCount, enemiesKilledWithHeadshot, bossRoomsCleared,
        battleRoomsCleared, timeInGameplaySeconds, roomCompletionTimes, skillsUsed, revivesUsed, chosenAbilities,
        enemyKillInfos, restartRequired, hash))

String CalculateGameplayResultHash(const GameResultForPlayerPayload& result) {
    // The converter needs static data only for reading.
    JSON::JSONCodec codec({.converters = {std::make_shared<JSON::EntityRefConverter>(nullptr),
                               std::make_shared<JSON::DecimalConverter>()}});
    const std::string text = codec.Encode(result);
    // The hash is the last member; a quote inside a text is escaped, so this finds nothing else.
    return ToText(PortableHash::CalculateHash(String(text.substr(0, text.rfind(",\"hash\":")))));
}

} // namespace Kvd::Features::Gameplay
