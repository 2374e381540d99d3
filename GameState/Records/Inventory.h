#pragma once
#include "Records/Forward/Game.h"
#include "Records/Forward/Items.h"
#include "Reference/Expressions.h"

namespace Kvd::Inventory::Reference {

// Whatever can be given, taken and counted.
struct InventoryRef : EntityRef {
    List<Ref<ItemRetrievePlaceRef>> retrievePlaces; // where the player can get it

protected:
    InventoryRef() = default;
};

} // namespace Kvd::Inventory::Reference

namespace Portable::Reference {

// Gives another item.
struct SimpleDropRef : InventoryRef {
    int64_t count = 0;
    Ref<InventoryRef> item;
};

// Gives what its formulas say, for each one given.
struct EvaluableRewardRef : InventoryRef {
    RewardsExpression rewards;
};

} // namespace Portable::Reference

namespace Kvd::Features::PersistentToken::Reference {

// Something that the player has for a time or for good.
struct PersistentTokenRef : EntityRef {
    TimeSpan expirationWarnDuration; // time before the end in which the player is warned
};

// Prolongs a token.
struct PersistentTokenItemRef : InventoryRef {
    LocalizedStringId description;
    TimeSpan duration; // time that each one given adds
    LocalizedStringId durationName;
    String icon;
    bool isInfinite = false; // the token never expires
    LocalizedStringId name;
    Ref<PersistentTokenRef> tokenRef;
};

} // namespace Kvd::Features::PersistentToken::Reference
