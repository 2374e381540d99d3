#include "Feedback/SkillSurveyRules.h"

#include "Feedback/SkillSurveyModel.h"
#include "Rules/MetaFeature.h"

namespace Kvd::SkillSurvey::Rules {

static const MetaFeature<SkillSurveyRules, SkillSurveyModel> skillSurveyFeature;

void SkillSurveyRules::SetSkillSurveyResult(Skill skill) { _state.Set(&SkillSurveyState::skill, skill); }

} // namespace Kvd::SkillSurvey::Rules
