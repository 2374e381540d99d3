#include "Shell/Items/PersistentTokenViewModel.h"

#include "Records/Inventory.h"

namespace Kvd::Features::PersistentToken::Presentation {

DESCRIBE(PersistentTokenViewModel,
    PROPERTIES(timeToExpire, persistentTokenId, isActive, isInfinite, isExpirationWarning, expireTime, tokenRef)
        IMMUTABLE(persistentTokenId, tokenRef) VOLATILE(timeToExpire, isActive, isExpirationWarning))
DESCRIBE(PersistentTokenItemRefViewModel, BASE(IInventoryItemViewModel) PROPERTIES(persistentTokenItemRef, tokenId)
                                              IMMUTABLE(persistentTokenItemRef, tokenId))

static const Inventory::Presentation::ShowsItems<PersistentTokenItemRef, PersistentTokenItemRefViewModel>
    persistentTokenItems;

TimeSpan PersistentTokenViewModel::timeToExpire() const {
    return isActive() && !isInfinite() ? expireTime() - _meta->rules.utcTime() : TimeSpan();
}

PersistentTokenItemRefViewModel::PersistentTokenItemRefViewModel(
    Ref<PersistentTokenItemRef> item, std::shared_ptr<MetaModel> meta)
    : persistentTokenItemRef(item), tokenId(std::make_shared<PersistentTokenViewModel>(
                                        meta->rules.Get<PersistentTokenRules>().GetTokenId(item), meta)) {}

Ref<InventoryRef> PersistentTokenItemRefViewModel::inventoryRef() const { return persistentTokenItemRef; }

} // namespace Kvd::Features::PersistentToken::Presentation
