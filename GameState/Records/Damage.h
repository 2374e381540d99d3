#pragma once
#include "Records/Forward/Game.h"
#include "Records/Presentation.h"

namespace Kvd::DamageTags::Reference {

struct BaseDamageRef : EntityRef {
    List<Ref<DamageTagRef>> tags; // for resistances, shields and modifiers
};

struct DamageRef : BaseDamageRef {
    float allyDamage = 0; // damage to friends
    float damage = 0;
};

struct HealthPercentageDamageRef : BaseDamageRef {
    float healthDamagePercent = 0; // damage in percent of all the health that the target can have
};

struct MortarDamageRef : BaseDamageRef {
    float percent = 0;
};

struct ElementalDamageRef : DamageRef {};

// Damages a character by all of its health.
struct FullHealthDamageRef : BaseDamageRef {};

struct DamageTagRef : EntityRef {
    Ref<VisualDamageTagRef> visualRef;
};

struct ElementalDamageTagRef : DamageTagRef {};

struct VisualDamageTagRef : EntityRef {
    Ref<ColorRef> backColorRef;
    String blackOutlineIcon;
    Ref<ColorRef> colorRef;
    Ref<ColorRef> echoColorRef;
    String fxBackgroundIcon;
    String icon;
    LocalizedStringId lidDescription;
    LocalizedStringId lidName;
    int32_t rarityStars = 0;
    Ref<ColorRef> rewardBackgroundColor;
    String rewardFxPrefab;
    Ref<ColorRef> rewardTitleColor;
    String rewardWindowElementalFxPrefab;
    String weaponDropPrefab;
};

} // namespace Kvd::DamageTags::Reference

namespace Kvd::Gameplay::Elemental::Meta::Reference {

// Takes the damage until it is used up, and comes back later.
struct ElementalShieldRef : EntityRef {
    float hp = 0;
    float pauseBeforeRestore = 0; // seconds until an empty shield is full again
    float reductionMultiplier = 0;
    float restoreDuration = 0; // seconds in which the bar of the shield fills up
};

struct ElementalShieldVisualRef : EntityRef {
    SoundAssetId damageSound;
    SoundAssetId destroySound;
    SoundAssetId passThroughSound;
    String prefabPath;
    SoundAssetId restoreSound;
};

struct ElementalEffectVisualRef : SizeDependablePresentationRef {};

} // namespace Kvd::Gameplay::Elemental::Meta::Reference
