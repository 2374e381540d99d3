#pragma once
#include "Rules/Currencies/CurrencyRules.h"
#include "Shell/Items/InventoryItemViewModels.h"

namespace Kvd::Currency::Presentation {

// How much the player has of a currency, and when more of it comes back.
class CurrencyViewModel final : public IInventoryItemViewModel {
public:
    CurrencyViewModel(Ref<CurrencyRef> currency, std::shared_ptr<MetaModel> meta)
        : currencyRef(currency), _meta(std::move(meta)), _rules(_meta->rules.Get<CurrencyRules>()) {}

    int32_t version() const override { return _meta->version(); }
    Ref<InventoryRef> inventoryRef() const override { return currencyRef; }

    // Colour of the currency, written as on web pages.
    String color() const;
    int64_t quantity() const { return _rules.GetQuantity(currencyRef); }
    int64_t limit() const { return _rules.GetLimit(currencyRef); }
    bool isRecoverTimerActive() const;
    TimeSpan timeUntilNextRecover() const { return _rules.GetTimeUntilNextRecover(currencyRef); }

    const Ref<CurrencyRef> currencyRef;

private:
    std::shared_ptr<MetaModel> _meta;
    const CurrencyRules& _rules;
};
DESCRIBED(CurrencyViewModel)

} // namespace Kvd::Currency::Presentation

using Kvd::Currency::Presentation::CurrencyViewModel;
