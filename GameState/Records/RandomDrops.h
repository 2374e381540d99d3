#pragma once
#include "Records/Forward/Conditions.h"
#include "Records/Inventory.h"

namespace Kvd::Features::Drop::Reference {

// A box: gives some of its items by chance, maybe one several times.
struct RandomDropCollectionRef : InventoryRef {
    List<Ref<InventoryRef>> dropItems;
    List<int32_t> dropWeights; // one for each item
    String icon;
    bool increasedSuperiorGradeChance = false;
    Map<Ref<InventoryRef>, int32_t> itemToWeight; // weights of dropItems by item
    List<Ref<PityCounterMatcherBaseRef>> itemsInfoMatcherRefs;
    LocalizedStringId lidDescription;
    LocalizedStringId lidName;
    int32_t maxCount = 0; // most items in a box
    int32_t minCount = 0;
    List<Ref<PityCounterRef>> pityCounterRefs; // the first one counts before the others
    Ref<EquipmentRarityGroupRef> rarity;
};

// A box that gives each of its items once before any comes again.
struct RandomDropQueueRef : InventoryRef {
    List<Ref<InventoryRef>> chaseItemRefs;
    Ref<ColorRef> colorRef;
    List<int64_t> dropCount; // one for each item
    List<Ref<InventoryRef>> dropItems;
    List<int32_t> dropWeights; // one for each item
    Ref<InventoryRef> exoticChaseItemRef;
    String icon;
    LocalizedStringId lidDescription;
    LocalizedStringId lidInfoDescription;
    LocalizedStringId lidInfoTitle;
    LocalizedStringId lidName;
    String popupBackImage; // not used
    String popupImage;     // not used
    Ref<EquipmentRarityGroupRef> rarity;
    Ref<TaskRef> resetTaskRef; // runs from the first item on; when it completes, all can come again
};

// The player gets what he waits for after so many boxes at the latest.
struct PityCounterRef : EntityRef {
    int32_t limit = 0;                             // how often; 0 is always
    List<Ref<PityCounterMatcherBaseRef>> matchers; // all of them must match
    int32_t pityCount = 0;
};

// Decides whether an item is what the player waits for.
struct PityCounterMatcherBaseRef : EntityRef {

protected:
    PityCounterMatcherBaseRef() = default;
};

struct EquipmentGradePityCounterMatcherRef : PityCounterMatcherBaseRef {
    Ref<EquipmentItemGradeRef> grade;
};

struct EquipmentRarityPityCounterMatcherRef : PityCounterMatcherBaseRef {
    Ref<EquipmentRarityGroupRef> rarity;
};

struct InventoryItemPityCounterMatcherRef : PityCounterMatcherBaseRef {
    Ref<InventoryRef> itemRef;
};

} // namespace Kvd::Features::Drop::Reference
