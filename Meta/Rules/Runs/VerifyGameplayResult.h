#pragma once
#include "Rules/Runs/GameResult.h"

namespace Kvd::Features::Gameplay {

// Throws for a result that the rules cannot apply, and for a wrong hash when the config asks for that check. Without
// the check a wrong hash is only logged.
void VerifyGameplayResult(const GameResultForPlayerPayload& result, const GameConfigRef& config);

} // namespace Kvd::Features::Gameplay
