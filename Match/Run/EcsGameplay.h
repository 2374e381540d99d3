#pragma once
#include "Core/MatchSystems.h"
#include "Core/RunData/EcsEvents.h"
#include "DI/Scope.h"
#include "Streams/CompositeDisposable.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Engine {
class Scene;
}

namespace Gameplay {

// Owns the match of one room: its scene, its data and its systems. It is loaded once.
class EcsGameplay {
public:
    // `scope` is that of the run; see GameplayRegistrator.h.
    EcsGameplay(Jub::DI::IScope& scope, EcsEvents events);
    ~EcsGameplay();

    // Returns the match that is being loaded or played, or nullptr. For developers' tools.
    static EcsGameplay* Current();

    // A load that fails or is cancelled unloads what it has loaded before it reports.
    Async<> LoadGameplay(CancellationToken token);
    // Starts the match, which then runs with the frames of the application.
    void StartGameplay();
    // Returns why the room has to end; nothing while it goes on.
    std::optional<RoomEndReasonTypes> GetEndReason();
    // Stops the match; its scene stays.
    void FinishGameplay();
    // Hides the HUD before the result of the run is shown.
    void HideHudElements();
    // Leaves nothing behind. Every step runs although an earlier one fails; then it throws the first error.
    void UnloadGameplay();

    // Losing the focus opens the pause window once, as soon as nothing else pauses the match.
    void OnFocus(bool hasFocus);

    TaskScope& GetTaskScope() const { return _tasks; }

    Contexts contexts;

private:
    Async<> Load(CancellationToken token);
    void LoadScene();
    void StartRoomScenario();
    void RequestAbilityDialogs();
    void SubscribeToFrames();
    void PauseForAbsence();
    // Returns the times of the frame, with scaled time on the match's clock.
    Time GetTime();
    SingletonEntity Match() { return contexts.singleton.uniqueEntity(); }

    std::shared_ptr<ECS::Components::ServiceLocatorComponent> _services; // none once it is unloaded
    Handle<Scene> _scene;
    std::optional<MatchSystems> _systems;
    CompositeDisposable _running;
    bool _needsPause = false; // since the player has left
    mutable TaskScope _tasks;
};

} // namespace Gameplay
