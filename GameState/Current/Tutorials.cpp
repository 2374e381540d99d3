#include "Current/Tutorials.h"

#include "Types/Describe.h"

namespace Kvd::Tutorial::State {

DESCRIBE(CompletedTutorialScenarioState, FIELDS(scenarioRef) UNIQUE(scenarioRef))
DESCRIBE(FinishedTutorialStepState, FIELDS(stepRef) UNIQUE(stepRef))

} // namespace Kvd::Tutorial::State
