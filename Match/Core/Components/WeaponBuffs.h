#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"

// Buffs of weapons and ammunition.

namespace Kvd::Features::Gameplay::Modifiers::Components {

struct AdditionalShotBuffComponent {
    float chance = 0;        // 0 to 1
    int32_t numberShots = 0; // more
};

struct AmmoChangeBuffComponent {
    float ammoCoef = 0; // fraction of the clip
    int32_t ammoMin = 0;
    AmmoBuffType type{};
};

struct AmmoConsumptionBufComponent {
    int32_t ammoConsumptionIncrease = 0; // rounds for each shot
};

struct AmmoMaxAmountChangeBuffComponent {
    float maxAmountCoef = 0; // added fraction
};

struct AmmoToBonusCurrencyBuffComponent {
    float ammoToBonusCurrencyCoef = 0; // for a full stock
};

struct AttackCooldownReductionBuffComponent {
    float attackCooldownReductionCoef = 0; // multiplier
};

struct AutoReloadBuffComponent {};

struct ChainLightningBuffComponent {
    Ref<ModifierRef> modifierRef;
    Ref<DamageRef> damageRef;
    List<Ref<DamageTagRef>> damageTags;
    float stunDuration = 0;
    float radius = 0;  // of one jump
    int32_t count = 0; // of jumps
    SpawnPositionType sourcePosition{};
};

struct ChainLightningChangeBuffComponent {
    int32_t extraCount = 0;
    float extraRadius = 0;
};

struct ClipSizeChangeBuffComponent {
    float clipSizeCoef = 0; // added fraction
};

struct ExplodeShotBuffComponent {
    float chanceCoef = 0; // 0 to 1
    float radius = 0;
    float damageCoef = 0; // fraction of the shot's damage
};

struct FireworksBuffComponent {
    int32_t count = 0;
    float minSpreadRadius = 0, maxSpreadRadius = 0;
    float damageCoef = 0;  // fraction of the shot's damage
    float startOffset = 0; // above the hit
    Ref<WeaponProjectilePropertiesRef> weaponProjectilePropertiesRef;
};

struct InstantReloadBuffComponent {};

// Weapons of this kind may be fired while invisible.
struct InvisSidearmBuffComponent {
    AmmoTypes ammoType{};
};

struct SplinterBulletBuffComponent {
    float damageCoef = 0; // fraction of the shot's damage
    float radius = 0;
    int32_t count = 0;
    bool secondaryShotIsRaycast = false;
};

struct StockAmmoChangeBuffComponent {
    float ammoCoef = 0; // fraction of the maximum that is added
    List<Ref<AmmoRef>> ammoRefs;
};

struct StockAmmoOverrideBuffComponent {
    std::optional<int32_t> ammoAmount; // none for no end
    List<Ref<AmmoRef>> ammoRefs;
};

struct WeaponCritChangeBuffComponent {
    float chanceCoef = 0;           // added to the chance
    float damageCoef = 0;           // added to the damage
    int32_t shotAmountRequired = 0; // every so many shots
    int32_t shotAmountWereMade = 0;
};

struct WeaponDamageChangeBuffComponent {
    float damageIncreaseCoef = 0; // added fraction
    float damageIncrease = 0;
    List<AmmoTypes> ammoType;
};

struct WeaponPenetrationBuffComponent {
    int32_t penetrationsCount = 0; // how many a bullet passes through
};

struct WeaponPowerUpBuffComponent {
    int32_t killAmountRequired = 0, poweredShotsAmountMax = 0;
};

struct WeaponRecoilChangeBuffComponent {
    float recoilDecreaseCoef = 0; // added to the factor
};

struct WeaponRicochetBuffComponent {
    float damageCoef = 0; // fraction of the shot's damage
    float radius = 0;
    bool secondaryShotIsRaycast = false;
};

struct WeaponSpeedBuffComponent {
    float speed = 0; // added fraction
};

struct WeaponSpreadBuffComponent {
    float spreadDecreaseCoef = 0; // subtracted fraction
};

struct WeaponTripleBarrelBuffComponent {
    float angle = 0;              // between two shots
    float damageDecreaseCoef = 0; // share of the shot's for those beside it
};

} // namespace Kvd::Features::Gameplay::Modifiers::Components
