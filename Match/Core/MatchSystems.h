#pragma once
#include "Core/Contexts.h"
#include "Ecs/System.h"
#include "Scene/Time.h"

// The systems of one match, and the passes in which they run.
//
// A pass has a tick: an event with GlobalEvent, DeltaTime, and the flag of its kind. However a pass ends, what has
// ToDelete goes, and with it the tick; only then an error goes on to the caller.
class MatchSystems {
public:
    explicit MatchSystems(Contexts& contexts);

    void Initialize();

    // Once a frame, for each step of physics, and after the frame.
    void Update(const Time& time);
    void FixedUpdate(const Time& time);
    void LateUpdate(const Time& time);

    // Lets go of all that has ToDelete.
    void Clean();

    // No system reacts to anything from now on.
    void TearDown();

    SystemGroup core, pauseResistant, fixedUpdate, lateUpdate, pauseResistantLateUpdate;
    SystemGroup clean{SystemGroup::OnError::GoOn};

private:
    bool IsPaused();
    template<class Flag> void Pass(float deltaTime, SystemGroup& group);

    Contexts& _contexts;
};
