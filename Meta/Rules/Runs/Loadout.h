#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Forward/Items.h"

// What the player brings into a run. The meta game computes these values and the match reads them.
namespace Kvd::Features::Gameplay {

// The totals of the hero and of all equipment.
struct OutfitSummary {
    float attackTotal = 0, healthTotal = 0;
    float speedForwardTotal = 0;   // metres per second
    float denominatorByDamage = 0; // the attack at which weapons do their nominal damage

    // The factor on all damage that the player does.
    float damageMultiplier() const { return denominatorByDamage > 0 ? attackTotal / denominatorByDamage : 0; }
    // Attack plus health, rounded.
    int32_t gearScore() const { return ToIntegerLimited<int32_t>(RoundToEven(attackTotal + healthTotal)); }
};
DESCRIBED(OutfitSummary)

struct EquipmentData {
    OutfitSummary outfitSummary;
    Ref<ProjectilePropertiesRef> grenadeRef;
    List<Ref<ModifierRef>> perkModifiers;
};

// One item that the hero wears.
struct EquipmentInfo {
    Ref<EquipmentItemRef> equipmentItemRef;
    String path;                                    // of its template or texture
    Map<String, float> blendShapeWeights = nullptr; // may be absent
    int32_t upgradeLevelIndex = 0, fusionLevelIndex = 0;
};

// What the player has unlocked of a weapon skin.
struct WeaponGameplayData {
    List<Ref<WeaponPerkRef>> perks;
    Ref<WeaponRarityRef> rarityRef;
};
DESCRIBED(WeaponGameplayData)

struct WeaponsData {
    Ref<WeaponRef> sidearmRef;
    Map<Ref<WeaponSkinRef>, WeaponGameplayData> weaponGameplayDatas; // of the equipped skins
};

struct HeroInfo {
    Ref<HeroRef> heroRef;
    int32_t levelIndex = 0, evolutionIndex = 0, talentsCount = 0;
};

struct PlayerInfo {
    int32_t playerLevelIndex = 0, talentsCount = 0;
};

// The revives that a run offers; each may be none.
struct ReviveData {
    bool reviveIsAvailable = false;
    Ref<ReviveRef> commonRevive, superRevive, adsRevive, subscriptionRevive;
};

// Factors on all enemies of a run.
struct GameplayCoeffs {
    float enemiesHealthMultiplier = 1, enemiesAttackMultiplier = 1;
};

} // namespace Kvd::Features::Gameplay

using Kvd::Features::Gameplay::EquipmentData;
using Kvd::Features::Gameplay::EquipmentInfo;
using Kvd::Features::Gameplay::GameplayCoeffs;
using Kvd::Features::Gameplay::HeroInfo;
using Kvd::Features::Gameplay::OutfitSummary;
using Kvd::Features::Gameplay::PlayerInfo;
using Kvd::Features::Gameplay::ReviveData;
using Kvd::Features::Gameplay::WeaponGameplayData;
using Kvd::Features::Gameplay::WeaponsData;
