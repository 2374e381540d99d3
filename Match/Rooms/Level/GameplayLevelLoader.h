#pragma once
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

struct Contexts;

namespace Gameplay::GameplayLevelLoader {

// Builds the level of the current room in the loaded scene, and describes it on the Singleton context's unique entity.
// The contexts must outlive the task. Throws when the level has no entrance or no exit.
Async<> Load(Contexts* contexts, CancellationToken token);

} // namespace Gameplay::GameplayLevelLoader
