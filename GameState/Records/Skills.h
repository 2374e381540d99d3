#pragma once
#include "Records/Forward/Combat.h"

namespace Portable::Reference {

// What a hero can do besides shooting, while he has charges. Times are in seconds.
struct SkillRef : EntityRef {
    bool activatedOnPress = false; // and again on release; else on a click
    SoundAssetId activationSfx;
    float activityDuration = 0;
    bool chargeActiveSkill = false;   // charges refill while it acts
    float chargeDuration = 0;         // seconds until one more charge is ready
    bool exclusiveActivation = false; // not while another such skill acts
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

// Throws balls of flame after a run-up, and fades.
struct FlamethrowerSkillRef : SkillRef {
    Ref<FlamethrowerAttackRef> attackRef;
    float characterMoveSpeedMultiplier = 0;
    List<Ref<EffectOverTimeRef>> effectOverTimeRefs;
    float fadingDuration = 0;
    String flameBall;
    String flameBallConfig; // path of the file with its curve of speed
    float flameBallMaxRange = 0;
    float flameBallMaxRangeAfterCollision = 0;
    float flameBallMoveCollisionRadius = 0;
    float flameBallSpawnInterval = 0;
    SoundAssetId flamethrowerFadingSfx;
    SoundAssetId flamethrowerRunUpSfx;
    float interactionTickInterval = 0; // seconds from one damage to the next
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
    float delayAnim = 0;      // seconds until the hero's gesture is over
    float delayEffective = 0; // seconds until the hero can't be seen
    String killView;
    Ref<MaterialReplacementRef> playerVFXMaterialRef;
    Ref<ActionHandsRef> skillHandsRef;
    String view;
};

// One strike at the enemies in front.
struct KatanaSkillRef : SkillRef {
    float animatedPhaseDuration = 0;
    float beforeHitDuration = 0; // seconds until the strike hits
    float critCoef = 0;
    Ref<DamageRef> damageRef;
    float hitFactor = 0;
    float range = 0;
    float shieldCoef = 0;
    float singleTargetDamageCoef = 0; // factor of the damage when it hits only one
    float spread = 0;
    Ref<ActionHandsRef> strikeHandsRef;
};

} // namespace Portable::Reference

namespace Portable::Reference::Gameplay {

// The hands that the player sees while a skill acts.
struct ActionHandsRef : EntityRef {
    String mainFP;
};

// Falls from above.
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
