#include "Records/GameConfig.h"

#include "Reference/RecordClasses.h"
#include "Types/Describe.h"

DESCRIBE(InquirerTags, VALUES(Interview, Discord, Youtube, Facebook, VK, Twitter))
DESCRIBE(LandingScreenVariantConditions, VALUES(None, Win, Lose, Load, Any))

namespace Portable::Reference {

DESCRIBE(GameConfigRef,
    BASE(EntityRef) FIELDS(CurrencyForAdsConfigRef, advertisingFeatureConfig, advertisingServiceConfigRef,
        afkRewardConfigRef, analyticsHeartBeatPeriodSecs, analyticsHeartBeatProbabilityPercents,
        analyticsHeartBeatTigMaxMins, armoryPresetsConfigRef, badPing, bankAvailabilityHeartbeatSeconds,
        bankBuyTimeoutMils, bankLoadingTimeoutMils, bankTarnhillBuyTimeoutMils, bankPendingTimeOut,
        battlePassFeatureConfig, campaignFeatureConfigRef, canDisplayMmr, challengeFeatureConfigRef,
        checkEquipmentConfigRef, checkForGameplayResultHash, checkTalentsConfigRef, commonDamageTagRef, communityUrl,
        confirmRemoveAccountGenericWindowRef, confirmRemoveAccountGenericWindowResultRef,
        confirmSwitchAccountGenericWindowResultRef, confirmSwitchAccountWindowRef, currencyEnergy, currencyHc,
        currencySc, currencyTc, dailyBonusRef, defaultHudLayoutAsset, devicesWithDisabledGameplayIap, dlcConfig,
        enableOLVAAnalytics, energyCategory, equipmentConfig, eulaUrl, exchangeEventsCommonConfigRef,
        featuresBlockerConfigRef, findItemConfig, frametimeAnalyzerUrl, fundsConfigRef, gaTrapActivatedTag,
        gaTrapDestroyCustomerReasonTag, gaTrapDestroyExternalReasonTag, gaTrapDestroyTapReasonTag, gameFlowConfigRef,
        gameplayCommonRef, gameplayConfig, gameplayConfirmLeaveGenericWindowRef,
        gameplayConfirmLeaveGenericWindowResultRef, gameplayHeartBeatPeriodSecs, gameplayMusic, gameplayPoolPresetPath,
        gameplayStartPrice, genericRewardConfigRef, helpdeskUrl, heroesConfigRef, hordeEventWindowConfig,
        initialPoolAssetPath, initialRef, inquirerConfigs, insufficientFundsCurrencies,
        interstitialAdFeatureConfigRefConfigRef, isAimAssistanceEnabledByDefault, legalInfoConfig, licensesUrl,
        lidLoadingHintNoSessionRestore, lidLoadingHintSessionRestore, maintenanceCheckPeriodSecs,
        metaAnimationsConfigRef, metaForcedHeartBeatPeriodSecs, metaHeartBeatPeriodSecs, metaPoolPresetPath,
        mysteryBoxRewardWindowConfigRef, notificationsConfigRef, npsConfigRef, offerwallConfigRef,
        offlineServerTimeOutOfSyncThresholdSeconds, playerExpRef, playerNicknameConfigRef, playerProfileConfigRef,
        privacyUrl, promoCodeConfigRef, protocolEventProbabilityPercents, questsConfigRef, rateMeConfigRef,
        refuseSoftRestartResult, regionHardLockKillSwitch, restorePurchaseGenericWindowRef, restrictedChars,
        resumeUnfinishedGameWindowRef, resumeUnfinishedGameWindowResultRef, rulesUpdaterSettingsRef, sfxConfig,
        skillSurveyConfigRef, skipMissionsForHintOnMissionStart, softRestartNeededWindowRef,
        soundManagerContainerInBundles, storeSettings, subscriptionsConfigRef, systemConfigRef, talentsConfigRef,
        tcfAgreementCheckPeriodSecs, threadInfoServiceMaxQueueSize, topBarCurrenciesMap, trialsFeatureConfig,
        tutorialConfigRef, weaponsConfigRef))
static const Kvd::Reference::RenamedMember bankTimeout("bankTarnhillBuyTimeoutMils", "bankPartnerBuyTimeoutMils");
DESCRIBE(InitialRef, BASE(EntityRef) FIELDS(currencies, defaultNickname))
DESCRIBE(SystemConfigRef, BASE(EntityRef) FIELDS(metaOfflineContentUpdateSec, metaOfflineThrowExceptionInOffline,
                              metaSoftRestartAfterDelaySec, timeSyncTimeoutSeconds))
DESCRIBE(FundsConfigRef, BASE(EntityRef) FIELDS(cantPayEnergyMessage, cantPaySoftCurrencyMessage))
DESCRIBE(SfxConfigRef, BASE(EntityRef) FIELDS(goldIn, mainTap, silenceTimeSec, tapPassive, upgradeStore))
DESCRIBE(LegalInfoConfigRef, BASE(EntityRef) FIELDS(legalInfoContentAndroidLid, legalInfoContentIOSLid))
DESCRIBE(ColorRef, BASE(EntityRef) FIELDS(codeHex))
DESCRIBE(GradientRef, BASE(EntityRef) FIELDS(firstColor, lastColor))
DESCRIBE(GenericItemableRef, BASE(EntityRef) FIELDS(icon))
DESCRIBE(DummyRef, BASE(EntityRef) FIELDS(dict))

} // namespace Portable::Reference

namespace Kvd::Meta::Rules::Reference {

DESCRIBE(RulesUpdaterSettingsRef, BASE(EntityRef) FIELDS(maxTimeDiff, maxUpdateQueueSize))

} // namespace Kvd::Meta::Rules::Reference

namespace Kvd::Reference {

DESCRIBE(
    MetaAnimationsConfigRef, BASE(EntityRef) FIELDS(levelupFanfareAnimationStartDelayMS, levelupFanfareAnimationStepMS))
DESCRIBE(TalentsConfigRef, BASE(LockableFeatureConfigRef))

} // namespace Kvd::Reference

namespace Kvd::LandingScreen {

DESCRIBE(LandingScreenVariantRef,
    BASE(EntityRef) FIELDS(backgroundHeroAnimatorTriggers, conditions, prefabAddon, sceneAnimatorTrigger, sceneName))

} // namespace Kvd::LandingScreen
