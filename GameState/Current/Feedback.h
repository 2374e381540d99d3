#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Game.h"

namespace Kvd::Inquirer::State {

struct InquirerState {
    std::optional<InquirerTags> tag; // the link or interview
    bool claimed = false;
};

} // namespace Kvd::Inquirer::State

namespace Kvd::NetPromoterScore::Rules {

struct NetPromoterScoreState {
    bool waitingCooldown = false;
    std::shared_ptr<Task> showTask;
    std::shared_ptr<Task> cooldownTask;
};

} // namespace Kvd::NetPromoterScore::Rules

namespace Kvd::Features::RateMe::Rules {

struct RateMeState {
    int32_t showCounter = 0;
    std::shared_ptr<Task> cooldownTask;
    bool isOnCooldown = false;
    bool isRateComplete = false;
    bool isRateRewarded = false;
    bool isRewardPending = false;
    bool isAnyTriggerComplete = false;
};

struct RateMeTriggerState {
    Ref<TaskRef> taskRef;
    bool isStarted = false;
    std::shared_ptr<Task> task;
    int32_t completeCount = 0;
};

} // namespace Kvd::Features::RateMe::Rules

namespace Kvd::SkillSurvey::Rules {

enum class Skill : int32_t { None, Newbie, Advanced, Master };
DESCRIBED(Skill)

struct SkillSurveyState {
    Skill skill{};
};

} // namespace Kvd::SkillSurvey::Rules
