/*
 * Decides whether a product's offer may pop up, and records each showing. Count and cooldown live
 * in a row whose key is the product, its group or its catalogue, so products with one key use up
 * the same limit. A showing also starts a store-wide pause, which GetCanShowError ignores and
 * IsAllProductsOnCooldown reports separately.
 */
#include "Store/StorePopupRules.h"

#include "Records/GameConfig.h"
#include "Records/Store.h"
#include "Rules/MetaFeature.h"
#include "Rules/Rows.h"
#include "Store/StoreCatalogRules.h"
#include "Store/StorePopupModel.h"

namespace Kvd::Store::Rules {

DESCRIBE(CanShowError, VALUES(None, ProductCooldown, LimitReached, ProductNotAvailable))

namespace {

const MetaFeature<StorePopupRules, StorePopupModel> storePopupFeature;

// A product without the group or catalogue that its category names is counted on its own.
Ref<StoreKeyRef> PopupKeyOf(Ref<StoreProductRef> product) {
    const auto orProduct = [&](Ref<StoreKeyRef> key) { return key ? key : product; };
    // A product without a category falls back to Default and is its own key.
    switch (product->categoryRef ? product->categoryRef->popupKeyType : StorePopupKeyType::Default) {
    case StorePopupKeyType::Default: return product;
    case StorePopupKeyType::Group: return orProduct(product->groupRef);
    case StorePopupKeyType::Catalog: return orProduct(product->catalogRef);
    }
    throw ArgumentOutOfRangeException("popupKeyType");
}

} // namespace

CanShowError StorePopupRules::GetCanShowError(StoreProductId productId) const {
    const Ref<StoreProductRef> product = _rules.Get<StoreCatalogRules>().GetProductRef(productId);
    if (!product) return CanShowError::ProductNotAvailable;
    const auto row = _popups.Find(&StorePopupState::keyRef, PopupKeyOf(product));
    // No row means no showing has been recorded since the last reset.
    if (!row) return CanShowError::None;
    // Tested before the cooldown, so a used-up limit is reported even while the cooldown runs.
    // With a limit of 3, the third showing blocks the next. The limit comes from the product asked
    // about, though the count may be shared.
    if (row->showCount >= product->visualRef->popupLimit) return CanShowError::LimitReached;
    return _rules.IsPaused(row->cooldownTill, product->visualRef->popupCooldown) ? CanShowError::ProductCooldown
                                                                                 : CanShowError::None;
}

bool StorePopupRules::IsAllProductsOnCooldown() const {
    return _rules.IsPaused(_common->cooldownTill, _rules.configRef.storeSettings->offerPopupPeriodTimeSpan);
}

void StorePopupRules::OnPopupShown(StoreProductId productId) {
    const Ref<StoreProductRef> product = _rules.Get<StoreCatalogRules>().GetProductRef(productId);
    const StoreProductVisualRef& visual = *product->visualRef;
    Tracked<StorePopupState> row = _popups.GetOrAdd(&StorePopupState::keyRef, PopupKeyOf(product));
    row.Set(&StorePopupState::cooldownTill, _rules.utcTime() + visual.popupCooldown);
    Increase(row, &StorePopupState::showCount);
    // Started once per row: later showings keep the existing task, so they don't postpone the
    // reset.
    if (visual.popupResetTaskRef && !row->resetTask)
        row.Set(&StorePopupState::resetTask, _rules.taskRules.Start(visual.popupResetTaskRef));
    _common.Set(&StorePopupCommonState::cooldownTill,
        _rules.utcTime() + _rules.configRef.storeSettings->offerPopupPeriodTimeSpan);
}

// Removing a row drops its count, cooldown and task together, so the next showing starts afresh
// from a new row.
void StorePopupRules::Update() {
    for (const auto& row : _popups.All())
        if (_rules.taskRules.IsCompleted(row->resetTask)) _popups.Remove(row.id());
}

} // namespace Kvd::Store::Rules
