#pragma once
#include "Current/InventoryReports.h"
#include "Records/GameConfig.h"
#include "Screens/Store/StoreViewModelProvider.h"
#include "Store/StorePendingRewardsRules.h"

namespace Kvd::Store::Model {

// Shows what a purchase has given: by the draw from a queue box, then as a box that opens, as a subscription's
// benefits, or in the reward window.
class StoreRewardsProcessor final : public IDisposable {
public:
    StoreRewardsProcessor(
        std::shared_ptr<MetaModel> meta, std::shared_ptr<StoreViewModelProvider> windows, OwnScope scope)
        : _meta(std::move(meta)), _windows(std::move(windows)), _scope(scope) {}
    void Dispose() override { _tasks.End(); }

    // Lets the open window of a queue box show which prize was drawn. Completes at once for any other product.
    Async<> PresentDraw(std::optional<StoreProductId> productId, Ref<StoreProductRef> product);
    // Finishes when the player has dismissed it. The product and its id may be none.
    Async<> ProcessStoreRewards(std::optional<StoreProductId> productId, Ref<StoreProductRef> product,
        InventoryGiveReport report, StorePendingRewardSource source);

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    const StoreSettingsRef& Settings() const { return *_meta->rules.configRef.storeSettings; }
    bool IsMysteryBox(const StoreProductRef& product) const {
        return product.categoryRef && product.categoryRef == Settings().mysteryBoxCategoryRef;
    }
    LocalizedStringId GetRewardCaption(Ref<StoreProductRef> product, StorePendingRewardSource source) const;

    const std::shared_ptr<MetaModel> _meta;
    const std::shared_ptr<StoreViewModelProvider> _windows;
    const OwnScope _scope;
    mutable TaskScope _tasks;
};

} // namespace Kvd::Store::Model
