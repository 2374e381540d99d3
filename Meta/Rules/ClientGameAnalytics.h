#pragma once
#include "Records/Prices.h"
#include "Rules/GameAnalytics.h"

namespace Kvd::Analytics {

// What is reported on the player's side: all that rules tell, and what screens do. This one tells nobody.
class IClientGameAnalytics : public IGameAnalytics {
public:
    // The player sees something that costs an advert.
    virtual void LogAdOffer(Ref<PriceBaseRef>) {}
    // The rating is 0 when the player gave none.
    virtual void LogNetPromoterScore(int32_t) {}
    // The result of the run with this id was paid.
    virtual void LogRunItemsReceived(const String&, GameplayType, const InventoryRewards&) {}
};

} // namespace Kvd::Analytics

using Kvd::Analytics::IClientGameAnalytics;
