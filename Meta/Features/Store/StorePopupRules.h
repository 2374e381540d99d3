#pragma once
#include "Current/Store.h"
#include "Rules/PlayRules.h"

namespace Kvd::Store::Rules {

enum class CanShowError : int32_t { None, ProductCooldown, LimitReached, ProductNotAvailable };
DESCRIBED(CanShowError)

// Limits how often offers pop up. Products of one group or catalogue may share a count and a cooldown.
class StorePopupRules final : public IUpdateRules {
public:
    explicit StorePopupRules(PlayRules& rules) : _rules(rules), _popups(rules.state), _common(rules.state) {}

    CanShowError GetCanShowError(StoreProductId productId) const;
    bool CanShowProduct(StoreProductId productId) const { return GetCanShowError(productId) == CanShowError::None; }
    // Returns whether the store-wide pause after a popup is running.
    bool IsAllProductsOnCooldown() const;

    void OnPopupShown(StoreProductId productId);

private:
    void Update() override;

    PlayRules& _rules;
    TrackedTable<StorePopupState> _popups;
    Tracked<StorePopupCommonState> _common;
};

} // namespace Kvd::Store::Rules

using Kvd::Store::Rules::CanShowError;
using Kvd::Store::Rules::StorePopupRules;
