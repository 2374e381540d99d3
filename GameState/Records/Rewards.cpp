#include "Records/Rewards.h"

#include "Types/Describe.h"

namespace Portable::Rules::Analytics {

DESCRIBE(EcoSource,
    VALUES(Fuse, Upgrade, Gameplay, Disassemble, MysteryBox, LevelUp, Talent, Quest, Revive, Event_Revive, Interview,
        Discord, Hero_LevelUp, Store, StartGameplay, AfkReward, Iap, Ad, Conversion, BattlepassReward,
        PremiumBattlepassReward, DailyBonus, Hero_Evolution, Assembly, Event_Chest, PromoCode, Admin, Exchange_Event,
        Horde_Event, Unlock_Task, Common_Trials, Weekly_Trials, Quest_Region_Progress, Sub, Offerwall))

} // namespace Portable::Rules::Analytics

namespace Kvd::Features::ConditionRewards::Reference {

DESCRIBE(ConditionRewardsRef,
    BASE(EntityRef) FIELDS(analyticsEcoSource, analyticsSourceRef, conditionRef, isOneTime, rewards))

} // namespace Kvd::Features::ConditionRewards::Reference

namespace Kvd::Features::PromoCode::Reference {

DESCRIBE(PromoCodeFeatureConfigRef, BASE(EntityRef) FIELDS(lidExpired, lidInvalid, lidOutOfStock, lidSuccess,
                                        messageColorDefault, messageColorFail, messageColorSuccess))

} // namespace Kvd::Features::PromoCode::Reference

namespace Kvd::Features::GenericReward::Reference {

DESCRIBE(GenericRewardConfigRef, BASE(EntityRef) FIELDS(defaultBackgroundColor, defaultTitleColor))

} // namespace Kvd::Features::GenericReward::Reference

namespace Kvd::Features::MysteryBox::Reference {

DESCRIBE(MysteryBoxRewardWindowConfigRef,
    BASE(EntityRef) FIELDS(defaultMysteryBoxBackgroundEffectColor, defaultMysteryBoxBackgroundMainColor))

} // namespace Kvd::Features::MysteryBox::Reference
