#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Forward/Game.h"
#include "Records/Forward/Items.h"
#include "Records/Forward/Rooms.h"

namespace Portable::Reference::Gameplay::DropCounters {

enum class DropItemSaveRule : int32_t { NotSaved, SaveOnWin, AlwaysSave };

// Something that a match can drop.
struct DropItemRef : EntityRef {
    DropItemSaveRule saveRule{}; // whether it counts in the run's result
};

// A drop that lies there until the player takes it.
struct VisualDropItemRef : DropItemRef {
    String dropItemPrefabPath;
    bool hideVisuals = false;
    SoundAssetId lootTakeSFX;
    float velocityMultiplier = 0;

protected:
    VisualDropItemRef() = default;
};

struct AbilitiesDropItemRef : VisualDropItemRef {
    Ref<AbilityTagRef> abilityTagRef;
};

struct AmmoDropItemRef : VisualDropItemRef {
    Ref<AmmoRef> ammoRef;
    float amountPercent = 0; // ammunition in percent of the most that the player can carry
};

struct InventoryDropItemRef : VisualDropItemRef {
    Ref<InventoryRef> item;
    Ref<EquipmentDropRarityRef> rarityRef;
};

struct MasteryDropItemRef : VisualDropItemRef {
    int32_t masteryAmount = 0;
};

// Not used by the game.
struct GameplayVisualDropItemRef : VisualDropItemRef {};

struct MedKitItemRef : DropItemRef {
    float medicineDelay = 0; // in seconds, before it can be taken
    float medicineDistanceTaking = 0;
    String medicineDropVFX;
    float medicineEffectDelay = 0;
    int32_t medicineEffectStrength = 0; // healing in percent of the most health that the player can have
    SoundAssetId medicineSFX;
};

// A weapon of a group and rarity; its skin decides on the variant.
struct WeaponDropItemRef : DropItemRef {
    Map<Ref<WeaponSkinRef>, Ref<WeaponVariantDropItemRef>> possibleWeaponVariantItems;
    Ref<WeaponRarityRef> rarityRef;
    Ref<WeaponGroupRef> weaponGroupRef;
};

struct WeaponVariantDropItemRef : DropItemRef {
    Ref<WeaponRef> weaponRef;
};

// Drops of which one is drawn.
struct WeighedGameplayDropItemRef : DropItemRef {
    Map<Ref<DropItemRef>, int32_t> dropItemToWeight;
    List<Ref<DropItemRef>> dropItems;
    List<int32_t> weights; // one for each item
};

struct EquipmentDropRarityRef : EntityRef {
    Ref<ColorRef> colorFx;
    Ref<ColorRef> colorOutline;
};

} // namespace Portable::Reference::Gameplay::DropCounters

namespace Kvd::Features::Gameplay::WeaponsRoom::Meta::Reference {

// What lies in a weapons room.
struct RoomItemsDropRef : EntityRef {
    int32_t count = 0;
    Ref<WeighedGameplayDropItemRef> dropItems;
};

} // namespace Kvd::Features::Gameplay::WeaponsRoom::Meta::Reference

namespace Portable::Reference {

enum class DropCounterSaveRule : int32_t { NotSaved, SaveOnWin, AlwaysSave };

// Goes down with each trigger. At zero it rolls drops and starts again.
struct DropCounterRef : EntityRef {
    int32_t activationCount = 0; // how often at most; 0 is no limit
    bool enabled = false;
    GameplayType gameplayType{};
    List<Ref<DropItemRef>> parsedRewards;
    Ref<RegionRef> regionMax; // the last region, with its last room
    Ref<RegionRef> regionMin; // the first region, with its first room
    int32_t rewardQuantity = 0;
    List<Decimal> rewardWeights; // one for each drop
    String rewards;              // parsedRewards as text
    int32_t rollQuantityMax = 0; // drops at a time, inclusive
    int32_t rollQuantityMin = 0;
    int32_t roomMax = 0;
    int32_t roomMin = 0;
    DropCounterSaveRule saveRule{}; // whether it lasts beyond the run
    int32_t startingValueMax = 0;   // inclusive
    int32_t startingValueMin = 0;
    String tag; // name by which modifiers change the weights of its triggers
    Ref<TriggerWeightsPresetRef> triggersPreset;
};

// How far each trigger moves a drop counter.
struct TriggerWeightsPresetRef : EntityRef {
    Map<EntityRefId, Decimal> triggerWeights; // by the trigger's id
};

// Triggered when the last boss of a room dies.
struct AllBossesKilledCounterRef : EntityRef {};

// Triggered by every bot that is killed.
struct TotalMobsKillCounterRef : EntityRef {};

// Triggered when the tutorial drops its item.
struct TutorialMobKillCounterRef : EntityRef {};

} // namespace Portable::Reference
