#pragma once
#include "Core/RunData/RunDataManager.h"

// The books of a run, and its result. The result is computed from the saved record alone, so a run that was
// interrupted can still be paid.
namespace Gameplay::GameplayResultCalc {

// Books the room that has just ended: the drop counters, the drops that are kept, and for a passed room its counts.
void BookRoom(RunDataManager& run, RoomEndReasonTypes reason);

GameResultStatus GetStatus(RoomEndReasonTypes reason);

GameplayResult GetGameplayResult(const GameplayState& run, Ref<GameConfigRef> config, RoomEndReasonTypes reason);

} // namespace Gameplay::GameplayResultCalc
