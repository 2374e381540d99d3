/*
 * Describes what a match can drop and the counters that decide when. A DropCounterRef takes its
 * trigger weights from a preset and holds the drops that it can give. Drops build on DropItemRef,
 * and those that lie there to be picked up mostly on VisualDropItemRef.
 */
#include "Records/Drops.h"

#include "Types/Describe.h"

namespace Portable::Reference::Gameplay::DropCounters {

// Has the same values as DropCounterSaveRule but is a separate type: this one is about the drop,
// the other about the counter.
DESCRIBE(DropItemSaveRule, VALUES(NotSaved, SaveOnWin, AlwaysSave))

DESCRIBE(DropItemRef, BASE(EntityRef) FIELDS(saveRule))
DESCRIBE(VisualDropItemRef, BASE(DropItemRef) FIELDS(dropItemPrefabPath, hideVisuals, lootTakeSFX, velocityMultiplier))
DESCRIBE(AbilitiesDropItemRef, BASE(VisualDropItemRef) FIELDS(abilityTagRef))
DESCRIBE(AmmoDropItemRef, BASE(VisualDropItemRef) FIELDS(ammoRef, amountPercent))
DESCRIBE(InventoryDropItemRef, BASE(VisualDropItemRef) FIELDS(item, rarityRef))
DESCRIBE(MasteryDropItemRef, BASE(VisualDropItemRef) FIELDS(masteryAmount))
DESCRIBE(GameplayVisualDropItemRef, BASE(VisualDropItemRef))
DESCRIBE(MedKitItemRef, BASE(DropItemRef) FIELDS(medicineDelay, medicineDistanceTaking, medicineDropVFX,
                            medicineEffectDelay, medicineEffectStrength, medicineSFX))
DESCRIBE(WeaponDropItemRef, BASE(DropItemRef) FIELDS(possibleWeaponVariantItems, rarityRef, weaponGroupRef))
DESCRIBE(WeaponVariantDropItemRef, BASE(DropItemRef) FIELDS(weaponRef))
DESCRIBE(WeighedGameplayDropItemRef, BASE(DropItemRef) FIELDS(dropItemToWeight, dropItems, weights))
DESCRIBE(EquipmentDropRarityRef, BASE(EntityRef) FIELDS(colorFx, colorOutline))

} // namespace Portable::Reference::Gameplay::DropCounters

namespace Kvd::Features::Gameplay::WeaponsRoom::Meta::Reference {

// Reaches its drops through a single weighted record from the namespace above.
DESCRIBE(RoomItemsDropRef, BASE(EntityRef) FIELDS(count, dropItems))

} // namespace Kvd::Features::Gameplay::WeaponsRoom::Meta::Reference

namespace Portable::Reference {

// With a starting value of 10 and a trigger weight of 2.5, the fourth trigger brings the counter
// to zero. Weights are found by the trigger's id, so the counter types at the end need no fields.
DESCRIBE(DropCounterSaveRule, VALUES(NotSaved, SaveOnWin, AlwaysSave))

DESCRIBE(DropCounterRef, BASE(EntityRef) FIELDS(activationCount, enabled, gameplayType, parsedRewards, regionMax,
                             regionMin, rewardQuantity, rewardWeights, rewards, rollQuantityMax, rollQuantityMin,
                             roomMax, roomMin, saveRule, startingValueMax, startingValueMin, tag, triggersPreset))
DESCRIBE(TriggerWeightsPresetRef, BASE(EntityRef) FIELDS(triggerWeights))
DESCRIBE(AllBossesKilledCounterRef, BASE(EntityRef))
DESCRIBE(TotalMobsKillCounterRef, BASE(EntityRef))
DESCRIBE(TutorialMobKillCounterRef, BASE(EntityRef))

} // namespace Portable::Reference
