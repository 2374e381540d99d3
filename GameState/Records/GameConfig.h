#pragma once
#include "Records/Features.h"
#include "Records/InventoryRewards.h"

enum class InquirerTags : int32_t { Interview, Discord, Youtube, Facebook, VK, Twitter };

enum class LandingScreenVariantConditions : int32_t { None, Win, Lose, Load = 4, Any = 7 };

namespace Portable::Reference {

struct GameConfigRef : EntityRef {
    Ref<::CurrencyForAdsConfigRef> CurrencyForAdsConfigRef;
    Ref<AdvertisingFeatureConfigRef> advertisingFeatureConfig;
    Ref<AdvertisingServiceConfigRef> advertisingServiceConfigRef;
    Ref<AfkRewardConfigRef> afkRewardConfigRef;
    int32_t analyticsHeartBeatPeriodSecs = 0;
    float analyticsHeartBeatProbabilityPercents = 0;
    float analyticsHeartBeatTigMaxMins = 0;
    Ref<ArmoryPresetsConfigRef> armoryPresetsConfigRef;
    int32_t badPing = 0;
    int32_t bankAvailabilityHeartbeatSeconds = 0;
    int32_t bankBuyTimeoutMils = 0;
    int32_t bankLoadingTimeoutMils = 0;
    int32_t bankTarnhillBuyTimeoutMils = 0;
    int32_t bankPendingTimeOut = 0;
    Ref<BattlePassFeatureConfigRef> battlePassFeatureConfig;
    Ref<CampaignFeatureConfigRef> campaignFeatureConfigRef;
    bool canDisplayMmr = false;
    Ref<ChallengeFeatureConfigRef> challengeFeatureConfigRef;
    Ref<CheckEquipmentRef> checkEquipmentConfigRef;
    bool checkForGameplayResultHash = false;
    Ref<CheckTalentsRef> checkTalentsConfigRef;
    Ref<DamageTagRef> commonDamageTagRef;
    String communityUrl;
    Ref<GenericWindowRef> confirmRemoveAccountGenericWindowRef;
    Ref<GenericWindowResultRef> confirmRemoveAccountGenericWindowResultRef;
    Ref<GenericWindowResultRef> confirmSwitchAccountGenericWindowResultRef;
    Ref<GenericWindowRef> confirmSwitchAccountWindowRef;
    Ref<CurrencyRef> currencyEnergy;
    Ref<CurrencyRef> currencyHc;
    Ref<CurrencyRef> currencySc;
    Ref<CurrencyRef> currencyTc;
    Ref<DailyBonusRef> dailyBonusRef;
    String defaultHudLayoutAsset;
    List<String> devicesWithDisabledGameplayIap;
    Ref<DlcConfigRef> dlcConfig;
    bool enableOLVAAnalytics = false;
    Ref<StoreCategoryRef> energyCategory;
    Ref<EquipmentConfigRef> equipmentConfig;
    String eulaUrl;
    Ref<ExchangeEventsCommonConfigRef> exchangeEventsCommonConfigRef;
    Ref<FeaturesBlockerConfigRef> featuresBlockerConfigRef;
    Ref<FindItemConfigRef> findItemConfig;
    String frametimeAnalyzerUrl;
    Ref<FundsConfigRef> fundsConfigRef;
    String gaTrapActivatedTag;
    String gaTrapDestroyCustomerReasonTag;
    String gaTrapDestroyExternalReasonTag;
    String gaTrapDestroyTapReasonTag;
    Ref<GameFlowConfigRef> gameFlowConfigRef;
    Ref<GameplayCommonRef> gameplayCommonRef;
    Ref<GameplayConfigRef> gameplayConfig;
    Ref<GenericWindowRef> gameplayConfirmLeaveGenericWindowRef;
    Ref<GenericWindowResultRef> gameplayConfirmLeaveGenericWindowResultRef;
    int32_t gameplayHeartBeatPeriodSecs = 0;
    SoundAssetId gameplayMusic;
    String gameplayPoolPresetPath;
    InventoryItemsPrice gameplayStartPrice;
    Ref<GenericRewardConfigRef> genericRewardConfigRef;
    String helpdeskUrl;
    Ref<HeroesConfigRef> heroesConfigRef;
    Ref<HordeEventWindowConfigRef> hordeEventWindowConfig;
    String initialPoolAssetPath;
    Ref<InitialRef> initialRef;
    Map<InquirerTags, Ref<InquirerConfigRef>> inquirerConfigs;
    List<Ref<EntityRef>> insufficientFundsCurrencies;
    Ref<InterstitialAdFeatureConfigRef> interstitialAdFeatureConfigRefConfigRef;
    bool isAimAssistanceEnabledByDefault = false;
    Ref<LegalInfoConfigRef> legalInfoConfig;
    String licensesUrl;
    LocalizedStringId lidLoadingHintNoSessionRestore;
    LocalizedStringId lidLoadingHintSessionRestore;
    int32_t maintenanceCheckPeriodSecs = 0;
    Ref<MetaAnimationsConfigRef> metaAnimationsConfigRef;
    float metaForcedHeartBeatPeriodSecs = 0;
    int32_t metaHeartBeatPeriodSecs = 0;
    String metaPoolPresetPath;
    Ref<MysteryBoxRewardWindowConfigRef> mysteryBoxRewardWindowConfigRef;
    Ref<NotificationConfigRef> notificationsConfigRef;
    Ref<NetPromoterScoreConfigRef> npsConfigRef;
    Ref<OfferwallConfigRef> offerwallConfigRef;
    int32_t offlineServerTimeOutOfSyncThresholdSeconds = 0;
    Ref<PlayerExpRef> playerExpRef;
    Ref<PlayerNicknameConfigRef> playerNicknameConfigRef;
    Ref<PlayerProfileConfigRef> playerProfileConfigRef;
    String privacyUrl;
    Ref<PromoCodeFeatureConfigRef> promoCodeConfigRef;
    float protocolEventProbabilityPercents = 0;
    Ref<QuestsConfigRef> questsConfigRef;
    Ref<RateMeConfigRef> rateMeConfigRef;
    Ref<GenericWindowResultRef> refuseSoftRestartResult;
    bool regionHardLockKillSwitch = false;
    Ref<GenericWindowRef> restorePurchaseGenericWindowRef;
    String restrictedChars;
    Ref<GenericWindowRef> resumeUnfinishedGameWindowRef;
    Ref<GenericWindowResultRef> resumeUnfinishedGameWindowResultRef;
    Ref<RulesUpdaterSettingsRef> rulesUpdaterSettingsRef;
    Ref<SfxConfigRef> sfxConfig;
    Ref<SkillSurveyConfigRef> skillSurveyConfigRef;
    List<EntityRefId> skipMissionsForHintOnMissionStart;
    Ref<GenericWindowRef> softRestartNeededWindowRef;
    String soundManagerContainerInBundles;
    Ref<StoreSettingsRef> storeSettings;
    Ref<SubscriptionsConfigRef> subscriptionsConfigRef;
    Ref<SystemConfigRef> systemConfigRef;
    Ref<TalentsConfigRef> talentsConfigRef;
    TimeSpan tcfAgreementCheckPeriodSecs;
    int32_t threadInfoServiceMaxQueueSize = 0;
    Map<String, Ref<TopBarConfigurationRef>> topBarCurrenciesMap;
    Ref<TrialsFeatureConfigRef> trialsFeatureConfig;
    Ref<TutorialConfigRef> tutorialConfigRef;
    Ref<WeaponsConfigRef> weaponsConfigRef;
};

struct InitialRef : EntityRef {
    Map<Ref<CurrencyRef>, int64_t> currencies;
    String defaultNickname;
};

struct SystemConfigRef : EntityRef {
    int64_t metaOfflineContentUpdateSec = 0;
    bool metaOfflineThrowExceptionInOffline = false;
    int64_t metaSoftRestartAfterDelaySec = 0;
    int32_t timeSyncTimeoutSeconds = 0;
};

struct FundsConfigRef : EntityRef {
    String cantPayEnergyMessage;
    String cantPaySoftCurrencyMessage;
};

struct SfxConfigRef : EntityRef {
    SoundAssetId goldIn;
    SoundAssetId mainTap;
    int32_t silenceTimeSec = 0;
    SoundAssetId tapPassive;
    SoundAssetId upgradeStore;
};

struct LegalInfoConfigRef : EntityRef {
    String legalInfoContentAndroidLid;
    String legalInfoContentIOSLid;
};

struct ColorRef : EntityRef {
    String codeHex;
};

struct GradientRef : EntityRef {
    Ref<ColorRef> firstColor;
    Ref<ColorRef> lastColor;
};

struct GenericItemableRef : EntityRef {
    String icon;
};

struct DummyRef : EntityRef {
    Map<Ref<EntityRef>, int64_t> dict;
};

} // namespace Portable::Reference

namespace Kvd::Meta::Rules::Reference {

struct RulesUpdaterSettingsRef : EntityRef {
    TimeSpan maxTimeDiff;
    int32_t maxUpdateQueueSize = 0;
};

} // namespace Kvd::Meta::Rules::Reference

namespace Kvd::Reference {

struct MetaAnimationsConfigRef : EntityRef {
    int32_t levelupFanfareAnimationStartDelayMS = 0;
    int32_t levelupFanfareAnimationStepMS = 0;
};

struct TalentsConfigRef : LockableFeatureConfigRef {};

} // namespace Kvd::Reference

namespace Kvd::LandingScreen {

struct LandingScreenVariantRef : EntityRef {
    List<String> backgroundHeroAnimatorTriggers;
    LandingScreenVariantConditions conditions = LandingScreenVariantConditions::Any;
    String prefabAddon = "";
    String sceneAnimatorTrigger;
    String sceneName;
};

} // namespace Kvd::LandingScreen
