#include "Records/RandomDrops.h"

#include "Types/Describe.h"

namespace Kvd::Features::Drop::Reference {

DESCRIBE(RandomDropCollectionRef,
    BASE(InventoryRef) FIELDS(dropItems, dropWeights, icon, increasedSuperiorGradeChance, itemToWeight,
        itemsInfoMatcherRefs, lidDescription, lidName, maxCount, minCount, pityCounterRefs, rarity))
DESCRIBE(RandomDropQueueRef,
    BASE(InventoryRef) FIELDS(chaseItemRefs, colorRef, dropCount, dropItems, dropWeights, exoticChaseItemRef, icon,
        lidDescription, lidInfoDescription, lidInfoTitle, lidName, popupBackImage, popupImage, rarity, resetTaskRef))
DESCRIBE(PityCounterRef, BASE(EntityRef) FIELDS(limit, matchers, pityCount))
DESCRIBE(PityCounterMatcherBaseRef, BASE(EntityRef))
DESCRIBE(EquipmentGradePityCounterMatcherRef, BASE(PityCounterMatcherBaseRef) FIELDS(grade))
DESCRIBE(EquipmentRarityPityCounterMatcherRef, BASE(PityCounterMatcherBaseRef) FIELDS(rarity))
DESCRIBE(InventoryItemPityCounterMatcherRef, BASE(PityCounterMatcherBaseRef) FIELDS(itemRef))

} // namespace Kvd::Features::Drop::Reference
