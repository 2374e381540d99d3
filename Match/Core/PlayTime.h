#pragma once
#include "Core/Contexts.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

// Play time: what counts on while a match is interrupted.
//
// A window over the match pauses it, and nothing goes on; the time of the match also stands still while a revive is on
// offer. While the hero falls or gets up again, his enemies go on, and play time stands still. All that the player
// could lose by waiting goes by it: the room's time limit, the closing of a won room, his buffs and skills, drops,
// choices and cutscenes.
namespace Gameplay {

// Is the hero down? He is from his fall until he is up again, or for good.
bool IsHeroDown(GameContext& game);

// Whether play time runs.
bool IsBeingPlayed(Contexts& contexts);
// Returns the play time of the running pass in seconds. It is scaled, as the match's own time is.
float GetPlayTime(Contexts& contexts);
// Waits for so many seconds of unscaled play time, and then until play time runs.
Async<> WaitForPlayTime(Contexts* contexts, double seconds, CancellationToken token);

} // namespace Gameplay
