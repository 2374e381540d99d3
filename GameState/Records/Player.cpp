/*
 * Describes the records about the player: levels and experience, the rules and messages for
 * changing a nickname, and the profile. The configurations hold a message for each way a request
 * can end, so a new outcome needs a new field in the struct and in the list.
 */
#include "Records/Player.h"

#include "Types/Describe.h"

namespace Kvd::Features::PlayerLevel::Reference {

// PlayerExpRef is based on InventoryRef, so experience can stand in rewards like any other item.
DESCRIBE(PlayerLevelRef, BASE(EntityRef) FIELDS(orderN, requiredExp, rewards))
DESCRIBE(PlayerExpRef, BASE(InventoryRef) FIELDS(icon, locDescription, locName, rarity))
DESCRIBE(PlayerExpRarityRef, BASE(EntityRef) FIELDS(color, mysteryBoxBackgroundEffectColor,
                                 mysteryBoxBackgroundMainColor, rarityStarts, rewardBackgroundColor, rewardTitleColor))

} // namespace Kvd::Features::PlayerLevel::Reference

namespace Kvd::Features::PlayerNickname::Reference {

// Names that begin with a capital come first because the sorting goes by character code.
DESCRIBE(PlayerNicknameConfigRef,
    BASE(EntityRef) FIELDS(InsufficientFundsLid, LockedByChangeIterationTaskLid, NicknameAlreadyTakenLid,
        NicknameContainsInvalidCharsLid, NicknameEmptyLid, NicknameIsTooLongLid, NicknameIsTooShortLid, NoChangesLid,
        ProfanityFilterFailedLid, SuccessLid, allowedNicknameSimbols, autoUppercaseOnInput, maxNicknameLength,
        minNicknameLength, newNicknameLength, newNicknameSimbols, nicknameChangeIterations, nicknamePrefix,
        pendingScreenBlockerRef))
DESCRIBE(PlayerNicknameChangeIterationRef, BASE(EntityRef) FIELDS(iterationIndex, price, unlockTask))

} // namespace Kvd::Features::PlayerNickname::Reference

namespace Kvd::Features::PlayerProfile::Reference {

// Based on LockableFeatureConfigRef rather than on EntityRef directly, so the fields of that class
// belong to this record too.
DESCRIBE(PlayerProfileConfigRef, BASE(LockableFeatureConfigRef) FIELDS(featureUnavailableErrorLid, lockedHintLid,
                                     pendingScreenBlockerRef, playerNotFoundErrorLid))

} // namespace Kvd::Features::PlayerProfile::Reference
