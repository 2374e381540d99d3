#include "Records/GameplayConfig.h"

#include "Types/Describe.h"

namespace Kvd::Challenge::Reference {

DESCRIBE(GameplayType, VALUES(Campaign, Challenge, Trials, HordeEvent, Tutorial))

} // namespace Kvd::Challenge::Reference

namespace Portable::Reference::Gameplay {

DESCRIBE(GameplayCommonRef,
    BASE(EntityRef) FIELDS(abilitiesCategoryLimit, abilityTagTutorial, afterTutorialRooms, aimConfig,
        allAbilitiesForAds, allAttackForDebugInit, allBossesKilledCounter, ammoDropFlyDuration, ammoFullString,
        antiRecoilDragThreshold, autoAimNear, autoDropDelay, baseEffectOfTime, bloodFX, bloodHeadFX, boidsConfigPath,
        bossDelay, bossEnrageDamageTimerSec, bossEnrageTimerSec, bossHardEnrageFX, bossHardEnrageSFX,
        bossHardEnrageShakeFX, bossLootDropSFX, bruteBossEnragedHealthPrc, cameraShakeConfigPath, camera_MaximumX,
        camera_MinimumX, canUseScenarioMultipleTimes, characterFPViewPath, characterFPWeaponViewPath,
        characterPlayerEntityPath, chargeProgressIndicatorPath, cheatConfigPath, chestAutoPickupRadius,
        chestItemDropDelay, chestPickupRadius, crosshairsPath, curveConfigPath, damageCriticalText,
        damageDecreaseMaxPercent, damageHeadshotCriticalText, damageHeadshotText, damageInstantKillText,
        damageLabelsPath, deathAnimDuration, deathDissolveDelay, deathDissolveDuration, deathDissolveMaterialPath,
        deathHandsRef, defaultButtonClickSfxID, defaultPlayerWeapons, defaultResetDelay,
        delayBeforeSelectAbilityDialogAppears, delayBeforeStageClearAppears, denominatorByDamage, dotDamageTagRef,
        dragThreshold, dropEnemyPositionOffsetY, dropItemContainerPath, dropItemPhysicsMoveDuration, dropPickupRadius,
        dropRandomAngleMax, dropRandomAngleMin, dropRandomVelocityMax, dropRandomVelocityMin, enableDebugHitFX,
        enableFOVCorrections, enableHitHoleFX, envCameraPath, environmentFX, environmentRicochetFX,
        equipmentFanfarePath, exploderCameraShakeFX, exploderFX, exploderFmGroundForceOverride, explosiveShotDelay,
        fallThroughLevel, finalChancesDispersion, finalChancesOffset, forwardAccel, forwardDeccel, fullHealthDamageRef,
        gameplayHUDPrefabPath, gameplayRestoreLimit, gameplayTypesToLimitValues, grenadePredictionVelocityCoef,
        healEfficiencyMaxPercent, hitHoleFX, hitIndicatorPath, hordeEventCompletionDelay, hordePointsPath,
        hudTutorialPath, initialWanderRange, joystick_deadZone, joystick_sensitivity, joystick_smoothSpeed,
        joystick_smoothTime, jumpConfigPath, laserBackOffsetX, laserBackOffsetY, laserFlareContainerPath,
        laserFlarePath, laserFrontLimitX, laserLinePath, locStringDetonation, locStringEnraged, maxRunSpeedMultiplier,
        maxStickDispersion, maxVisualSpread, medKitPrefab, medKitViewPrefab, medicHealAbility, minStickDispersion,
        minVisualSpread, minimapPath, missionResultCaptionLoose, missionResultCaptionSaved, missionResultCaptionWin,
        missionResultChallengeTitle, missionResultHordeEventTitle, missionResultLevelCaption, missionResultMax,
        missionResultNewBest, missionResultRegion, missionResultRewardConfigRef, missionResultSection,
        missionResultStage, missionResultTakeRewards, missionResultTapToContinue, missionResultTrialsTitle,
        missionTimerPath, noInputAutoAimTime, nonPlayerCharactersCountLimit, openVIPChestButtonPath,
        overheadDisplayContainerPath, overheadDisplayElementPath, overheadDisplayPath, pad_Xsensitivity,
        pad_Ysensitivity, pauseWindowCaptionCommon, pauseWindowCaptionHordeEvent, playDeathDuration, playerPowerFormula,
        prewarmBotInstances, progressionCalculationShotsCount, pveBotNavigationPrefab, rerollForAds, reviveAnimDuration,
        reviveAvailableFromRegion, reviveCommon, reviveDialogDurationSeconds, reviveForAds, reviveForSubscription,
        reviveSuper, scenarioCompleteOffset, scopeMoveMultiplier, shootDelayDecreaseWaitDuration,
        showBossEnrageTimerSec, showNavLineToChest, skillDamageTagRef, soundConfigPath, spawnFX,
        sprintDecelerationDuration, sprintInputThreshold, sprintIntervalStart, sprintMultiplier, stageIntroBossCaption,
        stageIntroBossText, stageIntroCommonCaption, stageIntroHordeEventCaption, stageIntroHordeEventText,
        startingChancesDispersion, startingChancesOffset, stickToGroundForce, strafeAccel, strafeDeccel,
        strafeMultiplier, totalMobsKillCounter, touchPadSmoothingCoef, touchSmoothTime, tutorialArrowPath,
        tutorialMarkerPath, tutorialMobKillCounter, tutorialNavigationLinePath, useDeathDissolve, useDecapitation,
        useFallThroughFloorCorrection, usePrewarmAll, useSlopeSpeedCorrection, weaponDropCenterButtonPath,
        weaponDropFromPlayerPositionY, weaponDropFromPlayerVelocityForward, weaponDropFromPlayerVelocityUp,
        weaponDropPrefabPath, weaponDropStepOnDelay, weaponDropStepOnRadius, weaponDropTakeButtonPath,
        weaponDropTooltipStatsPath, weaponDropUseClickOnWeapon, weaponDropUseFixedTooltip, weaponRarityEffectPath,
        weaponReloadIndicatorPath, weaponRunUpIndicatorPath, weaponsRoomDropPrefabPath))
DESCRIBE(AimConfigRef,
    BASE(EntityRef) FIELDS(aimDistance, aimHardSnapDelay, aimHardSnapRotateTime, aimHardSnapTime, aimMaxHiddenTime,
        autoAimTimeStart, bodyMagnetCoefX, bodyMagnetCoefY, capsuleMagnetCoefX, capsuleMagnetCoefY, hardSnapIsOn,
        headOffset, targetAdaptiveAngleMax, targetAdaptiveYSpeedCoef, useAutoAimOnBodyOnly))
DESCRIBE(ReviveRef, BASE(EntityRef) FIELDS(adProducts, deathRadius, healthPercentage, modifiers, prices,
                        useLimitForMatch, useOwnRevivesCount))

} // namespace Portable::Reference::Gameplay

namespace Portable::Reference {

DESCRIBE(GameplayConfigRef,
    BASE(EntityRef) FIELDS(autoCompletionFirstItemVfx, buildingMergeUp, completionParams, conditionDialogDuration,
        conditionDialogItemAnimationDelay, destroyHarmfulEffectTag, dragThreshold, enchantmentChargesCount,
        firstRegionStartDay, levelDataFilePath, lidCantLeaveMission, lidCantPayPriceForRestart, lidCantRestartMission,
        minDelayBeforeExitGameplay, playerUnitRef, ratingIcon, slotPrefabPath, slotUnitRef, startCoins,
        tapToContinueDelay, timerColorVersions, timerThresholdsPct))

} // namespace Portable::Reference
