/*
 * Describes the records behind challenges to DESCRIBE, giving each struct's base and the fields it
 * adds. A ChallengeRef leads to its difficulties, and each difficulty leads to its regions and
 * mutator collections.
 */
#include "Records/Challenges.h"

#include "Types/Describe.h"

namespace Kvd::Challenge::Reference {

// A new mode has to be added here and in the header. Default comes first, so a MutatorRef that
// sets no mode has Default.
DESCRIBE(EnvironmentMode, VALUES(Default, Morning, Day, Evening, Night, Fog, Rain))

DESCRIBE(ChallengeRef, BASE(EntityRef) FIELDS(adsRevive, allAbilitiesForAds, buttonIcon, commonRevive, currency,
                           difficulties, expireTask, gameplayPrice, refreshItems, rerollAbilitiesLimit,
                           startConditionRef, subscriptionRevive, superRevive, tryCount))
DESCRIBE(ChallengeDifficultyRef, BASE(EntityRef) FIELDS(challengeRef, icon, lidTitle, mutatorCollections,
                                     negativeMutatorCount, openTask, order, regionRefs, rewards))
DESCRIBE(ChallengeFeatureConfigRef,
    BASE(LockableFeatureConfigRef) FIELDS(activeChallengeLimit, challengeExpiredWindow, dlcGate, killSwitch,
        lidChallengeClaimRewards, lidChallengeExpiredRewards, lidFeatureLocked, lidNoAnyChallengeActive))
DESCRIBE(MutatorRef,
    BASE(EntityRef) FIELDS(activeIcon, environmentMode, isPositive, lidDescription, modifiers, overrideWeaponRef))
DESCRIBE(MutatorCollectionRef, BASE(EntityRef) FIELDS(mutators))

} // namespace Kvd::Challenge::Reference

namespace Portable::Reference {

// This struct lives in another namespace than the difficulties that list it. If the first two of
// three regions have their condition met, the second is used.
DESCRIBE(ChallengeRegionRef, BASE(RegionRef) FIELDS(challengeElementalTags, enableCondition))

} // namespace Portable::Reference
