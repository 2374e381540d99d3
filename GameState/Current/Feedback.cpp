#include "Current/Feedback.h"

#include "Types/Describe.h"

namespace Kvd::Inquirer::State {

DESCRIBE(InquirerState, FIELDS(tag, claimed) UNIQUE(tag))

} // namespace Kvd::Inquirer::State

namespace Kvd::NetPromoterScore::Rules {

DESCRIBE(NetPromoterScoreState, FIELDS(waitingCooldown, showTask, cooldownTask))

} // namespace Kvd::NetPromoterScore::Rules

namespace Kvd::Features::RateMe::Rules {

DESCRIBE(RateMeState, FIELDS(showCounter, cooldownTask, isOnCooldown, isRateComplete, isRateRewarded, isRewardPending,
                          isAnyTriggerComplete))
DESCRIBE(RateMeTriggerState, FIELDS(taskRef, isStarted, task, completeCount) UNIQUE(taskRef))

} // namespace Kvd::Features::RateMe::Rules

namespace Kvd::SkillSurvey::Rules {

DESCRIBE(Skill, VALUES(None, Newbie, Advanced, Master))
DESCRIBE(SkillSurveyState, FIELDS(skill))

} // namespace Kvd::SkillSurvey::Rules
