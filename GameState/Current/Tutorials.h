#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Game.h"
#include "Records/Forward/Rooms.h"

namespace Kvd::Tutorial::State {

// A scenario that was played to its end.
struct CompletedTutorialScenarioState {
    Ref<BaseScenarioRef> scenarioRef;
};

struct FinishedTutorialStepState {
    Ref<TutorialStepBaseRef> stepRef;
};

} // namespace Kvd::Tutorial::State
