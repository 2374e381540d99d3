/*
 * Offers the player's answer to the skill question as a command, which passes it to
 * SkillSurveyRules for storage.
 */
#pragma once
#include "Feedback/SkillSurveyRules.h"
#include "Rules/Command.h"

namespace Kvd::SkillSurvey::Model {

class SkillSurveyModel final : public FeatureModel<SkillSurveyRules, "skillSurvey"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(SetSkillSurveyResult, skill);
};

} // namespace Kvd::SkillSurvey::Model

using Kvd::SkillSurvey::Model::SkillSurveyModel;
