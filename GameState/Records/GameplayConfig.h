#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Forward/Items.h"
#include "Records/Forward/Rooms.h"
#include "Records/Forward/Store.h"
#include "Reference/Expressions.h"

namespace Kvd::Challenge::Reference {

enum class GameplayType : int32_t { Campaign = 1, Challenge, Trials = 8, HordeEvent = 16, Tutorial = 32 };

} // namespace Kvd::Challenge::Reference

namespace Portable::Reference::Gameplay {

// What all matches share.
struct GameplayCommonRef : EntityRef {
    int32_t abilitiesCategoryLimit = 0; // most abilities of one category in a choice
    Ref<AbilityTagRef> abilityTagTutorial;
    List<Ref<RoomRef>> afterTutorialRooms;
    Ref<AimConfigRef> aimConfig;
    Ref<AllAbilitiesRef> allAbilitiesForAds;
    float allAttackForDebugInit = 0;
    Ref<AllBossesKilledCounterRef> allBossesKilledCounter; // triggers drops
    float ammoDropFlyDuration = 0;
    String ammoFullString;
    float antiRecoilDragThreshold = 0;
    float autoAimNear = 0;
    float autoDropDelay = 0; // seconds from the end of the scenario until drops are collected
    Ref<EffectOverTimeRef> baseEffectOfTime;
    String bloodFX;
    String bloodHeadFX;
    String boidsConfigPath;
    float bossDelay = 0;
    float bossEnrageDamageTimerSec = 0;
    float bossEnrageTimerSec = 0;
    String bossHardEnrageFX;
    SoundAssetId bossHardEnrageSFX;
    String bossHardEnrageShakeFX;
    SoundAssetId bossLootDropSFX;
    float bruteBossEnragedHealthPrc = 0; // share of its health, from 0 to 1, from which down the Brute is enraged
    String cameraShakeConfigPath;
    float camera_MaximumX = 0;                // degrees that the player can look down
    float camera_MinimumX = 0;                // degrees that the player can look up, below 0
    bool canUseScenarioMultipleTimes = false; // against its name: a run then repeats no scenario
    String characterFPViewPath;
    String characterFPWeaponViewPath;
    String characterPlayerEntityPath;
    String chargeProgressIndicatorPath;
    String cheatConfigPath;
    float chestAutoPickupRadius = 0;
    float chestItemDropDelay = 0;
    float chestPickupRadius = 0;
    String crosshairsPath;
    String curveConfigPath;
    String damageCriticalText;
    float damageDecreaseMaxPercent = 0; // most percent of a hit that fixed decreases take away in limited runs
    String damageHeadshotCriticalText;
    String damageHeadshotText;
    String damageInstantKillText;
    String damageLabelsPath;
    float deathAnimDuration = 0;
    float deathDissolveDelay = 0;
    float deathDissolveDuration = 0;
    String deathDissolveMaterialPath;
    Ref<ActionHandsRef> deathHandsRef;
    SoundAssetId defaultButtonClickSfxID;
    List<Ref<WeaponRef>> defaultPlayerWeapons;
    float defaultResetDelay = 0;
    float delayBeforeSelectAbilityDialogAppears = 1;
    float delayBeforeStageClearAppears = 1;
    float denominatorByDamage = 0;
    Ref<DamageTagRef> dotDamageTagRef;
    float dragThreshold = 0;
    float dropEnemyPositionOffsetY = 0;
    String dropItemContainerPath;
    float dropItemPhysicsMoveDuration = 0;
    float dropPickupRadius = 0;
    float dropRandomAngleMax = 0;
    float dropRandomAngleMin = 0;
    float dropRandomVelocityMax = 0;
    float dropRandomVelocityMin = 0;
    bool enableDebugHitFX = false;
    bool enableFOVCorrections = false;
    bool enableHitHoleFX = true;
    String envCameraPath;
    String environmentFX;
    String environmentRicochetFX;
    String equipmentFanfarePath;
    String exploderCameraShakeFX;
    String exploderFX;
    float exploderFmGroundForceOverride = 0;
    float explosiveShotDelay = 0;
    float fallThroughLevel = 0;       // below this height a character has fallen through the floor
    float finalChancesDispersion = 0; // factor per shot in vain on a chance of 1 in progressionCalculationShotsCount
    float finalChancesOffset = 0;
    float forwardAccel = 0;
    float forwardDeccel = 0;
    Ref<FullHealthDamageRef> fullHealthDamageRef;
    String gameplayHUDPrefabPath;
    int32_t gameplayRestoreLimit = 0;              // how often an unfinished run goes on; below 0 is no limit
    List<GameplayType> gameplayTypesToLimitValues; // types of run in which damage decrease and healing are limited
    float grenadePredictionVelocityCoef = 0;
    float healEfficiencyMaxPercent = 0; // most percent of all health that fixed bonuses add to healing in limited runs
    String hitHoleFX;
    String hitIndicatorPath;
    float hordeEventCompletionDelay = 0;
    String hordePointsPath;
    String hudTutorialPath;
    float initialWanderRange = 0;
    float joystick_deadZone = 0;
    float joystick_sensitivity = 0;
    float joystick_smoothSpeed = 0;
    float joystick_smoothTime = 0;
    String jumpConfigPath;
    float laserBackOffsetX = 0;
    float laserBackOffsetY = 0;
    String laserFlareContainerPath;
    String laserFlarePath;
    float laserFrontLimitX = 0;
    String laserLinePath;
    String locStringDetonation;
    String locStringEnraged;
    float maxRunSpeedMultiplier = 0; // added to 1 it multiplies all speeds; has an effect only below 0
    float maxStickDispersion = 0;
    float maxVisualSpread = 0;
    String medKitPrefab;
    String medKitViewPrefab;
    Ref<AbilityRef> medicHealAbility;
    float minStickDispersion = 0;
    float minVisualSpread = 0;
    String minimapPath;
    String missionResultCaptionLoose;
    String missionResultCaptionSaved;
    String missionResultCaptionWin;
    String missionResultChallengeTitle;
    String missionResultHordeEventTitle;
    String missionResultLevelCaption;
    String missionResultMax;
    String missionResultNewBest;
    String missionResultRegion;
    Ref<GenericRewardConfigRef> missionResultRewardConfigRef;
    String missionResultSection;
    String missionResultStage;
    String missionResultTakeRewards;
    String missionResultTapToContinue;
    String missionResultTrialsTitle;
    String missionTimerPath;
    float noInputAutoAimTime = 0; // seconds without input after which auto-aim ends
    int32_t nonPlayerCharactersCountLimit = 0;
    String openVIPChestButtonPath;
    String overheadDisplayContainerPath;
    String overheadDisplayElementPath;
    String overheadDisplayPath;
    float pad_Xsensitivity = 0;
    float pad_Ysensitivity = 0;
    String pauseWindowCaptionCommon;
    String pauseWindowCaptionHordeEvent;
    float playDeathDuration = 0;
    StringExpression playerPowerFormula;
    int32_t prewarmBotInstances = 0;              // bots of each kind that are made before the match
    int32_t progressionCalculationShotsCount = 0; // 1 in so many shots is the chance that finalChancesDispersion is for
    String pveBotNavigationPrefab;
    Ref<RerollAbilitiesRef> rerollForAds;
    float reviveAnimDuration = 0;
    int32_t reviveAvailableFromRegion = 0; // number of the first region with revives, from 1
    Ref<ReviveRef> reviveCommon;
    float reviveDialogDurationSeconds = 0;
    Ref<ReviveRef> reviveForAds;
    Ref<ReviveRef> reviveForSubscription;
    Ref<ReviveRef> reviveSuper;
    float scenarioCompleteOffset = 0;
    float scopeMoveMultiplier = 0;
    float shootDelayDecreaseWaitDuration = 0;
    float showBossEnrageTimerSec = 0;
    bool showNavLineToChest = false;
    Ref<DamageTagRef> skillDamageTagRef;
    String soundConfigPath;
    String spawnFX;
    float sprintDecelerationDuration = 0;
    float sprintInputThreshold = 0;
    float sprintIntervalStart = 0;
    float sprintMultiplier = 0;
    String stageIntroBossCaption;
    String stageIntroBossText;
    String stageIntroCommonCaption;
    String stageIntroHordeEventCaption;
    String stageIntroHordeEventText;
    float startingChancesDispersion = 0; // factor per shot in vain on a chance of 1 in 2
    float startingChancesOffset = 0;
    float stickToGroundForce = 0;
    float strafeAccel = 0;
    float strafeDeccel = 0;
    float strafeMultiplier = 0;
    Ref<TotalMobsKillCounterRef> totalMobsKillCounter; // triggers drops
    float touchPadSmoothingCoef = 0;
    float touchSmoothTime = 0;
    String tutorialArrowPath;
    String tutorialMarkerPath;
    Ref<TutorialMobKillCounterRef> tutorialMobKillCounter; // triggers drops
    String tutorialNavigationLinePath;
    bool useDeathDissolve = false;
    bool useDecapitation = false;
    bool useFallThroughFloorCorrection = false;
    bool usePrewarmAll = false; // not used
    bool useSlopeSpeedCorrection = false;
    String weaponDropCenterButtonPath;
    float weaponDropFromPlayerPositionY = 0;
    float weaponDropFromPlayerVelocityForward = 0;
    float weaponDropFromPlayerVelocityUp = 0;
    String weaponDropPrefabPath;
    float weaponDropStepOnDelay = 0; // seconds after a shot in which no weapon is offered
    float weaponDropStepOnRadius = 0;
    String weaponDropTakeButtonPath;
    String weaponDropTooltipStatsPath;
    bool weaponDropUseClickOnWeapon = false;
    bool weaponDropUseFixedTooltip = false;
    String weaponRarityEffectPath;
    String weaponReloadIndicatorPath;
    String weaponRunUpIndicatorPath;
    String weaponsRoomDropPrefabPath;
};

// How the game helps to aim.
struct AimConfigRef : EntityRef {
    float aimDistance = 0; // metres to the point that is aimed at without a target
    float aimHardSnapDelay = 0;
    float aimHardSnapRotateTime = 0;
    float aimHardSnapTime = 0;
    float aimMaxHiddenTime = 0; // seconds out of sight after which a target is given up
    float autoAimTimeStart = 0;
    float bodyMagnetCoefX = 0; // not used
    float bodyMagnetCoefY = 0;
    float capsuleMagnetCoefX = 0; // factor of the player's turning while he aims at a target
    float capsuleMagnetCoefY = 0;
    bool hardSnapIsOn = false;
    float headOffset = 0;
    float targetAdaptiveAngleMax = 0;
    float targetAdaptiveYSpeedCoef = 0;
    bool useAutoAimOnBodyOnly = false;
};

// One way to come back after death.
struct ReviveRef : EntityRef {
    List<Ref<StoreProductRef>> adProducts; // adverts that pay, by the number of the revive from 0
    float deathRadius = 0;                 // metres within which bots die when the player comes back
    float healthPercentage = 0;            // percent of his health that the player comes back with
    List<Ref<ModifierRef>> modifiers;
    List<Ref<InventoryPriceRef>> prices; // prices by the number of the revive from 0
    int32_t useLimitForMatch = 0;
    bool useOwnRevivesCount = false; // counts the revives of this kind only
};

} // namespace Portable::Reference::Gameplay

namespace Portable::Reference {

// Not used by the game.
struct GameplayConfigRef : EntityRef {
    Ref<EffectRef> autoCompletionFirstItemVfx;
    float buildingMergeUp = 0;
    String completionParams;
    float conditionDialogDuration = 0;
    float conditionDialogItemAnimationDelay = 0;
    String destroyHarmfulEffectTag;
    float dragThreshold = 0;
    int32_t enchantmentChargesCount = 0;
    int32_t firstRegionStartDay = 0;
    String levelDataFilePath;
    String lidCantLeaveMission;
    String lidCantPayPriceForRestart;
    String lidCantRestartMission;
    float minDelayBeforeExitGameplay = 0;
    Ref<UnitRef> playerUnitRef;
    String ratingIcon;
    String slotPrefabPath;
    Ref<UnitRef> slotUnitRef;
    int32_t startCoins = 0;
    float tapToContinueDelay = 0;
    List<String> timerColorVersions;
    List<int32_t> timerThresholdsPct; // where the timer changes its colour
};

} // namespace Portable::Reference
