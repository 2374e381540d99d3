#pragma once
#include "Screens/Runs/GameplayStarters.h"
#include "Tasks/Cancellation.h"

namespace Gameplay {
struct GameplayOptions;
}

namespace Kvd::Meta {

// Plays a run with any options, without asking the rules whether it may start.
struct IOfflineGameplayStarter {
    using Options = std::shared_ptr<::Gameplay::GameplayOptions>;

    virtual ~IOfflineGameplayStarter() = default;
    // Failures go to the root exception processor, and the task completes all the same.
    virtual Async<> Start(
        Options options, SavedRun savedRun, Async<> spendGameplayCurrency, CancellationToken token) = 0;
};

} // namespace Kvd::Meta
