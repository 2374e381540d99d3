#pragma once
#include "Current/Advertising.h"
#include "Rules/PlayRules.h"

namespace Kvd::CurrencyForAds::Rules {

// Lets the player watch an advert for a chosen amount of a currency. The amount is noted first; the advert's product
// then pays it out.
class CurrencyForAdsRules {
public:
    explicit CurrencyForAdsRules(PlayRules& rules);

    std::optional<StoreProductId> GetAdProductId() const;
    bool CanPurchase(Ref<CurrencyRef> currency, int64_t count) const;

    // Replaces an open transaction. Throws unless `CanPurchase`.
    void StartPurchase(Ref<CurrencyRef> currency, int64_t count);

private:
    void PayOut(InventoryGiveReporter& reporter);

    PlayRules& _rules;
    Tracked<CurrencyForAdsState> _state;
};

} // namespace Kvd::CurrencyForAds::Rules

using Kvd::CurrencyForAds::Rules::CurrencyForAdsRules;
