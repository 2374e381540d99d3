#include "CurrencyForAds/CurrencyForAdsRules.h"

#include "Advertising/AdShowRules.h"
#include "CurrencyForAds/CurrencyForAdsModel.h"
#include "Diagnostics/Log.h"
#include "Records/Advertising.h"
#include "Records/Currencies.h"
#include "Records/GameConfig.h"
#include "Records/Inventory.h"
#include "Rules/MetaFeature.h"
#include "Store/StoreCatalogRules.h"
#include "Text/Format.h"

namespace Kvd::CurrencyForAds::Rules {

static const MetaFeature<CurrencyForAdsRules, CurrencyForAdsModel> currencyForAdsFeature;

CurrencyForAdsRules::CurrencyForAdsRules(PlayRules& rules) : _rules(rules), _state(rules.state) {
    rules.inventory.Add<CurrencyForAdsItemRef>([this](const auto&, int64_t, auto& reporter) { PayOut(reporter); });
}

std::optional<StoreProductId> CurrencyForAdsRules::GetAdProductId() const {
    return _rules.Get<StoreCatalogRules>().GetStoreProductIdByRef(_rules.configRef.CurrencyForAdsConfigRef->product);
}

bool CurrencyForAdsRules::CanPurchase(Ref<CurrencyRef> currency, int64_t count) const {
    const auto& catalog = _rules.Get<StoreCatalogRules>();
    const int64_t* limit = _rules.configRef.CurrencyForAdsConfigRef->currencyLimits.Find(Ref<InventoryRef>(currency));
    const std::optional<StoreProductId> product = GetAdProductId();
    return limit && count <= *limit && product && catalog.IsAvailable(*product) && !catalog.IsDisabled(*product);
}

void CurrencyForAdsRules::StartPurchase(Ref<CurrencyRef> currency, int64_t count) {
    if (!CanPurchase(currency, count))
        throw InvalidOperationException(Format("Cannot purchase currency {0} count {1} for ads", currency->id, count));
    _state.Set(&CurrencyForAdsState::adsCountAtStart, _rules.Get<AdShowRules>().GetAdShowCount());
    _state.Set(&CurrencyForAdsState::rewards, std::make_shared<InventoryRewards>(currency, count));
}

// Pays only when an advert was counted since the transaction started.
void CurrencyForAdsRules::PayOut(InventoryGiveReporter& reporter) {
    const std::shared_ptr<InventoryRewards> rewards = _state->rewards;
    // The server may have refused the start alone. A failure here would come back at each start of the game.
    if (!rewards) return LOG(Warn, "An advert pays for nothing: no purchase has been started");
    if (_state->adsCountAtStart >= _rules.Get<AdShowRules>().GetAdShowCount()) return;
    _state.Set(&CurrencyForAdsState::rewards, nullptr);
    _rules.inventory.Give(*rewards, reporter);
}

} // namespace Kvd::CurrencyForAds::Rules
