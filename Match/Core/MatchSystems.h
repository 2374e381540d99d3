#pragma once
#include "Core/Contexts.h"
#include "Ecs/System.h"
#include "Scene/Time.h"

// The systems of one match, and the passes in which they run.
//
// Each pass creates a tick event with GlobalEvent, DeltaTime and the flag of its kind. Entities with ToDelete, and
// the tick, are destroyed at the end of the pass even if a system throws; the exception is then rethrown.
class MatchSystems {
public:
    explicit MatchSystems(Contexts& contexts);

    void Initialize();

    // The passes: once a frame, for each physics step, and after the frame.
    void Update(const Time& time);
    void FixedUpdate(const Time& time);
    void LateUpdate(const Time& time);

    // Destroys all entities that have ToDelete.
    void Clean();

    // Deactivates the reactive systems for good.
    void TearDown();

    SystemGroup core, pauseResistant, fixedUpdate, lateUpdate, pauseResistantLateUpdate;
    SystemGroup clean{SystemGroup::OnError::GoOn};

private:
    bool IsPaused();
    template<class Flag> void RunPass(float deltaTime, SystemGroup& group);

    Contexts& _contexts;
};
