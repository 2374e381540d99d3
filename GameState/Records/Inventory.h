#pragma once
#include "Records/Forward.h"
#include "Reference/Expressions.h"

namespace Kvd::Inventory::Reference {

struct InventoryRef : EntityRef {
    List<Ref<ItemRetrievePlaceRef>> retrievePlaces;

protected:
    InventoryRef() = default;
};

} // namespace Kvd::Inventory::Reference

namespace Portable::Reference {

struct SimpleDropRef : InventoryRef {
    int64_t count = 0;
    Ref<InventoryRef> item;
};

struct EvaluableRewardRef : InventoryRef {
    RewardsExpression rewards;
};

} // namespace Portable::Reference

namespace Kvd::Features::PersistentToken::Reference {

struct PersistentTokenRef : EntityRef {
    TimeSpan expirationWarnDuration;
};

struct PersistentTokenItemRef : InventoryRef {
    LocalizedStringId description;
    TimeSpan duration;
    LocalizedStringId durationName;
    String icon;
    bool isInfinite = false;
    LocalizedStringId name;
    Ref<PersistentTokenRef> tokenRef;
};

} // namespace Kvd::Features::PersistentToken::Reference
