#pragma once
#include "DI/Container.h"
#include "DI/OwnScope.h"
#include "Run/RegionGameplay.h"

namespace Kvd::Meta {

// Plays one run that was started from the meta game: saves it as it goes, applies its result, shows the result screen
// and returns to the landing screen.
class OfflineGameplayStarter final : public IDisposable, public std::enable_shared_from_this<OfflineGameplayStarter> {
public:
    using Options = std::shared_ptr<::Gameplay::GameplayOptions>;
    using SavedRun = std::shared_ptr<::Gameplay::GameplayState>;

    explicit OfflineGameplayStarter(OwnScope scope);
    // Ends the run at once. Its save stays.
    void Dispose() override;

    void ThrowIfStarted() const;
    // Failures go to the root exception processor, and the task completes all the same.
    Async<> Start(Options options, SavedRun savedRun, Async<> spendGameplayCurrency, CancellationToken token);

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    Async<> Run(Options options, SavedRun savedRun, Async<> spendGameplayCurrency, CancellationToken token);
    std::shared_ptr<Jub::DI::IScope> OpenGameplayScope(const Options& options, SavedRun savedRun);
    // Saves the run and keeps its drop counters up to date, until the result is disposed.
    Disposable Watch(Jub::DI::IScope& gameplay) const;
    void PatchGameplaySaveWithRealtimeData(const ::Gameplay::RegionGameplay& region) const;
    Async<> ApplyGameplayResults(GameResultForPlayerPayload result) const;

    const OwnScope _scope;
    Jub::DI::Container _container;
    bool _isStarted = false;
    mutable TaskScope _tasks;
};

} // namespace Kvd::Meta
