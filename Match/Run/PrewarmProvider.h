#pragma once
#include "Core/Contexts.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Gameplay::PrewarmProvider {

// Fills the run's pool with the effects, bots and flames that the current room will show, so that none is read or
// instantiated in the middle of a fight, and has their shaders compiled. A template that can't be read is logged and
// skipped.
Async<> Prewarm(Contexts* contexts, CancellationToken token);

// Has the shaders of a match compiled for the current quality, one in each frame.
Async<> CompileShaders(CancellationToken token);

} // namespace Gameplay::PrewarmProvider
