#pragma once
#include "Records/Prices.h"
#include "Rules/GameAnalytics.h"

namespace Kvd::Analytics {

// The client's analytics: the events of rules and those of screens. This base class ignores them.
class IClientGameAnalytics : public IGameAnalytics {
public:
    // Logs that an offer paid by an advert was shown.
    virtual void LogAdOffer(Ref<PriceBaseRef>) {}
    // The rating is 0 when the player gave none.
    virtual void LogNetPromoterScore(int32_t) {}
    // The result of the run with this id was paid.
    virtual void LogRunItemsReceived(const String&, GameplayType, const InventoryRewards&) {}
};

} // namespace Kvd::Analytics

using Kvd::Analytics::IClientGameAnalytics;
