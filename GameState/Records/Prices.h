#pragma once
#include "Records/Forward/Game.h"
#include "Records/Forward/Store.h"
#include "Records/InventoryRewards.h"

namespace Portable::Reference {

enum class BuyButtonType : int32_t { Default, Gold };

struct PriceBaseRef : EntityRef {
    BuyButtonType buttonType{};

protected:
    PriceBaseRef() = default;
};

struct FreePriceRef : PriceBaseRef {};

struct OfferwallPriceRef : PriceBaseRef {};

struct AdsPriceRef : PriceBaseRef {
    Ref<AdPlacementRef> placementRef;
};

// Costs real money.
struct IapPriceRef : PriceBaseRef {
    Ref<IapRef> iapRef;
};

struct InventoryPriceRef : PriceBaseRef {
    InventoryItemsPrice inventoryPrice;
    Ref<EntitySorterRef> itemsSorterRef;
};

} // namespace Portable::Reference

namespace Kvd::Features::Bank::Reference {

// Something for real money.
struct IapRefBase : EntityRef {
    int64_t defaultPriceMils = 0; // in thousandths of the currency
    String productId;             // in the platform's own store

protected:
    IapRefBase() = default;
};

struct IapRef : IapRefBase {};

} // namespace Kvd::Features::Bank::Reference
