#pragma once
#include "Records/Features.h"
#include "Records/Inventory.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Features::PlayerLevel::Reference {

struct PlayerLevelRef : EntityRef {
    int32_t orderN = 0;      // lowest first
    int32_t requiredExp = 0; // experience since the start of the game with which the level is reached
    InventoryRewards rewards;
};

// Experience of the player.
struct PlayerExpRef : InventoryRef {
    String icon;
    LocalizedStringId locDescription;
    LocalizedStringId locName;
    Ref<PlayerExpRarityRef> rarity;
};

struct PlayerExpRarityRef : EntityRef {
    Ref<ColorRef> color;
    Ref<ColorRef> mysteryBoxBackgroundEffectColor;
    Ref<ColorRef> mysteryBoxBackgroundMainColor;
    int32_t rarityStarts = 0; // more stars are rarer
    Ref<ColorRef> rewardBackgroundColor;
    Ref<ColorRef> rewardTitleColor;
};

} // namespace Kvd::Features::PlayerLevel::Reference

namespace Kvd::Features::PlayerNickname::Reference {

struct PlayerNicknameConfigRef : EntityRef {
    LocalizedStringId InsufficientFundsLid;
    LocalizedStringId LockedByChangeIterationTaskLid;
    LocalizedStringId NicknameAlreadyTakenLid;
    LocalizedStringId NicknameContainsInvalidCharsLid;
    LocalizedStringId NicknameEmptyLid;
    LocalizedStringId NicknameIsTooLongLid;
    LocalizedStringId NicknameIsTooShortLid;
    LocalizedStringId NoChangesLid;
    LocalizedStringId ProfanityFilterFailedLid;
    LocalizedStringId SuccessLid;
    String allowedNicknameSimbols;
    bool autoUppercaseOnInput = false;
    int32_t maxNicknameLength = 0; // 0 is no limit
    int32_t minNicknameLength = 0; // 0 is no limit
    int32_t newNicknameLength = 0; // length of a name that the game makes, with its prefix
    String newNicknameSimbols;
    List<Ref<PlayerNicknameChangeIterationRef>> nicknameChangeIterations; // the last one serves for all later changes
    String nicknamePrefix;
    Ref<PendingScreenBlockerRef> pendingScreenBlockerRef;
};

// What one change of the name costs.
struct PlayerNicknameChangeIterationRef : EntityRef {
    int32_t iterationIndex = 0;
    InventoryItemsPrice price;
    Ref<TimerTaskRef> unlockTask; // until it completes, the name stays
};

} // namespace Kvd::Features::PlayerNickname::Reference

namespace Kvd::Features::PlayerProfile::Reference {

struct PlayerProfileConfigRef : LockableFeatureConfigRef {
    LocalizedStringId featureUnavailableErrorLid;
    LocalizedStringId lockedHintLid;
    Ref<PendingScreenBlockerRef> pendingScreenBlockerRef;
    LocalizedStringId playerNotFoundErrorLid;
};

} // namespace Kvd::Features::PlayerProfile::Reference
