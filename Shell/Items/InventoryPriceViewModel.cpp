#include "Shell/Items/InventoryPriceViewModel.h"

namespace Kvd::Inventory::Presentation {

DESCRIBE(InventoryPriceViewModel, PROPERTIES(items) IMMUTABLE(items))

} // namespace Kvd::Inventory::Presentation
