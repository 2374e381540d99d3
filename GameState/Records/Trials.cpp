#include "Records/Trials.h"

#include "Types/Describe.h"

namespace Kvd::Features::Trials::Reference {

DESCRIBE(TrialsFeatureConfigRef, BASE(LockableFeatureConfigRef) FIELDS(activeChapters, analyticsCurrency, dlcGate,
                                     lidAutoClaimExpired, lidCompletePreviousSectorHint, lidFeatureLocked,
                                     lidSectorClaimRewardsTitle, storeCategoryRef, trialsUpdateWindow))
DESCRIBE(TrialsChapterRef, BASE(EntityRef) FIELDS(daysSectorsUpdatePeriod, lidLockedMessage, lidTitle,
                               sectorCollections, unlockCondition, updateTask))
DESCRIBE(TrialsSectorCollectionRef, BASE(EntityRef) FIELDS(sectors))
DESCRIBE(TrialsSectorRef, BASE(EntityRef) FIELDS(adsRevive, allAbilitiesForAds, commonRevive, environmentMode,
                              gameplayPrice, isGameplayEnabled, lidTitle, mutators, prefabPath, regionRef,
                              rerollAbilitiesLimit, rewards, subscriptionRevive, superRevive))

} // namespace Kvd::Features::Trials::Reference
