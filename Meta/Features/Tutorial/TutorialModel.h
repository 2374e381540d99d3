#pragma once
#include "Records/Tutorials.h"
#include "Rules/Command.h"
#include "Tutorial/TutorialRules.h"

namespace Kvd::Tutorial::Model {

class TutorialModel final : public FeatureModel<TutorialRules, "tutorial"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(FinishGameplayStep, stepRef);
    COMMAND(FinishMetaStep, stepRef);
    COMMAND(UpdateCompletedTutorialScenarios, completedScenarios);
};

} // namespace Kvd::Tutorial::Model

using Kvd::Tutorial::Model::TutorialModel;
