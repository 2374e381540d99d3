#pragma once
#include "Records/Features.h"
#include "Records/Inventory.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Features::PlayerLevel::Reference {

struct PlayerLevelRef : EntityRef {
    int32_t orderN = 0;
    int32_t requiredExp = 0;
    InventoryRewards rewards;
};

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
    int32_t rarityStarts = 0;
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
    int32_t maxNicknameLength = 0;
    int32_t minNicknameLength = 0;
    int32_t newNicknameLength = 0;
    String newNicknameSimbols;
    List<Ref<PlayerNicknameChangeIterationRef>> nicknameChangeIterations;
    String nicknamePrefix;
    Ref<PendingScreenBlockerRef> pendingScreenBlockerRef;
};

struct PlayerNicknameChangeIterationRef : EntityRef {
    int32_t iterationIndex = 0;
    InventoryItemsPrice price;
    Ref<TimerTaskRef> unlockTask;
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
