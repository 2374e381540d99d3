#pragma once
#include "Records/Forward.h"

namespace Portable::Reference::Gameplay::DropCounters {

enum class DropItemSaveRule : int32_t { NotSaved, SaveOnWin, AlwaysSave };

struct DropItemRef : EntityRef {
    DropItemSaveRule saveRule{};
};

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
    float amountPercent = 0;
};

struct InventoryDropItemRef : VisualDropItemRef {
    Ref<InventoryRef> item;
    Ref<EquipmentDropRarityRef> rarityRef;
};

struct MasteryDropItemRef : VisualDropItemRef {
    int32_t masteryAmount = 0;
};

struct GameplayVisualDropItemRef : VisualDropItemRef {};

struct MedKitItemRef : DropItemRef {
    float medicineDelay = 0;
    float medicineDistanceTaking = 0;
    String medicineDropVFX;
    float medicineEffectDelay = 0;
    int32_t medicineEffectStrength = 0;
    SoundAssetId medicineSFX;
};

struct WeaponDropItemRef : DropItemRef {
    Map<Ref<WeaponSkinRef>, Ref<WeaponVariantDropItemRef>> possibleWeaponVariantItems;
    Ref<WeaponRarityRef> rarityRef;
    Ref<WeaponGroupRef> weaponGroupRef;
};

struct WeaponVariantDropItemRef : DropItemRef {
    Ref<WeaponRef> weaponRef;
};

struct WeighedGameplayDropItemRef : DropItemRef {
    Map<Ref<DropItemRef>, int32_t> dropItemToWeight;
    List<Ref<DropItemRef>> dropItems;
    List<int32_t> weights;
};

struct EquipmentDropRarityRef : EntityRef {
    Ref<ColorRef> colorFx;
    Ref<ColorRef> colorOutline;
};

} // namespace Portable::Reference::Gameplay::DropCounters

namespace Kvd::Features::Gameplay::WeaponsRoom::Meta::Reference {

struct RoomItemsDropRef : EntityRef {
    int32_t count = 0;
    Ref<WeighedGameplayDropItemRef> dropItems;
};

} // namespace Kvd::Features::Gameplay::WeaponsRoom::Meta::Reference

namespace Portable::Reference {

enum class DropCounterSaveRule : int32_t { NotSaved, SaveOnWin, AlwaysSave };

struct DropCounterRef : EntityRef {
    int32_t activationCount = 0;
    bool enabled = false;
    GameplayType gameplayType{};
    List<Ref<DropItemRef>> parsedRewards;
    Ref<RegionRef> regionMax;
    Ref<RegionRef> regionMin;
    int32_t rewardQuantity = 0;
    List<Decimal> rewardWeights;
    String rewards;
    int32_t rollQuantityMax = 0;
    int32_t rollQuantityMin = 0;
    int32_t roomMax = 0;
    int32_t roomMin = 0;
    DropCounterSaveRule saveRule{};
    int32_t startingValueMax = 0;
    int32_t startingValueMin = 0;
    String tag;
    Ref<TriggerWeightsPresetRef> triggersPreset;
};

struct TriggerWeightsPresetRef : EntityRef {
    Map<EntityRefId, Decimal> triggerWeights;
};

struct AllBossesKilledCounterRef : EntityRef {};

struct TotalMobsKillCounterRef : EntityRef {};

struct TutorialMobKillCounterRef : EntityRef {};

} // namespace Portable::Reference
