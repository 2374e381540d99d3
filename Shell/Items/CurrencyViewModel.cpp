#include "Shell/Items/CurrencyViewModel.h"

#include "Records/GameConfig.h"

namespace Kvd::Currency::Presentation {

DESCRIBE(CurrencyViewModel,
    BASE(IInventoryItemViewModel) PROPERTIES(currencyRef, color, quantity, limit, isRecoverTimerActive,
        timeUntilNextRecover) IMMUTABLE(currencyRef, color) VOLATILE(timeUntilNextRecover))

static const Inventory::Presentation::ShowsItems<CurrencyRef, CurrencyViewModel> currencyViewModelItems;

String CurrencyViewModel::color() const {
    const Ref<CurrencyRarityRef> rarity = currencyRef->rarity;
    return rarity && rarity->textColor ? rarity->textColor->codeHex : "#FFFFFF";
}

bool CurrencyViewModel::isRecoverTimerActive() const {
    return currencyRef->interval >= 1 && currencyRef->countPerInterval >= 1 && quantity() < limit();
}

} // namespace Kvd::Currency::Presentation
