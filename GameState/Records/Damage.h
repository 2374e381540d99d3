#pragma once
#include "Records/Presentation.h"

namespace Kvd::DamageTags::Reference {

struct BaseDamageRef : EntityRef {
    List<Ref<DamageTagRef>> tags;
};

struct DamageRef : BaseDamageRef {
    float allyDamage = 0;
    float damage = 0;
};

struct HealthPercentageDamageRef : BaseDamageRef {
    float healthDamagePercent = 0;
};

struct MortarDamageRef : BaseDamageRef {
    float percent = 0;
};

struct ElementalDamageRef : DamageRef {};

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

struct ElementalShieldRef : EntityRef {
    float hp = 0;
    float pauseBeforeRestore = 0;
    float reductionMultiplier = 0;
    float restoreDuration = 0;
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
