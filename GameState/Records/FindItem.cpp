#include "Records/FindItem.h"

#include "Types/Describe.h"

namespace Kvd::FindItem::Reference {

DESCRIBE(FindItemConfigRef, BASE(EntityRef) FIELDS(findInTitle, missingItemsTitle))
DESCRIBE(ItemRetrievePlaceRef, BASE(EntityRef) FIELDS(buttonIcon, descriptionLid, gotoButtonLid, hintLid, icon,
                                   lockedHintLid, nameLid, outOfStockButtonLid, outOfStockHintLid))
DESCRIBE(ItemRetrievePlaceAfkRewardsRef, BASE(ItemRetrievePlaceRef))
DESCRIBE(ItemRetrievePlaceBankRef, BASE(ItemRetrievePlaceRef))
DESCRIBE(ItemRetrievePlaceBattlePassRef, BASE(ItemRetrievePlaceRef))
DESCRIBE(ItemRetrievePlaceCampaignActRewardBoxRef, BASE(ItemRetrievePlaceRef))
DESCRIBE(ItemRetrievePlaceChallengesRef, BASE(ItemRetrievePlaceRef))
DESCRIBE(ItemRetrievePlaceCurrencyForAdsRef, BASE(ItemRetrievePlaceRef) FIELDS(CurrencyForAdsConfigRef))
DESCRIBE(ItemRetrievePlaceDailyDealsRef, BASE(ItemRetrievePlaceRef))
DESCRIBE(ItemRetrievePlaceExchangeEventOffersRef, BASE(ItemRetrievePlaceRef))
DESCRIBE(ItemRetrievePlaceExchangeEventTasksRef, BASE(ItemRetrievePlaceRef))
DESCRIBE(ItemRetrievePlaceHordeEventRef, BASE(ItemRetrievePlaceRef))
DESCRIBE(ItemRetrievePlaceMysteryBoxesRef, BASE(ItemRetrievePlaceRef))
DESCRIBE(ItemRetrievePlaceOffersRef, BASE(ItemRetrievePlaceRef))
DESCRIBE(ItemRetrievePlaceQuestsRef, BASE(ItemRetrievePlaceRef))
DESCRIBE(ItemRetrievePlaceQueueBoxesRef, BASE(ItemRetrievePlaceRef))
DESCRIBE(ItemRetrievePlaceTrialsRef, BASE(ItemRetrievePlaceRef))

} // namespace Kvd::FindItem::Reference
