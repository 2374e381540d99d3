#pragma once
#include "DI/Container.h"
#include "DI/OwnScope.h"
#include "Dlc/IDlcGateAssetManager.h"
#include "Run/RegionGameplay.h"
#include "Screens/Runs/IOfflineGameplayStarter.h"
#include "Shell/Blockers/LoadingWithProgressBar.h"
#include "Streams/CompositeDisposable.h"

namespace Kvd::Meta {

// Plays one run that was started from the meta game: saves it as it goes, applies its result, shows the result screen
// and returns to the landing screen.
class OfflineGameplayStarter final : public IOfflineGameplayStarter,
                                     public IDisposable,
                                     public std::enable_shared_from_this<OfflineGameplayStarter> {
public:
    explicit OfflineGameplayStarter(OwnScope scope);
    // Ends the run at once. Its save stays.
    void Dispose() override;

    void ThrowIfStarted() const;
    Async<> Start(Options options, SavedRun savedRun, Async<> spendGameplayCurrency, CancellationToken token) override;
    // Cancels the run, and loads no landing screen. Another can start once this one has unwound.
    void Stop();
    const ReadOnlyReactiveProperty<bool>& gameStarted() const { return _isGameplayStarted; }

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    Async<> RunSession(Options options, SavedRun savedRun, Async<> spendGameplayCurrency, CancellationToken token);
    Async<GameplayResult> RunAsync(
        Options options, SavedRun savedRun, Async<> spendGameplayCurrency, CancellationToken token);
    // Plays the rooms, applies the result and shows it. The loading window is open at the end.
    Async<GameplayResult> Play(std::shared_ptr<Jub::DI::IScope> gameplay, CancellationToken token);
    // Shows the result screen, if this end of a run has one, and then the loading window.
    Async<> ShowEnd(Options options, const ::Gameplay::RegionGameplayOutcome* outcome, CancellationToken token);
    Async<> ApplyGameplayResults(GameResultForPlayerPayload result) const;
    Async<> EndGamePlayFlow(Options options, const GameplayResult* result, CancellationToken token);
    // Records the tutorial step and the tutorial scenarios that the run has completed.
    void ShowEndGameDefaultFlow(const ::Gameplay::GameplayOptions& options, const GameplayResult& result) const;

    std::shared_ptr<Ibo::UI::Meta::LoadingToken> ShowLoading(GameplayType type) const;
    // Applies the preset's resolution for runs, and that of the meta game again when the result is disposed.
    Disposable SetResolutionScalingFixedDPIFactor() const;
    Async<> DlcLoadGateAsync(Ref<RegionRef> region);
    void DlcUnloadGate();

    std::shared_ptr<Jub::DI::IScope> OpenGameplayScope(const Options& options, SavedRun savedRun);
    // Reports and saves the run and keeps its drop counters up to date, until `listeners` is disposed.
    void Listen(Jub::DI::IScope& gameplay, CompositeDisposable& listeners) const;
    void UpdateDropCounters(::Gameplay::RunDataManager& run) const;
    void PatchGameplaySaveWithRealtimeData(const ::Gameplay::RegionGameplay& region) const;

    const OwnScope _scope;
    Jub::DI::Container _container;
    ReactiveProperty<bool> _isGameplayStarted;
    std::unique_ptr<CancellationSource> _startCancellation; // while a session runs
    std::shared_ptr<Features::DLC::DlcDisposableGate> _dlcDisposableGate;
    mutable TaskScope _tasks;
};

} // namespace Kvd::Meta
