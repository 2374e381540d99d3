#include "Rules/Runs/VerifyGameplayResult.h"

#include "Diagnostics/Log.h"
#include "Records/GameConfig.h"
#include "Records/GameFlow.h"

namespace Kvd::Features::Gameplay {

void VerifyGameplayResult(const GameResultForPlayerPayload& result, const GameConfigRef& config) {
    if (const String hash = CalculateGameplayResultHash(result); hash != result.hash) {
        LOG_AS(GameResultForPlayerPayload, Error, "Client hash \"{0}\" differs from server \"{1}\"", result.hash, hash);
        if (config.checkForGameplayResultHash) throw InvalidOperationException("Game result hash mismatch");
    }
    if (result.status < GameResultStatus::Win || result.status > GameResultStatus::Abandoned)
        throw ArgumentOutOfRangeException("status");
    if (!result.playedRegionRef) throw ArgumentNullException("playedRegionRef");
    for (const ResultDropCounter& counter : result.dropCounters)
        if (!counter.id) throw ArgumentNullException("dropCounters");
}

} // namespace Kvd::Features::Gameplay
