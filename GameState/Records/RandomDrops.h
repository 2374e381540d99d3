#pragma once
#include "Records/Inventory.h"

namespace Kvd::Features::Drop::Reference {

struct RandomDropCollectionRef : InventoryRef {
    List<Ref<InventoryRef>> dropItems;
    List<int32_t> dropWeights;
    String icon;
    bool increasedSuperiorGradeChance = false;
    Map<Ref<InventoryRef>, int32_t> itemToWeight;
    List<Ref<PityCounterMatcherBaseRef>> itemsInfoMatcherRefs;
    LocalizedStringId lidDescription;
    LocalizedStringId lidName;
    int32_t maxCount = 0;
    int32_t minCount = 0;
    List<Ref<PityCounterRef>> pityCounterRefs;
    Ref<EquipmentRarityGroupRef> rarity;
};

struct RandomDropQueueRef : InventoryRef {
    List<Ref<InventoryRef>> chaseItemRefs;
    Ref<ColorRef> colorRef;
    List<int64_t> dropCount;
    List<Ref<InventoryRef>> dropItems;
    List<int32_t> dropWeights;
    Ref<InventoryRef> exoticChaseItemRef;
    String icon;
    LocalizedStringId lidDescription;
    LocalizedStringId lidInfoDescription;
    LocalizedStringId lidInfoTitle;
    LocalizedStringId lidName;
    String popupBackImage;
    String popupImage;
    Ref<EquipmentRarityGroupRef> rarity;
    Ref<TaskRef> resetTaskRef;
};

struct PityCounterRef : EntityRef {
    int32_t limit = 0;
    List<Ref<PityCounterMatcherBaseRef>> matchers;
    int32_t pityCount = 0;
};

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
