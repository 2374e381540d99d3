/*
 * Sends the result of a finished run to the server as a command and logs the received items once
 * it is confirmed. Results without rewards or already applied end before anything is sent.
 */
#include "GameFlow/GameFlowModel.h"

#include "Records/GameConfig.h"
#include "Records/GameFlow.h"
#include "Records/GameplayConfig.h"
#include "Rules/ClientGameAnalytics.h"
#include "Rules/Runs/ILevelAnalytics.h"

namespace Kvd::GameFlow::Model {

Async<> GameFlowModel::ApplyGameplayResults(String runId, GameResultForPlayerPayload result) const {
    if (result.rewardsReceived == nullptr || rules.IsAlreadyApplied(result)) co_return;
    // No updates ran during the match: events may have ended, and energy come back. The server gets both commands in
    // this order.
    const Async<> updated = meta.UpdateWithServer();
    // Only a failure that is already known is thrown here. The server's answer isn't awaited.
    if (updated.IsFaulted()) updated.Result();
    if (meta.rules.configRef.checkForGameplayResultHash) result.hash = CalculateGameplayResultHash(result);
    // The status and type are copied because result is moved into the command below.
    const bool isPaid = result.status != GameResultStatus::Abandoned;
    const GameplayType gameplayType = result.gameplayType;
    const auto analytics = std::dynamic_pointer_cast<IClientGameAnalytics>(meta.rules.analytics);
    const ApplyGameplayResultsReport report =
        co_await _applyGameplayResults.Confirmed(Rules::CompressedResult(std::move(result)));
    if (isPaid && analytics)
        analytics->StartLevelAnalytics({.runId = runId, .gameplayType = gameplayType})
            ->LogItemsReceived(report.gameRewards.ToInventoryRewards());
}

} // namespace Kvd::GameFlow::Model
