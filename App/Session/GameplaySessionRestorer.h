#pragma once
#include "Core/RunData/GameplayState.h"
#include "DI/OwnScope.h"
#include "Screens/Runs/GameplayStarters.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Meta {

// Deals with the run that was going on when the program last ended: it is resumed, or else paid as it stood.
class GameplaySessionRestorer final : public IDisposable {
public:
    explicit GameplaySessionRestorer(OwnScope scope) : _scope(scope) {}
    void Dispose() override { _tasks.Cancel(); }

    // Completes when the landing screen is shown.
    Async<> Restore(SavedRun state, CancellationToken token) const;

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    using GameplayState = ::Gameplay::GameplayState;

    bool IsRestorable(const GameplayState& state) const;
    Async<bool> AskToContinue(SavedRun state, CancellationToken token) const;
    Async<> Resume(const SavedRun& state) const;
    // Pays the result of the run, and deletes the run's save, unless a failure may pass, such as a lost line.
    Async<> Pay(GameResultForPlayerPayload result) const;
    Async<> Finish(SavedRun state, ::Gameplay::RoomEndReasonTypes reason, CancellationToken token) const;
    Ref<GameConfigRef> Config() const { return *_scope->Resolve<Ref<GameConfigRef>>(); }

    const OwnScope _scope;
    mutable TaskScope _tasks;
};

} // namespace Kvd::Meta
