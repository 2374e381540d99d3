#pragma once
#include "Core/RunData/RunDataManager.h"
#include "Run/EcsGameplay.h"
#include "Run/IRegionGameplayScreen.h"

namespace Gameplay {

struct RegionGameplayOutcome {
    GameplayResult result;
    bool finishedAfterTutorial = false;
    RoomEndReasonTypes reason{};
};

// The callbacks of a run, beside those of its rooms. Each may be empty.
struct RegionGameplayEvents : EcsEvents {
    std::function<void()> onLevelLoadingStarted, onGameStarted, onLevelEntered, onAfterTutorialRoomChanged;
    std::function<void(RoomEndReasonTypes reason, const GameplayResult& result)> onGameFinished;
};

// What changes within a room and is saved all the same, so that restarting the program does not undo it.
struct RealtimeGameplayData {
    float health = 0; // without the points of buffs
    Map<Ref<ModifierRef>, int32_t> modifiersUsage;
};

// Plays the rooms of a run, one after the other.
class RegionGameplay final : public IDisposable, public std::enable_shared_from_this<RegionGameplay> {
public:
    explicit RegionGameplay(Jub::DI::IScope& scope);

    // Listeners are called in the order of their registration, until the result is disposed.
    Disposable RegisterEventListener(RegionGameplayEvents events);

    // Loads the current room.
    Async<> LoadGameplay(CancellationToken token);
    // Finishes when the run is over. Its last room stays on the screen until CloseGameplay.
    Async<RegionGameplayOutcome> StartGameplay(CancellationToken token);
    void CloseGameplay();
    // Ends a run that is still going on.
    void Dispose() override;

    void OnFocus(bool hasFocus);

    // Returns the record to save. A resumed run plays its room from the start, so during a room this is the state at
    // the room's beginning, with the revives that were used since.
    GameplayState GetGameplayState() const;
    // Returns nothing without a hero who is up.
    std::optional<RealtimeGameplayData> GetRealtimeGameplayDataForGameState() const;
    std::optional<RoomType> CurrentRoomType() const;

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    using Listeners = std::vector<std::shared_ptr<const RegionGameplayEvents>>;

    template<class Callback, class... A> void Raise(Callback callback, const A&... arguments) const;
    EcsEvents MakeRoomEvents() const;
    Async<RoomEndReasonTypes> PlayRoom(CancellationToken token);
    bool HasNextRoom(RoomEndReasonTypes reason) const;
    void AdvanceRoom();
    void ContinueAfterTutorial();
    RegionGameplayOutcome Finish(RoomEndReasonTypes reason);
    void UnloadRoom();

    const std::weak_ptr<Jub::DI::IScope> _scope;
    const std::shared_ptr<RunDataManager> _runData;
    const Ref<GameConfigRef> _config;
    const std::shared_ptr<IRegionGameplayScreen> _screen; // none in a run that is not shown
    Listeners _listeners;
    std::unique_ptr<EcsGameplay> _match;
    std::optional<GameplayState> _stateAtRoomStart; // while a room is loaded or played
    mutable TaskScope _tasks;
};

} // namespace Gameplay
