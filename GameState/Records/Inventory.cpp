/*
 * Describes the base of all items that can be given or counted, two items that stand for other
 * rewards, and the tokens with the items that prolong them.
 */
#include "Records/Inventory.h"

#include "Types/Describe.h"

namespace Kvd::Inventory::Reference {

// The constructor of InventoryRef is protected, so only records derived from it can be created.
DESCRIBE(InventoryRef, BASE(EntityRef) FIELDS(retrievePlaces))

} // namespace Kvd::Inventory::Reference

namespace Portable::Reference {

DESCRIBE(SimpleDropRef, BASE(InventoryRef) FIELDS(count, item))
DESCRIBE(EvaluableRewardRef, BASE(InventoryRef) FIELDS(rewards))

} // namespace Portable::Reference

namespace Kvd::Features::PersistentToken::Reference {

DESCRIBE(PersistentTokenRef, BASE(EntityRef) FIELDS(expirationWarnDuration))
DESCRIBE(PersistentTokenItemRef,
    BASE(InventoryRef) FIELDS(description, duration, durationName, icon, isInfinite, name, tokenRef))

} // namespace Kvd::Features::PersistentToken::Reference
