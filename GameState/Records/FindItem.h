#pragma once
#include "Records/Forward/Game.h"
#include "Records/Forward/Store.h"

namespace Kvd::FindItem::Reference {

struct FindItemConfigRef : EntityRef {
    LocalizedStringId findInTitle;
    LocalizedStringId missingItemsTitle;
};

// Where the player can get an item.
struct ItemRetrievePlaceRef : EntityRef {
    String buttonIcon; // empty for none
    LocalizedStringId descriptionLid;
    LocalizedStringId gotoButtonLid;
    LocalizedStringId hintLid;
    String icon;
    LocalizedStringId lockedHintLid;
    LocalizedStringId nameLid;
    LocalizedStringId outOfStockButtonLid;
    LocalizedStringId outOfStockHintLid;
};

struct ItemRetrievePlaceAfkRewardsRef : ItemRetrievePlaceRef {};

struct ItemRetrievePlaceBankRef : ItemRetrievePlaceRef {};

struct ItemRetrievePlaceBattlePassRef : ItemRetrievePlaceRef {};

struct ItemRetrievePlaceCampaignActRewardBoxRef : ItemRetrievePlaceRef {};

struct ItemRetrievePlaceChallengesRef : ItemRetrievePlaceRef {};

struct ItemRetrievePlaceCurrencyForAdsRef : ItemRetrievePlaceRef {
    Ref<::CurrencyForAdsConfigRef> CurrencyForAdsConfigRef;
};

struct ItemRetrievePlaceDailyDealsRef : ItemRetrievePlaceRef {};

struct ItemRetrievePlaceExchangeEventOffersRef : ItemRetrievePlaceRef {};

struct ItemRetrievePlaceExchangeEventTasksRef : ItemRetrievePlaceRef {};

struct ItemRetrievePlaceHordeEventRef : ItemRetrievePlaceRef {};

struct ItemRetrievePlaceMysteryBoxesRef : ItemRetrievePlaceRef {};

struct ItemRetrievePlaceOffersRef : ItemRetrievePlaceRef {};

struct ItemRetrievePlaceQuestsRef : ItemRetrievePlaceRef {};

struct ItemRetrievePlaceQueueBoxesRef : ItemRetrievePlaceRef {};

struct ItemRetrievePlaceTrialsRef : ItemRetrievePlaceRef {};

} // namespace Kvd::FindItem::Reference
