#pragma once
#include "Records/Forward.h"

namespace Portable::Reference {

struct SkillRef : EntityRef {
    bool activatedOnPress = false;
    SoundAssetId activationSfx;
    float activityDuration = 0;
    bool chargeActiveSkill = false;
    float chargeDuration = 0;
    bool exclusiveActivation = false;
    String gameplayButtonIcon;
    String icon;
    LocalizedStringId lidDescription;
    LocalizedStringId lidName;
    int32_t maxCharges = 0;
    String offerRewardImage;
    String offerRoundIcon;
    bool showActivityDuration = false;
};

struct DashSkillRef : SkillRef {};

struct GrenadeSkillRef : SkillRef {};

struct FlamethrowerSkillRef : SkillRef {
    Ref<FlamethrowerAttackRef> attackRef;
    float characterMoveSpeedMultiplier = 0;
    List<Ref<EffectOverTimeRef>> effectOverTimeRefs;
    float fadingDuration = 0;
    String flameBall;
    String flameBallConfig;
    float flameBallMaxRange = 0;
    float flameBallMaxRangeAfterCollision = 0;
    float flameBallMoveCollisionRadius = 0;
    float flameBallSpawnInterval = 0;
    SoundAssetId flamethrowerFadingSfx;
    SoundAssetId flamethrowerRunUpSfx;
    float interactionTickInterval = 0;
    float runUpDuration = 0;
    Ref<ActionHandsRef> skillHandsRef;
};

struct FlamethrowerAttackRef : EntityRef {
    Ref<DamageRef> damageRef;
    Ref<ElementalDamageRef> elementalDamageRef;
    String flameBallCollisionPrefab;
    String flameBallPrefab;
    String flamePrefab;
};

struct InvisibilitySkillRef : SkillRef {
    float delayAnim = 0;
    float delayEffective = 0;
    String killView;
    Ref<MaterialReplacementRef> playerVFXMaterialRef;
    Ref<ActionHandsRef> skillHandsRef;
    String view;
};

struct KatanaSkillRef : SkillRef {
    float animatedPhaseDuration = 0;
    float beforeHitDuration = 0;
    float critCoef = 0;
    Ref<DamageRef> damageRef;
    float hitFactor = 0;
    float range = 0;
    float shieldCoef = 0;
    float singleTargetDamageCoef = 0;
    float spread = 0;
    Ref<ActionHandsRef> strikeHandsRef;
};

} // namespace Portable::Reference

namespace Portable::Reference::Gameplay {

struct ActionHandsRef : EntityRef {
    String mainFP;
};

struct AirStrikeRef : EntityRef {
    float damageRadius = 0;
    Ref<DamageZoneRef> damageZoneRef;
    String projectilePrefab;
    float projectileRadius = 0;
    float projectileSpeed = 0;
    String shotFX;
    String shotHitCameraShakeFX;
    String shotHitEnvFX;
    SoundAssetId shotHitEnvSfx;
    String shotHitFX;
    SoundAssetId shotHitSfx;
    SoundAssetId shotSfx;
    float spawnHeight = 0;
    float telegraphAttackHeightOffset = 0;
    Ref<TelegraphZoneRef> telegraphZoneRef;
};

} // namespace Portable::Reference::Gameplay
