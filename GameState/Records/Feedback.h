#pragma once
#include "Records/Forward.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Features::RateMe::Reference {

struct RateMeConfigRef : EntityRef {
    Ref<ConditionRef> availableConditionRef;
    Ref<TaskRef> cooldownTaskRef;
    Map<Ref<TaskRef>, int32_t> limitsByTriggers;
    List<Ref<RateMePlatformConfigRef>> platformConfigRefs;
    int32_t showCountLimit = 0;
    List<int32_t> triggerLimits;
    List<Ref<TaskRef>> triggerTaskRefs;
};

struct RateMePlatformConfigRef : EntityRef {
    String feedbackBackgroundImage;
    String feedbackDialogDescription;
    String feedbackDialogTitle;
    bool isAvailable = false;
    bool isRewardAvailable = false;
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

struct InquirerConfigRef : EntityRef {
    List<String> allowedCountries;
    List<String> allowedLocales;
    Ref<ConditionRef> conditionRef;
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

struct NetPromoterScoreConfigRef : EntityRef {
    Ref<TaskRef> cooldownTask;
    Ref<TaskRef> showTask;
};

} // namespace Kvd::NetPromoterScore::Reference

namespace Kvd::SkillSurvey::Reference {

struct SkillSurveyConfigRef : EntityRef {
    bool enabled = false;
};

} // namespace Kvd::SkillSurvey::Reference
