#pragma once
#include "Current/Forward.h"
#include "DI/OwnScope.h"
#include "Tasks/Async.h"

namespace Kvd::Store::View {

// Takes the player to where a product is sold, and finishes when the window that it opened is closed. Throws for a
// product that the catalogue lacks.
Async<> LocateProduct(OwnScope scope, StoreProductId productId);

} // namespace Kvd::Store::View
