#pragma once
#include "Core/RunData/RunDataManager.h"
#include "Run/EcsGameplay.h"

namespace Gameplay {

struct RegionGameplayOutcome {
    GameplayResult result;
    bool finishedAfterTutorial = false;
    RoomEndReasonTypes reason{};
};

// Plays the rooms of a run, one after the other.
class RegionGameplay final : public IDisposable, public std::enable_shared_from_this<RegionGameplay> {
public:
    explicit RegionGameplay(Jub::DI::IScope& scope);

    // Loads the current room.
    Async<> LoadGameplay(CancellationToken token);
    // Finishes when the run is over. Its last room stays on the screen until CloseGameplay.
    Async<RegionGameplayOutcome> StartGameplay(CancellationToken token);
    void CloseGameplay();
    // Ends a run that is still going on.
    void Dispose() override;

    void OnFocus(bool hasFocus);

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    // Returns false when the run is over.
    bool ChooseNextRoom(RoomEndReasonTypes reason);

    const std::weak_ptr<Jub::DI::IScope> _scope;
    const std::shared_ptr<RunDataManager> _runData;
    const Ref<GameConfigRef> _config;
    std::unique_ptr<EcsGameplay> _match;
    mutable TaskScope _tasks;
};

} // namespace Gameplay
