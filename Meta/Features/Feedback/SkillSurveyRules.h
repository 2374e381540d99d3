#pragma once
#include "Current/Feedback.h"
#include "Rules/PlayRules.h"

namespace Kvd::SkillSurvey::Rules {

// The player's answer to the question how experienced they are.
class SkillSurveyRules {
public:
    explicit SkillSurveyRules(PlayRules& rules);

    Skill skill() const { return _state->skill; }
    bool IsSkillSurveyResultExists() const { return skill() != Skill::None; }

    void SetSkillSurveyResult(Skill skill);

    const Ref<SkillSurveyConfigRef> config;

private:
    Tracked<SkillSurveyState> _state;
};

} // namespace Kvd::SkillSurvey::Rules

using Kvd::SkillSurvey::Rules::SkillSurveyRules;
