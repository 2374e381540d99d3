/*
 * Stores the player's answer to the skill survey in the game state.
 */
#include "Feedback/SkillSurveyRules.h"

#include "Feedback/SkillSurveyModel.h"
#include "Records/GameConfig.h"
#include "Rules/MetaFeature.h"

namespace Kvd::SkillSurvey::Rules {

static const MetaFeature<SkillSurveyRules, SkillSurveyModel> skillSurveyFeature;

SkillSurveyRules::SkillSurveyRules(PlayRules& rules)
    : config(rules.configRef.skillSurveyConfigRef), _state(rules.state) {}

// A later answer replaces the earlier one, and Skill::None counts as no answer.
void SkillSurveyRules::SetSkillSurveyResult(Skill skill) { _state.Set(&SkillSurveyState::skill, skill); }

} // namespace Kvd::SkillSurvey::Rules
