#pragma once
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Game.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Features::RateMe::Reference {

// When the player is asked to rate the game.
struct RateMeConfigRef : EntityRef {
    Ref<ConditionRef> availableConditionRef;
    Ref<TaskRef> cooldownTaskRef;
    Map<Ref<TaskRef>, int32_t> limitsByTriggers; // how often each trigger may complete
    List<Ref<RateMePlatformConfigRef>> platformConfigRefs;
    int32_t showCountLimit = 0;
    List<int32_t> triggerLimits;
    List<Ref<TaskRef>> triggerTaskRefs; // the first to complete asks
};

struct RateMePlatformConfigRef : EntityRef {
    String feedbackBackgroundImage;
    String feedbackDialogDescription;
    String feedbackDialogTitle;
    bool isAvailable = false;
    bool isRewardAvailable = false; // once
    Platform platform{};
    String rateMeBackgroundImage;
    String rateMeBackgroundWithRewardImage;
    String rateMeDialogDescription;
    String rateMeDialogTitle;
    String rateMeDialogWithRewardDescription;
    String rateMeDialogWithRewardTitle;
    String rateUrl;
    String rewardDialogTitle;
    InventoryRewards rewards;
};

} // namespace Kvd::Features::RateMe::Reference

namespace Kvd::Inquirer::Reference {

// A banner that leads out of the game and is rewarded.
struct InquirerConfigRef : EntityRef {
    List<String> allowedCountries;
    List<String> allowedLocales;
    Ref<ConditionRef> conditionRef; // must be met for the reward
    bool disableAfterClaim = false;
    bool isEnabled = false;
    bool newBadgeEnabled = false;
    InventoryRewards rewards;
    String rewardsTitleLid;
    InquirerTags tag{};
    String url;
};

} // namespace Kvd::Inquirer::Reference

namespace Kvd::NetPromoterScore::Reference {

// When the player is asked whether he would recommend the game.
struct NetPromoterScoreConfigRef : EntityRef {
    Ref<TaskRef> cooldownTask; // runs from one time of asking to the next
    Ref<TaskRef> showTask;     // runs until the player is asked for the first time
};

} // namespace Kvd::NetPromoterScore::Reference

namespace Kvd::SkillSurvey::Reference {

struct SkillSurveyConfigRef : EntityRef {
    bool enabled = false;
};

} // namespace Kvd::SkillSurvey::Reference
