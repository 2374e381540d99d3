#include "Records/Feedback.h"

#include "Types/Describe.h"

namespace Kvd::Features::RateMe::Reference {

DESCRIBE(RateMeConfigRef, BASE(EntityRef) FIELDS(availableConditionRef, cooldownTaskRef, limitsByTriggers,
                              platformConfigRefs, showCountLimit, triggerLimits, triggerTaskRefs))
DESCRIBE(RateMePlatformConfigRef,
    BASE(EntityRef) FIELDS(feedbackBackgroundImage, feedbackDialogDescription, feedbackDialogTitle, isAvailable,
        isRewardAvailable, platform, rateMeBackgroundImage, rateMeBackgroundWithRewardImage, rateMeDialogDescription,
        rateMeDialogTitle, rateMeDialogWithRewardDescription, rateMeDialogWithRewardTitle, rateUrl, rewardDialogTitle,
        rewards))

} // namespace Kvd::Features::RateMe::Reference

namespace Kvd::Inquirer::Reference {

DESCRIBE(InquirerConfigRef, BASE(EntityRef) FIELDS(allowedCountries, allowedLocales, conditionRef, disableAfterClaim,
                                isEnabled, newBadgeEnabled, rewards, rewardsTitleLid, tag, url))

} // namespace Kvd::Inquirer::Reference

namespace Kvd::NetPromoterScore::Reference {

DESCRIBE(NetPromoterScoreConfigRef, BASE(EntityRef) FIELDS(cooldownTask, showTask))

} // namespace Kvd::NetPromoterScore::Reference

namespace Kvd::SkillSurvey::Reference {

DESCRIBE(SkillSurveyConfigRef, BASE(EntityRef) FIELDS(enabled))

} // namespace Kvd::SkillSurvey::Reference
