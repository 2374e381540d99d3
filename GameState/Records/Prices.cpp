#include "Records/Prices.h"

#include "Types/Describe.h"

namespace Portable::Reference {

DESCRIBE(BuyButtonType, VALUES(Default, Gold))

DESCRIBE(PriceBaseRef, BASE(EntityRef) FIELDS(buttonType))
DESCRIBE(FreePriceRef, BASE(PriceBaseRef))
DESCRIBE(OfferwallPriceRef, BASE(PriceBaseRef))
DESCRIBE(AdsPriceRef, BASE(PriceBaseRef) FIELDS(placementRef))
DESCRIBE(IapPriceRef, BASE(PriceBaseRef) FIELDS(iapRef))
DESCRIBE(InventoryPriceRef, BASE(PriceBaseRef) FIELDS(inventoryPrice, itemsSorterRef))

} // namespace Portable::Reference

namespace Kvd::Features::Bank::Reference {

DESCRIBE(IapRefBase, BASE(EntityRef) FIELDS(defaultPriceMils, productId))
DESCRIBE(IapRef, BASE(IapRefBase))

} // namespace Kvd::Features::Bank::Reference
