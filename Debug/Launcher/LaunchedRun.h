#pragma once
#include "DI/Container.h"
#include "Launcher/LaunchChoices.h"
#include "Run/RegionGameplay.h"

namespace Roomfall {

// A run without the meta game: no player's state is read or changed, and revives are free. Destroying it ends the run
// at any moment and leaves nothing of it.
class LaunchedRun {
public:
    LaunchedRun(Jub::DI::IScope& root, std::shared_ptr<IReference> reference, const LaunchChoices& choices);
    // The drop counters are those of the options' first room, or none.
    LaunchedRun(Jub::DI::IScope& root, std::shared_ptr<IReference> reference, Gameplay::GameplayOptions options,
        bool usesDropCounters);
    ~LaunchedRun();

    // Loads and plays the rooms, and closes the last one.
    Async<Gameplay::RegionGameplayOutcome> Play();
    // Loads the first room without starting it, and puts a walker in place of the hero.
    Async<> Preview();
    // Covers the screen until Play has loaded the first room. Completes when the loading screen has faded in.
    Async<> ShowLoading();

    Jub::DI::IScope& scope() const { return *_scope; }
    TaskScope& GetTaskScope() const { return _tasks; }

private:
    std::shared_ptr<Jub::DI::IConfigurableScope> _scope;
    CancellationSource _ending;
    mutable TaskScope _tasks;
};

} // namespace Roomfall
