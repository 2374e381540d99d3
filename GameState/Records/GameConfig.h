#pragma once
#include "Records/Features.h"
#include "Records/Forward/Combat.h"
#include "Records/Forward/Events.h"
#include "Records/Forward/Rooms.h"
#include "Records/Forward/Store.h"
#include "Records/InventoryRewards.h"

enum class InquirerTags : int32_t { Interview, Discord, Youtube, Facebook, VK, Twitter };

enum class LandingScreenVariantConditions : int32_t { None, Win, Lose, Load = 4, Any = 7 };

namespace Portable::Reference {

// The root of all settings; there is exactly one.
struct GameConfigRef : EntityRef {
    Ref<::CurrencyForAdsConfigRef> CurrencyForAdsConfigRef;
    Ref<AdvertisingFeatureConfigRef> advertisingFeatureConfig;
    Ref<AdvertisingServiceConfigRef> advertisingServiceConfigRef;
    Ref<AfkRewardConfigRef> afkRewardConfigRef;
    int32_t analyticsHeartBeatPeriodSecs = 0;
    float analyticsHeartBeatProbabilityPercents = 0;
    float analyticsHeartBeatTigMaxMins = 0; // minutes in the game after which analytics gets no more heartbeats
    Ref<ArmoryPresetsConfigRef> armoryPresetsConfigRef;
    int32_t badPing = 0;                          // not used
    int32_t bankAvailabilityHeartbeatSeconds = 0; // 0 is 5
    int32_t bankBuyTimeoutMils = 0;
    int32_t bankLoadingTimeoutMils = 0;
    int32_t bankTarnhillBuyTimeoutMils = 0; // not used
    int32_t bankPendingTimeOut = 0;         // in seconds
    Ref<BattlePassFeatureConfigRef> battlePassFeatureConfig;
    Ref<CampaignFeatureConfigRef> campaignFeatureConfigRef;
    bool canDisplayMmr = false;
    Ref<ChallengeFeatureConfigRef> challengeFeatureConfigRef;
    Ref<CheckEquipmentRef> checkEquipmentConfigRef; // a reminder before a run
    bool checkForGameplayResultHash = false;        // a run whose result the server can't confirm fails
    Ref<CheckTalentsRef> checkTalentsConfigRef;     // a reminder before a run
    Ref<DamageTagRef> commonDamageTagRef;           // tag of all damage, whatever its element
    String communityUrl;
    Ref<GenericWindowRef> confirmRemoveAccountGenericWindowRef;
    Ref<GenericWindowResultRef> confirmRemoveAccountGenericWindowResultRef;
    Ref<GenericWindowResultRef> confirmSwitchAccountGenericWindowResultRef;
    Ref<GenericWindowRef> confirmSwitchAccountWindowRef;
    Ref<CurrencyRef> currencyEnergy;
    Ref<CurrencyRef> currencyHc; // hard: bought
    Ref<CurrencyRef> currencySc; // soft: earned
    Ref<CurrencyRef> currencyTc; // not used
    Ref<DailyBonusRef> dailyBonusRef;
    String defaultHudLayoutAsset;
    List<String> devicesWithDisabledGameplayIap; // not used
    Ref<DlcConfigRef> dlcConfig;
    bool enableOLVAAnalytics = false;
    Ref<StoreCategoryRef> energyCategory; // not used
    Ref<EquipmentConfigRef> equipmentConfig;
    String eulaUrl;
    Ref<ExchangeEventsCommonConfigRef> exchangeEventsCommonConfigRef;
    Ref<FeaturesBlockerConfigRef> featuresBlockerConfigRef;
    Ref<FindItemConfigRef> findItemConfig;
    String frametimeAnalyzerUrl;
    Ref<FundsConfigRef> fundsConfigRef; // not used
    String gaTrapActivatedTag;
    String gaTrapDestroyCustomerReasonTag;
    String gaTrapDestroyExternalReasonTag;
    String gaTrapDestroyTapReasonTag;
    Ref<GameFlowConfigRef> gameFlowConfigRef;
    Ref<GameplayCommonRef> gameplayCommonRef;
    Ref<GameplayConfigRef> gameplayConfig; // not used
    Ref<GenericWindowRef> gameplayConfirmLeaveGenericWindowRef;
    Ref<GenericWindowResultRef> gameplayConfirmLeaveGenericWindowResultRef;
    int32_t gameplayHeartBeatPeriodSecs = 0; // seconds between two reports of where the characters are
    SoundAssetId gameplayMusic;
    String gameplayPoolPresetPath; // not used
    InventoryItemsPrice gameplayStartPrice;
    Ref<GenericRewardConfigRef> genericRewardConfigRef;
    String helpdeskUrl; // not used
    Ref<HeroesConfigRef> heroesConfigRef;
    Ref<HordeEventWindowConfigRef> hordeEventWindowConfig;
    String initialPoolAssetPath; // made ready before anything else
    Ref<InitialRef> initialRef;
    Map<InquirerTags, Ref<InquirerConfigRef>> inquirerConfigs;
    List<Ref<EntityRef>> insufficientFundsCurrencies; // currencies for which the player is told where to get more
    Ref<InterstitialAdFeatureConfigRef> interstitialAdFeatureConfigRefConfigRef;
    bool isAimAssistanceEnabledByDefault = false;
    Ref<LegalInfoConfigRef> legalInfoConfig;
    String licensesUrl; // not used
    LocalizedStringId lidLoadingHintNoSessionRestore;
    LocalizedStringId lidLoadingHintSessionRestore;
    int32_t maintenanceCheckPeriodSecs = 0; // seconds between two checks whether the servers are under maintenance
    Ref<MetaAnimationsConfigRef> metaAnimationsConfigRef; // not used
    float metaForcedHeartBeatPeriodSecs = 0;
    int32_t metaHeartBeatPeriodSecs = 0; // seconds of silence after which the server is called
    String metaPoolPresetPath;
    Ref<MysteryBoxRewardWindowConfigRef> mysteryBoxRewardWindowConfigRef;
    Ref<NotificationConfigRef> notificationsConfigRef;
    Ref<NetPromoterScoreConfigRef> npsConfigRef;
    Ref<OfferwallConfigRef> offerwallConfigRef;
    int32_t offlineServerTimeOutOfSyncThresholdSeconds = 0; // 0 is 300
    Ref<PlayerExpRef> playerExpRef;
    Ref<PlayerNicknameConfigRef> playerNicknameConfigRef;
    Ref<PlayerProfileConfigRef> playerProfileConfigRef;
    String privacyUrl;
    Ref<PromoCodeFeatureConfigRef> promoCodeConfigRef;
    float protocolEventProbabilityPercents = 0;
    Ref<QuestsConfigRef> questsConfigRef;
    Ref<RateMeConfigRef> rateMeConfigRef;
    Ref<GenericWindowResultRef> refuseSoftRestartResult;
    bool regionHardLockKillSwitch = false; // opens regions that the player is too weak for
    Ref<GenericWindowRef> restorePurchaseGenericWindowRef;
    String restrictedChars;
    Ref<GenericWindowRef> resumeUnfinishedGameWindowRef;
    Ref<GenericWindowResultRef> resumeUnfinishedGameWindowResultRef;
    Ref<RulesUpdaterSettingsRef> rulesUpdaterSettingsRef; // not used
    Ref<SfxConfigRef> sfxConfig;                          // not used
    Ref<SkillSurveyConfigRef> skillSurveyConfigRef;
    List<EntityRefId> skipMissionsForHintOnMissionStart;
    Ref<GenericWindowRef> softRestartNeededWindowRef;
    String soundManagerContainerInBundles; // sounds that are downloaded
    Ref<StoreSettingsRef> storeSettings;
    Ref<SubscriptionsConfigRef> subscriptionsConfigRef;
    Ref<SystemConfigRef> systemConfigRef;
    Ref<TalentsConfigRef> talentsConfigRef;
    TimeSpan tcfAgreementCheckPeriodSecs;
    int32_t threadInfoServiceMaxQueueSize = 0;
    Map<String, Ref<TopBarConfigurationRef>> topBarCurrenciesMap; // by the class name of the window
    Ref<TrialsFeatureConfigRef> trialsFeatureConfig;
    Ref<TutorialConfigRef> tutorialConfigRef;
    Ref<WeaponsConfigRef> weaponsConfigRef;
};

// What a new player has.
struct InitialRef : EntityRef {
    Map<Ref<CurrencyRef>, int64_t> currencies;
    String defaultNickname;
};

struct SystemConfigRef : EntityRef {
    int64_t metaOfflineContentUpdateSec = 0;
    bool metaOfflineThrowExceptionInOffline = false;
    int64_t metaSoftRestartAfterDelaySec = 0; // seconds in the background after which the game loads anew
    int32_t timeSyncTimeoutSeconds = 0;
};

// What is said when the player can't pay. Not used by the game.
struct FundsConfigRef : EntityRef {
    String cantPayEnergyMessage;
    String cantPaySoftCurrencyMessage;
};

// Not used by the game.
struct SfxConfigRef : EntityRef {
    SoundAssetId goldIn;
    SoundAssetId mainTap;
    int32_t silenceTimeSec = 0;
    SoundAssetId tapPassive;
    SoundAssetId upgradeStore;
};

struct LegalInfoConfigRef : EntityRef {
    String legalInfoContentAndroidLid;
    String legalInfoContentIOSLid; // not used
};

struct ColorRef : EntityRef {
    String codeHex; // as in HTML
};

struct GradientRef : EntityRef {
    Ref<ColorRef> firstColor;
    Ref<ColorRef> lastColor;
};

// Not used by the game.
struct GenericItemableRef : EntityRef {
    String icon;
};

// Stands for nothing. Not used by the game.
struct DummyRef : EntityRef {
    Map<Ref<EntityRef>, int64_t> dict;
};

} // namespace Portable::Reference

namespace Kvd::Meta::Rules::Reference {

// What the server accepts when a client reports several updates at once. Not used by the game.
struct RulesUpdaterSettingsRef : EntityRef {
    TimeSpan maxTimeDiff; // how far the time of an update may be from the server's own
    int32_t maxUpdateQueueSize = 0;
};

} // namespace Kvd::Meta::Rules::Reference

namespace Kvd::Reference {

// Not used by the game.
struct MetaAnimationsConfigRef : EntityRef {
    int32_t levelupFanfareAnimationStartDelayMS = 0;
    int32_t levelupFanfareAnimationStepMS = 0;
};

// When talents are open.
struct TalentsConfigRef : LockableFeatureConfigRef {};

} // namespace Kvd::Reference

namespace Kvd::LandingScreen {

// One look of the main menu.
struct LandingScreenVariantRef : EntityRef {
    List<String> backgroundHeroAnimatorTriggers; // one for each hero
    LandingScreenVariantConditions conditions = LandingScreenVariantConditions::Any;
    String prefabAddon = "";
    String sceneAnimatorTrigger;
    String sceneName;
};

} // namespace Kvd::LandingScreen
