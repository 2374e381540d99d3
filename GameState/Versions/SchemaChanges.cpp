#include "Versions/Schema.h"

namespace Kvd::GameStateConversionSystem::Conversion {

// Each version says what it changed: enumerations with their names from 0 on, and records with their members, of which
// "-" takes one away. A "value" record is never null. What only the server had is left out.
// clang-format off
const std::string_view SchemaChanges = R"(= 0.7.0
enum Platform Unknown Android Ios Mac Win
enum Partner Unknown AppStore GooglePlay GalaxyStore Tarnhill RuStore Steam
enum InquirerTags Interview Discord
enum AdPlacementStatus Ready UseCooldown
enum Skill None Newbie Advanced Master
enum TowerStatus Active Expired Completed
enum QuestStatus Void Pending Started Completed Claimed
enum StoreProductStatus Idle Added Cooldown
enum StorePendingRewardStatus Pending Validated
GameState version:string creationTime:time lastSessionStartTime:time currentPlatform:Platform currentPartner:Partner
    timeFromLastSession:duration lastRequestTime:time lastHeartbeatTime:time banned:bool ABTestingReference:string
    totalTimeInGame:duration totalMoneySpentMils:int64 playerGameplay:PlayerGameplayState tutorial:TutorialState
    dialogs:DialogsState persistent:map<EntityRefId,PersistentState> payments:list<PaymentData>
    sessionPreferencesData:SessionPreferencesData nickname:string equipment:EquipmentState outfit:OutfitState
    dropCounters:map<EntityRefId,DropCounterData> checkEquipmentDialogShowCounter:int32
    analyticsPlayerState:AnalyticsPlayerState runsByRegion:map<EntityRefId,int32> afkRewards:AfkRewardsState
    inquirerStates:map<InquirerTags,InquirerState> unlocks:list<EntityRefId>
    questRepositoryData:table<QuestId,QuestState> questTrackers:table<int32,QuestTrackerState>
    currencyTrackers:table<int32,CurrencyTrackerState> gameplayTrackers:table<int32,GameplayTrackerState>
    challengeGameplayTrackers:table<int32,ChallengeGameplayTrackerState>
    randomDropCollectionTrackers:table<int32,RandomDropCollectionTrackerState>
    netPromoterScores:single<NetPromoterScoreState> challenges:table<ChallengeId,ChallengeState>
    challengeDifficulties:table<ChallengeDifficultyId,ChallengeDifficultyState> towers:table<TowerId,TowerState>
    featuresBlockerState:FeaturesBlockerState equipmentTrackingState:EquipmentTrackingState
    skillSurveyState:single<SkillSurveyState> storeRepositoryData:table<StoreProductId,StoreProductState>
    storePendingRewardsRepositoryData:table<StorePendingRewardId,StorePendingRewardState>
    storeTracker:table<int32,StoreProductTrackerState> weaponsRepositoryData:table<WeaponId,WeaponState>
    battlePassRepositoryData:table<BattlePassId,BattlePassState> heroRepositoryData:table<HeroId,HeroState>
    heroesRepositoryData:single<HeroesState> heroTalentsRepositoryData:table<HeroTalentId,HeroTalentState>
    playerTalentsRepositoryData:table<PlayerTalentId,PlayerTalentState>
    adPlacementRepositoryData:table<AdPlacementId,AdPlacementState> adShowRepositoryData:table<AdShowId,AdShowState>
    adShowTrackerRepositoryData:single<AdShowTrackerState> rateMe:single<RateMeState>
    rateMeTriggers:table<int32,RateMeTriggerState> talentsTracker:table<int32,TalentsTrackerState>
    talentsReminderRepositoryData:single<TalentsReminderState> playerLevelUpTracker:single<PlayerLevelUpTrackerState>
    playerLevelRepositoryData:single<PlayerLevelState> pityCounterRepoData:table<int32,PityCounterState>
    outfitSummaryCheatState:single<OutfitSummaryCheatState> campaigns:single<CampaignsState>
    regions:table<int32,RegionState> dailyBonus:single<DailyBonusState>
value BattlePassMilestoneId passId:BattlePassId index:int32
value BattlePassRewardId milestoneId:BattlePassMilestoneId isPremium:bool index:int32
Task taskRef:TaskRef startTime:time startValue:int64 cheatedDelta:int64 children:list<Task>
value GameplayStatistics roomsCleared:int32 bossRoomsCleared:int32 bossesKilled:int32 gamesPlayed:int32
    campaignPlayed:int32 gamesAbandoned:int32 gamesWinTotal:int32 gamesWinInRow:int32 gamesLoseTotal:int32
    gamesLoseInRow:int32 enemiesKilled:map<EntityRef,int32> enemiesKilledWithHeadshot:int32
    timeInGameplaySeconds:int64
InventoryRewards _items:map<InventoryRef,int64>
SessionPreferencesData cheatTrustDeviceTimeUsed:bool
value GameplayTrackerState stats:GameplayStatistics
value ChallengeGameplayTrackerState challengeRef:ChallengeRef stats:GameplayStatistics
    difficultyWinsCount:map<ChallengeDifficultyRef,int32> difficultyStartsCount:map<ChallengeDifficultyRef,int32>
    expireCount:int32
AdPlacementState adPlacementRef:AdPlacementRef status:AdPlacementStatus useCooldownTask:Task
value AdShowState info:AdShowInfo
value AdShowTrackerState adShowCount:int32
AdShowInfo startTime:time placementRef:AdPlacementRef rewardProductId:StoreProductId isInterrupted:bool
AfkRewardsState isUnlocked:bool entries:map<EntityRefId,AfkRewardState> rewards:map<EntityRefId,decimal>
    lastAfkRewardsConsumeTime:time
AfkRewardState isActive:bool producedCount:int32
AnalyticsPlayerState itemEquipMetaDialog:int32 metaBanner:int32
value BattlePassState entityRef:BattlePassRef claimedRewards:set<BattlePassRewardId> clearTask:Task isExpired:bool
    premiumPurchased:bool
value ChallengeState expireTask:Task currentDifficulty:ChallengeDifficultyId isExpired:bool challengeRef:ChallengeRef
    tryCount:int32 difficultyIds:map<int32,ChallengeDifficultyId>
value ChallengeDifficultyState isClaimed:bool isCompleted:bool isUnlocked:bool mutators:list<MutatorRef>
    regionRef:RegionRef challengeId:ChallengeId
value CurrencyTrackerState currencyRef:CurrencyRef spentCount:int32
value DailyBonusState updateTask:Task isClaimedToday:bool totalDayClaims:int32
    unclaimedMilestonesBetweenMinAndMax:set<DailyBonusMilestoneId> minClaimed:DailyBonusMilestoneId
    maxClaimed:DailyBonusMilestoneId
DialogsState finished:list<EntityRefId>
value PityCounterState counterRef:PityCounterRef countLeft:int32 timesTriggered:int32
value RandomDropCollectionTrackerState randomDropCollectionRef:RandomDropCollectionRef timesGiven:int32
value DropCounterData countToNextActivation:decimal activationCount:int64
EquipmentState equipmentCounter:int32 equipmentInstances:map<EquipmentId,EquipmentInstanceState>
EquipmentInstanceState equipmentItemRef:EquipmentItemRef upgradeLevel:int32 fusionLevel:int32
EquipmentTrackingState fusionCount:int32 upgradeCount:int32
OutfitState itemSlots:map<EntityRefId,EquipmentId>
value OutfitSummaryCheatState healthTotal:float32 attackTotal:float32
PlayerGameplayState totalWinCount:int32 matchNum:int32 totalLoseCount:int32 losesInRowDateTimes:list<time>
    winsInRow:int32
value HeroTalentState talentRef:HeroTalentRef heroId:HeroId isPurchased:bool
value PlayerTalentState talentRef:PlayerTalentRef isPurchased:bool
value TalentsTrackerState talentRef:TalentBaseRef isPurchased:bool isHeroTalent:bool isPlayerTalent:bool
value TalentsReminderState reminderCounter:int32
PaymentData paymentDate:time amountMils:int64
PersistentState count:int64 startTime:time
value PlayerLevelState levelIndex:int32 levelExp:int32 claimedLevelIndex:int32
value PlayerLevelUpTrackerState levelUpsCount:int32
value RateMeState showCounter:int32 cooldownTask:Task isOnCooldown:bool isRateComplete:bool isRateRewarded:bool
    isRewardPending:bool isAnyTriggerComplete:bool
value RateMeTriggerState taskRef:TaskRef isStarted:bool task:Task completeCount:int32
NetPromoterScoreState waitingCooldown:bool showTask:Task cooldownTask:Task
FeaturesBlockerState isAllUnlocked:bool
InquirerState claimed:bool
value SkillSurveyState skill:Skill
value TowerState expireTask:Task towerRef:TowerRef saveData:TowerSaveData status:TowerStatus seed:int32
value TowerSaveData roomIndex:int32 mastery:int64 abilities:list<AbilityLevelRef>
    weaponStates:array<GameplayWeaponState> ammoStates:array<GameplayAmmoState> selectedWeapon:int32
GameplayWeaponState weaponId:string ammoCount:int32 clipSize:int32
GameplayAmmoState ammoRef:AmmoRef amount:optional<int32> maxAmount:int32
value HeroState heroRef:HeroRef isUnlocked:bool unlockedSkins:set<HeroSkinRef> equippedSkin:HeroSkinRef
    equippedSkills:list<SkillRef>
value HeroesState equippedHeroId:HeroId
value QuestState questRef:QuestRef status:QuestStatus activateTask:Task startTask:Task completeTask:Task
    expireTask:Task
value QuestTrackerState questRef:QuestRef timesActivated:int32 timesStarted:int32 timesCompleted:int32
    timesClaimed:int32
value CampaignsState selectedRegionRef:RegionRef
value RegionState regionRef:RegionRef progress:int32 isFanfareShown:bool
value StoreProductState productRef:StoreProductRef status:StoreProductStatus disableTask:Task removeTask:Task
    cooldownTask:Task
value StoreProductTrackerState productRef:StoreProductRef timeLastBought:time timeLastShown:time timeLastNew:time
    totalBoughtCount:int32
value StorePendingRewardState rewards:InventoryRewards productId:StoreProductId status:StorePendingRewardStatus
    analytics:StorePendingRewardAnalyticsData
value StorePendingRewardAnalyticsData priceCents:int64 transactionId:string storeProductRefId:string
    storeCategoryRefId:string
TutorialState finishedTutorials:list<EntityRefId> completedTutorialScenarios:list<EntityRefId> finishTime:time
value WeaponState weaponsGroupRef:WeaponsGroupRef unlockTask:Task isUnlocked:bool equipped:bool
= 1.0.0
GameState trialsGameplayTrackers:table<int32,TrialsGameplayTrackerState>
    trialsChapters:table<TrialsChapterId,TrialsChapterState> trialsSectors:table<TrialsSectorId,TrialsSectorState>
    randomDropQueueStateRepositoryData:table<RandomDropQueueId,RandomDropQueueState>
value HeroState levelIndex:int32 evolutionIndex:int32 partsAmount:int64
RandomDropQueueState randomDropQueueRef:RandomDropQueueRef droppedItemIndexes:set<int32> lastOutIndex:int32
    resetTask:Task
value TrialsChapterState updateTask:Task chapterRef:TrialsChapterRef bestPassedSector:int32
    selectedCollectionIndex:int32 expired:bool
TrialsSectorState rewardClaimed:bool parentChapterId:TrialsChapterId collectionIndex:int32
value TrialsGameplayTrackerState chapterRef:TrialsChapterRef stats:GameplayStatistics
= 1.0.1
GameState currencyForAdsState:single<CurrencyForAdsState>
value CurrencyForAdsState adsCountAtStart:int32 items:map<EntityRefId,int64>
= 1.1.0
enum InquirerTags Interview Discord Youtube Facebook VK
enum QuestStatus Void Pending Started Completed Claimed Expired
enum ExchangeEventStatus Inactive Active LastCall
enum EcoSource Fuse Upgrade Gameplay Disassemble MysteryBox LevelUp Talent Quest Revive Interview Discord Hero_LevelUp
    Store StartGameplay AfkReward Iap TowerStore Ad Conversion BattlepassReward PremiumBattlepassReward DailyBonus
    Hero_Evolution Assembly Event_Chest PromoCode Admin Exchange_Event
GameState metaEventsRepoData:table<ExchangeEventId,ExchangeEventState>
    offerPopupStateRepoData:table<int32,OfferPopupState> offerPopupCommonStateRepoData:single<OfferPopupCommonState>
AnalyticsPlayerState lastRunId:string
value BattlePassState isStartupDialogShown:bool isExpiredDialogShown:bool
value CurrencyTrackerState receivedCount:int64
value QuestState removeTask:Task progress:QuestProgress
value StorePendingRewardState productId:optional<StoreProductId>
value StorePendingRewardAnalyticsData ecoSource:EcoSource
value ExchangeEventState eventRef:ExchangeEventRef lastPopupShowTime:time popupShowCount:int32
    status:ExchangeEventStatus isStatusClaimed:bool statusCompleteTask:Task completeReport:InventoryGiveReport
InventoryGiveInfo originalEntityRef:EntityRef originalCount:int64 appliedItems:map<EntityRef,int64> isSubstituted:bool
InventoryGiveReport infos:list<InventoryGiveInfo> hasSubstitutedItems:bool
value QuestProgress currentValue:int64 targetValue:int64
value OfferPopupState productId:StoreProductId showCount:int32 cooldownTill:time
value OfferPopupCommonState cooldownTill:time isPrefsMoved:bool
= 1.2.0
enum InquirerTags Interview Discord Youtube Facebook VK Twitter
gone FeaturesBlockerState
GameState -featuresBlockerState featureUnlockRepositoryData:table<int32,FeatureUnlockState>
value FeatureUnlockState featureConfigRef:LockableFeatureConfigRef
= 1.2.1
= 2.0.0
enum EcoSource Fuse Upgrade Gameplay Disassemble MysteryBox LevelUp Talent Quest Revive Interview Discord Hero_LevelUp
    Store StartGameplay AfkReward Iap TowerStore Ad Conversion BattlepassReward PremiumBattlepassReward DailyBonus
    Hero_Evolution Assembly Event_Chest PromoCode Admin Exchange_Event Horde_Event Unlock_Task
enum GameplayType Campaign=1 Challenge Tower=4 Trials=8 HordeEvent=16
enum HordeEventStatus Started LastCall Finished
gone DialogsState EquipmentState EquipmentInstanceState EquipmentTrackingState OutfitState OutfitSummaryCheatState
    WeaponState
GameState -dialogs -equipment -outfit -unlocks -equipmentTrackingState -outfitSummaryCheatState
    storeCommonRepositoryData:single<StoreCommonState> weaponsRepositoryData:table<WeaponSkinId,WeaponSkinState>
    leaderboardsRepositoryData:table<LeaderboardId,LeaderboardState>
    hordeEventRepositoryData:table<HordeEventId,HordeEventState>
    equipmentRepositoryData:table<EquipmentId,EquipmentItemState>
    equipmentSlotsRepositoryData:table<EquipmentSlotId,EquipmentSlotState>
    equipmentTrackerRepositoryData:single<EquipmentTrackerState>
    equipmentCommonRepositoryData:single<EquipmentCommonState> playerNicknameState:single<PlayerNicknameState>
    armoryPresetsData:table<GameplayTypeId,ArmoryPresetState> randomizerRepoData:single<RandomizerState>
value LeaderboardRoomId name:string partition:int64
value ArmoryPresetState gameplayType:GameplayType autoPresetEnabled:bool
value ChallengeDifficultyState elementalDamageTagRef:ElementalDamageTagRef
value CurrencyForAdsState items:map<InventoryRef,int64>
value EquipmentCommonState cheatHealthTotal:float32 cheatAttackTotal:float32 isSetBonusesDeactivated:bool
    isMaskVisibleOnHeroModel:bool
value EquipmentItemState itemRef:EquipmentItemRef upgradeLevelIndex:int32 fusionLevelIndex:int32
value EquipmentSlotState slotRef:EquipmentSlotRef equipmentId:optional<EquipmentId>
value EquipmentTrackerState fusionCount:int32 upgradeCount:int32
value GameplayStatistics battleRoomsCleared:int32
value HeroState -equippedSkills
HordeEventState eventRef:HordeEventRef commonClaimedMilestones:set<int32> premiumClaimedMilestones:set<int32>
    premiumPurchased:bool currentWinStreak:int32 winStreakResetTime:time finalRankInLeaderboard:optional<int64>
    status:HordeEventStatus isStatusClaimed:bool isRewardForEventClaimed:bool rewardsClaimDeadlineTime:time
    currencyExchangeReport:InventoryGiveReport
LeaderboardState leaderboardRef:LeaderboardRef segmentationRef:LeaderboardSegmentationRef
    roomId:optional<LeaderboardRoomId> score:int64
PlayerNicknameState iterationIndex:int32 unlockTask:Task
value RandomizerState seed:int32
value StoreCommonState showDebugProductIds:bool suppressOfferPopups:bool
TrialsSectorState elementalDamageTagRef:ElementalDamageTagRef
value WeaponSkinState weaponSkinRef:WeaponSkinRef unlockTask:Task isUnlocked:bool equipped:bool
    rarityRef:WeaponRarityRef
GameplayWeaponState -weaponId weaponRef:WeaponRef
= 2.1.0
enum EcoSource Fuse Upgrade Gameplay Disassemble MysteryBox LevelUp Talent Quest Revive Interview Discord Hero_LevelUp
    Store StartGameplay AfkReward Iap Ad Conversion BattlepassReward PremiumBattlepassReward DailyBonus Hero_Evolution
    Assembly Event_Chest PromoCode Admin Exchange_Event Horde_Event Unlock_Task Common_Trials Weekly_Trials
enum GameplayType Campaign Challenge Tower Trials HordeEvent
gone AdPlacementState AdShowState AdShowTrackerState ArmoryPresetState CampaignsState CurrencyForAdsState
    DailyBonusState EquipmentCommonState EquipmentItemState EquipmentSlotState EquipmentTrackerState
    ExchangeEventState FeatureUnlockState HeroTalentState HeroesState NetPromoterScoreState OfferPopupCommonState
    OfferPopupState PityCounterState PlayerLevelState PlayerLevelUpTrackerState PlayerNicknameState PlayerTalentState
    QuestProgress QuestState QuestTrackerState RandomizerState RateMeState RateMeTriggerState RegionState
    SkillSurveyState StoreCommonState StorePendingRewardState StoreProductState StoreProductTrackerState
    TalentsReminderState TalentsTrackerState TowerState TowerSaveData GameplayAmmoState GameplayWeaponState
GameState -questRepositoryData -questTrackers -netPromoterScores -towers -featureUnlockRepositoryData
    -storeRepositoryData -storeCommonRepositoryData -storePendingRewardsRepositoryData -storeTracker
    -heroesRepositoryData -heroTalentsRepositoryData -playerTalentsRepositoryData -adPlacementRepositoryData
    -adShowRepositoryData -adShowTrackerRepositoryData -rateMe -rateMeTriggers -talentsTracker
    -talentsReminderRepositoryData -playerLevelUpTracker -playerLevelRepositoryData -pityCounterRepoData -campaigns
    -regions -dailyBonus -metaEventsRepoData -offerPopupStateRepoData -offerPopupCommonStateRepoData
    -equipmentRepositoryData -equipmentSlotsRepositoryData -equipmentTrackerRepositoryData
    -equipmentCommonRepositoryData -armoryPresetsData -randomizerRepoData
    adPlacementStateTable:table<AdPlacementId,AdPlacementStateDto> adShowStateTable:table<AdShowId,AdShowStateDto>
    adShowTrackerState:AdShowTrackerStateDto armoryPresetStateTable:table<ArmoryPresetId,ArmoryPresetStateDto>
    campaignsState:CampaignsStateDto currencyForAdsState:CurrencyForAdsStateDto dailyBonusState:DailyBonusStateDto
    equipmentCommonState:EquipmentCommonStateDto equipmentItemStateTable:table<EquipmentId,EquipmentItemStateDto>
    equipmentSlotStateTable:table<EquipmentSlotId,EquipmentSlotStateDto>
    exchangeEventStateTable:table<ExchangeEventId,ExchangeEventStateDto>
    featureUnlockStateTable:table<FeatureUnlockId,FeatureUnlockStateDto> heroesState:HeroesStateDto
    heroTalentsState:HeroTalentsStateDto heroTalentStateTable:table<HeroTalentId,HeroTalentStateDto>
    netPromoterScoreState:NetPromoterScoreStateDto offerPopupCommonState:OfferPopupCommonStateDto
    offerPopupStateTable:table<OfferPopupId,OfferPopupStateDto>
    pityCounterStateTable:table<PityCounterId,PityCounterStateDto> playerLevelState:PlayerLevelStateDto
    playerNicknameState:PlayerNicknameStateDto playerTalentsState:PlayerTalentsStateDto
    playerTalentStateTable:table<PlayerTalentId,PlayerTalentStateDto> questStateTable:table<QuestId,QuestStateDto>
    questTrackerStateTable:table<QuestTrackerId,QuestTrackerStateDto> randomizerState:RandomizerStateDto
    rateMeState:RateMeStateDto rateMeTriggerStateTable:table<RateMeTriggerId,RateMeTriggerStateDto>
    regionStateTable:table<RegionId,RegionStateDto> skillSurveyState:SkillSurveyStateDto
    storeCommonState:StoreCommonStateDto
    storePendingRewardStateTable:table<StorePendingRewardId,StorePendingRewardStateDto>
    storeProductStateTable:table<StoreProductId,StoreProductStateDto>
    storeProductTrackerStateTable:table<StoreProductTrackerId,StoreProductTrackerStateDto>
    talentsReminderState:TalentsReminderStateDto
value BattlePassRewardId index:int32 isPremium:bool milestoneId:BattlePassMilestoneId
value BattlePassMilestoneId index:int32 passId:BattlePassId
AdPlacementStateDto adPlacementRef:AdPlacementRef status:AdPlacementStatus useCooldownTask:Task
ArmoryPresetStateDto autoPresetEnabled:bool gameplayType:GameplayType
CurrencyForAdsStateDto adsCountAtStart:int32 rewards:InventoryRewards
DailyBonusStateDto isClaimedToday:bool lastClaimedMilestoneIndex:optional<int32> totalDayClaims:int32 updateTask:Task
PityCounterStateDto counterRef:PityCounterRef countLeft:int32 timesTriggered:int32
EquipmentCommonStateDto cheatAttackTotal:float32 cheatHealthTotal:float32 fusionCount:int32 hideHeroModelMask:bool
    isSetBonusesDeactivated:bool upgradeCount:int32
EquipmentItemStateDto fusionLevelIndex:int32 itemRef:EquipmentItemRef upgradeLevelIndex:int32
EquipmentSlotStateDto equipmentId:optional<EquipmentId> slotRef:EquipmentSlotRef
ExchangeEventStateDto completeReport:InventoryGiveReport eventRef:ExchangeEventRef isStatusClaimed:bool
    lastPopupShowTime:time popupShowCount:int32 status:ExchangeEventStatus statusCompleteTask:Task
HeroTalentStateDto heroId:HeroId isPurchased:bool talentRef:HeroTalentRef
NetPromoterScoreStateDto cooldownTask:Task showTask:Task waitingCooldown:bool
PlayerLevelStateDto claimedLevelIndex:int32 levelExp:int32 levelIndex:int32 levelUpCount:int32
PlayerNicknameStateDto iterationIndex:int32 unlockTask:Task
PlayerTalentStateDto isPurchased:bool talentRef:PlayerTalentRef
QuestStateDto completeTask:Task expireTask:Task progressCurrentValue:int64 progressTargetValue:int64 questRef:QuestRef
    removeTask:Task startTask:Task status:QuestStatus
QuestTrackerStateDto questRef:QuestRef timesClaimed:int32 timesCompleted:int32
RateMeStateDto cooldownTask:Task isAnyTriggerComplete:bool isOnCooldown:bool isRateComplete:bool isRateRewarded:bool
    isRewardPending:bool showCounter:int32
RateMeTriggerStateDto completeCount:int32 isStarted:bool task:Task taskRef:TaskRef
RegionStateDto isFanfareShown:bool progress:int32 regionRef:RegionRef
StoreCommonStateDto showDebugProductIds:bool suppressOfferPopups:bool
StoreProductStateDto cooldownTask:Task creationDate:time disableTask:Task productRef:StoreProductRef removeTask:Task
    status:StoreProductStatus
StoreProductTrackerStateDto productRef:StoreProductRef totalBoughtCount:int32
StorePendingRewardStateDto analytics:StorePendingRewardAnalyticsData creationTimestamp:int64
    productId:optional<StoreProductId> rewards:InventoryRewards status:StorePendingRewardStatus
value StorePendingRewardAnalyticsData contentTag:string distributionTag:string isTopUp:bool
OfferPopupCommonStateDto cooldownTill:time isPrefsMoved:bool
OfferPopupStateDto cooldownTill:time productId:StoreProductId showCount:int32
AdShowStateDto info:AdShowInfo
AdShowTrackerStateDto adShowCount:int32
FeatureUnlockStateDto configRef:LockableFeatureConfigRef
HeroesStateDto equippedHeroId:HeroId
HeroTalentsStateDto totalPurchaseCount:int32
PlayerTalentsStateDto totalPurchaseCount:int32
RandomizerStateDto seed:optional<int32>
CampaignsStateDto selectedRegionRef:RegionRef
SkillSurveyStateDto skill:Skill
TalentsReminderStateDto reminderCounter:int32
= 2.2.0
enum EcoSource Fuse Upgrade Gameplay Disassemble MysteryBox LevelUp Talent Quest Revive Event_Revive Interview Discord
    Hero_LevelUp Store StartGameplay AfkReward Iap Ad Conversion BattlepassReward PremiumBattlepassReward DailyBonus
    Hero_Evolution Assembly Event_Chest PromoCode Admin Exchange_Event Horde_Event Unlock_Task Common_Trials
    Weekly_Trials
enum QuestStatus Pending Started Completed Claimed Expired
enum GameplayType Campaign Challenge Trials HordeEvent
enum StoreBuyOriginAnalytics Unknown Popup Offers Bank Sidearms Chapters BattlePass Gameplay Chain Event_Chest
    Carousel
gone AfkRewardsState AfkRewardState WeaponSkinState BattlePassState ChallengeState ChallengeDifficultyState
    ChallengeGameplayTrackerState CurrencyTrackerState RandomDropQueueState RandomDropCollectionTrackerState HeroState
    HordeEventState PaymentData LeaderboardState PersistentState StorePendingRewardAnalyticsData
    OfferPopupCommonStateDto OfferPopupStateDto TrialsChapterState TrialsSectorState TrialsGameplayTrackerState
    GameplayTrackerState BattlePassRewardId BattlePassMilestoneId
GameState -afkRewards -battlePassRepositoryData -challengeDifficulties -challengeGameplayTrackers -challenges
    -currencyTrackers -gameplayTrackers -heroRepositoryData -hordeEventRepositoryData -leaderboardsRepositoryData
    -offerPopupCommonState -offerPopupStateTable -payments -persistent -randomDropCollectionTrackers
    -randomDropQueueStateRepositoryData -totalMoneySpentMils -trialsChapters -trialsGameplayTrackers -trialsSectors
    -weaponsRepositoryData adPlacementStateTable:table<int32,AdPlacementStateDto>
    adShowStateTable:table<int32,AdShowStateDto> afkRewardStateTable:table<int32,AfkRewardStateDto>
    armoryPresetStateTable:table<int32,ArmoryPresetStateDto>
    battlePassMilestoneStateTable:table<int32,BattlePassMilestoneStateDto>
    battlePassStateTable:table<int32,BattlePassStateDto> campaignActStateTable:table<int32,CampaignActStateDto>
    challengeDifficultyStateTable:table<int32,ChallengeDifficultyStateDto>
    challengeDifficultyTrackerStateTable:table<int32,ChallengeDifficultyTrackerStateDto>
    challengeStateTable:table<int32,ChallengeStateDto>
    challengeTrackerStateTable:table<int32,ChallengeTrackerStateDto> currencyStateTable:table<int32,CurrencyStateDto>
    currencyTrackerStateTable:table<int32,CurrencyTrackerStateDto> currentDeviceName:string
    equipmentItemStateTable:table<int32,EquipmentItemStateDto>
    equipmentSlotStateTable:table<int32,EquipmentSlotStateDto>
    exchangeEventStateTable:table<int32,ExchangeEventStateDto>
    featureUnlockStateTable:table<int32,FeatureUnlockStateDto> gameFlowState:GameFlowStateDto
    gameplayRunStatsStateTable:table<int32,GameplayRunStatsStateDto>
    gameplayStatisticsState:GameplayStatisticsStateDto heroSkinStateTable:table<int32,HeroSkinStateDto>
    heroStateTable:table<int32,HeroStateDto> heroTalentStateTable:table<int32,HeroTalentStateDto>
    hordeEventMilestoneStateTable:table<int32,HordeEventMilestoneStateDto>
    hordeEventRunTrackerStateTable:table<int32,HordeEventRunTrackerStateDto>
    hordeEventStateTable:table<int32,HordeEventStateDto> iapTrackersCommonState:IapTrackersCommonStateDto
    iapTrackerStateTable:table<int32,IapTrackerStateDto> leaderboardStateTable:table<int32,LeaderboardStateDto>
    pityCounterStateTable:table<int32,PityCounterStateDto> playerTalentStateTable:table<int32,PlayerTalentStateDto>
    questStateTable:table<int32,QuestStateDto> questTrackerStateTable:table<int32,QuestTrackerStateDto>
    randomDropCollectionTrackerStateTable:table<int32,RandomDropCollectionTrackerStateDto>
    randomDropElementStateTable:table<int32,RandomDropElementStateDto>
    randomDropQueueStateTable:table<int32,RandomDropQueueStateDto>
    rateMeTriggerStateTable:table<int32,RateMeTriggerStateDto> regionStateTable:table<int32,RegionStateDto>
    storePendingRewardStateTable:table<int32,StorePendingRewardStateDto>
    storePopupCommonState:StorePopupCommonStateDto storePopupStateTable:table<int32,StorePopupStateDto>
    storeProductStateTable:table<int32,StoreProductStateDto>
    storeProductTrackerStateTable:table<int32,StoreProductTrackerStateDto>
    trialsChapterStateTable:table<int32,TrialsChapterStateDto>
    trialsSectorStateTable:table<int32,TrialsSectorStateDto>
    trialsTrackerStateTable:table<int32,TrialsTrackerStateDto> weaponPerksStateTable:table<int32,WeaponPerkStateDto>
    weaponSkinStateTable:table<int32,WeaponSkinStateDto>
value HordeEventDifficultyId eventId:HordeEventId index:int32
AdShowInfo -rewardProductId pendingRewardId:StorePendingRewardId
AdShowTrackerStateDto isDebugMediators:bool
AfkRewardStateDto afkRewardRef:AfkRewardRef isActive:bool producedCount:int64 startTime:time
BattlePassStateDto battlePassRef:BattlePassRef clearTask:Task isExpired:bool isExpiredDialogShown:bool
    isStartupDialogShown:bool premiumPurchased:bool
BattlePassMilestoneStateDto index:int32 isCommonRewardClaimed:bool isPremiumRewardClaimed:bool passId:int32
CampaignsStateDto isDebugRegionRefIdVisible:bool
RegionStateDto -isFanfareShown rewardsIndex:int32
CampaignActStateDto actRef:CampaignActRef isFanfareShown:bool
GameplayRunStatsStateDto gameplayType:GameplayType gamesAbandoned:int32 loseStreak:int32 loseTotal:int32
    winStreak:int32 winTotal:int32
ChallengeStateDto challengeRef:ChallengeRef currentDifficultyId:int32 expireTask:Task isExpired:bool tryCount:int32
ChallengeDifficultyStateDto challengeId:int32 difficultyRef:ChallengeDifficultyRef
    elementalDamageTagRef:ElementalDamageTagRef isClaimed:bool isCompleted:bool isUnlocked:bool
    mutators:list<MutatorRef> regionRef:RegionRef
ChallengeTrackerStateDto challengeRef:ChallengeRef stats:GameplayStatistics timesStarted:int32 timesWon:int32
ChallengeDifficultyTrackerStateDto difficultyRef:ChallengeDifficultyRef timesStarted:int32 timesWon:int32
CurrencyStateDto count:int64 currencyRef:CurrencyRef startTime:time
CurrencyTrackerStateDto currencyRef:CurrencyRef receivedCount:int64 spentCount:int32
EquipmentSlotStateDto equipmentId:optional<int32>
GameFlowStateDto lastMissionReward:InventoryRewards
GameplayStatisticsStateDto stats:GameplayStatistics
HeroStateDto equippedSkinId:int32 evolutionIndex:int32 heroRef:HeroRef isUnlocked:bool levelIndex:int32
    partsAmount:int64
HeroSkinStateDto heroId:int32 skinRef:HeroSkinRef
HeroesStateDto equippedHeroId:int32
HeroTalentStateDto heroId:int32
HordeEventStateDto currencyExchangeReport:InventoryGiveReport currentWinStreak:int32 eventRef:HordeEventRef
    finalRankInLeaderboard:optional<int64> greatestDifficultyStarted:HordeEventDifficultyId
    isRewardForEventClaimed:bool isStatusClaimed:bool matchId:optional<HordeEventMatchId>
    mostDifficultRegionStarted:RegionRef pendingPointsForBattlePass:int32 premiumPurchased:bool
    rewardsClaimDeadlineTime:time status:HordeEventStatus winStreakResetTime:time
HordeEventMilestoneStateDto commonRewardClaimed:bool eventId:int32 milestoneRef:HordeEventMilestoneRef
    premiumRewardClaimed:bool
HordeEventRunTrackerStateDto difficultyRef:HordeEventDifficultyRef eventRef:HordeEventRef gamesAbandoned:int32
    loseStreak:int32 loseTotal:int32 winStreak:int32 winTotal:int32
LeaderboardStateDto leaderboardRef:LeaderboardRef roomId:optional<LeaderboardRoomId> score:int64
    segmentationRef:LeaderboardSegmentationRef
RandomDropQueueStateDto lastOutIndex:int32 queueRef:RandomDropQueueRef resetTask:Task
RandomDropElementStateDto index:int32 queueId:int32
RandomDropCollectionTrackerStateDto randomDropCollectionRef:RandomDropCollectionRef timesGiven:int32
StorePendingRewardStateDto -analytics contentTag:string distributionTag:string ecoSource:EcoSource isTopUp:bool
    priceCents:int64 productId:optional<int32> storeBuyOrigin:StoreBuyOriginAnalytics
    storeCategoryRef:weak<StoreCategoryRef> storeProductRef:weak<StoreProductRef> transactionId:string
StoreProductStateDto isForceEnabled:bool
StorePopupStateDto cooldownTill:time keyRef:StoreKeyRef showCount:int32
StorePopupCommonStateDto cooldownTill:time
IapTrackerStateDto amountMils:int64 paymentDate:time
IapTrackersCommonStateDto lastPaymentDate:time totalPaymentsMils:int64
TrialsChapterStateDto bestPassedSector:int32 chapterRef:TrialsChapterRef expired:bool selectedCollectionIndex:int32
    updateTask:Task
TrialsSectorStateDto collectionIndex:int32 elementalDamageTagRef:ElementalDamageTagRef parentChapterId:int32
    rewardClaimed:bool
TrialsTrackerStateDto chapterRef:TrialsChapterRef stats:GameplayStatistics
TutorialState -finishTime
WeaponSkinStateDto equipped:bool isUnlocked:bool rarityRef:WeaponRarityRef unlockTask:Task weaponSkinRef:WeaponSkinRef
WeaponPerkStateDto index:int32 skinId:int32
= 2.2.2
GameState interstitialAdShowState:InterstitialAdShowStateDto
    interstitialPlacementStateTable:table<int32,InterstitialPlacementStateDto>
AdShowTrackerStateDto lastAdShowTime:time
InterstitialAdShowStateDto lastShowTime:time showCount:int32
InterstitialPlacementStateDto cooldownTask:Task placementRef:InterstitialPlacementRef
    shouldRestartTriggerTaskOnCooldown:bool triggerTask:Task
CampaignActStateDto isUnlocked:bool
RegionStateDto isUnlocked:bool
= 2.3.0
enum EcoSource Fuse Upgrade Gameplay Disassemble MysteryBox LevelUp Talent Quest Revive Event_Revive Interview Discord
    Hero_LevelUp Store StartGameplay AfkReward Iap Ad Conversion BattlepassReward PremiumBattlepassReward DailyBonus
    Hero_Evolution Assembly Event_Chest PromoCode Admin Exchange_Event Horde_Event Unlock_Task Common_Trials
    Weekly_Trials Quest_Region_Progress Sub
enum GameplayType Campaign Challenge Trials HordeEvent Tutorial
enum SubscriptionStatus Initial ActiveTrial ActivePaid Expired
gone AnalyticsPlayerState DropCounterData PlayerGameplayState InquirerState AdShowInfo GameplayStatistics
    TrialsTrackerStateDto TutorialState HordeEventDifficultyId
GameState -banned -checkEquipmentDialogShowCounter -dropCounters -inquirerStates -lastHeartbeatTime
    -lastSessionStartTime -playerGameplay -runsByRegion -timeFromLastSession -totalTimeInGame -trialsTrackerStateTable
    -tutorial analyticsPlayerState:AnalyticsPlayerStateDto
    campaignActRewardBoxClaimedStateTable:table<int32,CampaignActRewardBoxClaimedStateDto>
    completedTutorialScenarioStateTable:table<int32,CompletedTutorialScenarioStateDto>
    conditionRewardsStateTable:table<int32,ConditionRewardsStateDto>
    dropCounterStateTable:table<int32,DropCounterStateDto>
    finishedTutorialStepStateTable:table<int32,FinishedTutorialStepStateDto>
    gameplayEnemyKilledStatsTable:table<int32,GameplayEnemyKilledStatsStateDto> geoIpState:GeoIpStateDto
    inquirerStateTable:table<int32,InquirerStateDto>
    regionConditionFinishedStateTable:table<int32,RegionConditionFinishedStateDto>
    regionGameplayStatisticsStateTable:table<int32,RegionGameplayStatisticsStateDto>
    subscriptionStateTable:table<int32,SubscriptionStateDto> timeMetricsState:TimeMetricsStateDto
AdShowStateDto -info isInterrupted:bool pendingRewardId:int32 placementRef:AdPlacementRef startTime:time
AnalyticsPlayerStateDto itemEquipMetaDialog:int32 lastRunId:string metaBanner:int32
ArmoryPresetStateDto gameplayType:optional<GameplayType>
WeaponSkinStateDto -unlockTask stateTransitionTask:Task
CampaignActRewardBoxClaimedStateDto actRef:CampaignActRef index:int32
CampaignsStateDto completedCampaignRegionsCount:int32 totalRegionRunCount:int32
RegionConditionFinishedStateDto finishedBitMask:int32 regionRef:RegionRef
RegionGameplayStatisticsStateDto conditionRef:weak<RegionConditionRef> value:int32
RegionStateDto runCount:int32
ChallengeTrackerStateDto -stats roomsCleared:int32
ConditionRewardsStateDto conditionRewardsRef:ConditionRewardsRef lastConditionMet:bool
DailyBonusStateDto -isClaimedToday isClaimedTodayBonus:bool isClaimedTodayRegular:bool
DropCounterStateDto activationCount:int64 countToNextActivation:decimal dropCounterRef:DropCounterRef
EquipmentCommonStateDto checkEquipmentDialogShowCounter:int32
GameFlowStateDto forceRegionSkipUsedCount:int32 isConditionRewardWaiting:bool totalRunCount:int32
GameplayEnemyKilledStatsStateDto enemyRef:EntityRef killCounter:int32
GameplayRunStatsStateDto gameplayType:optional<GameplayType>
GameplayStatisticsStateDto -stats battleRoomsCleared:int32 bossesKilled:int32 bossRoomsCleared:int32
    campaignPlayed:int32 enemiesKilledWithHeadshot:int32 gamesAbandoned:int32 gamesLoseInRow:int32
    gamesLoseTotal:int32 gamesPlayed:int32 gamesWinInRow:int32 gamesWinTotal:int32 roomsCleared:int32
    timeInGameplaySeconds:int64
GeoIpStateDto geoLocation:string locale:string
HordeEventStateDto greatestDifficultyStarted:int32
InquirerStateDto claimed:bool tag:optional<InquirerTags>
SubscriptionStateDto cooldownTill:time currentPlanRef:SubscriptionPlanRef expirationPendingStart:time expireTime:time
    isExpirationClaimed:bool isExpirationPending:bool payCounter:int32 popupCounter:int32 status:SubscriptionStatus
    subscriptionRef:SubscriptionRef
TimeMetricsStateDto lastHeartbeatTime:time lastSessionStartTime:time timeFromLastSession:duration
    totalTimeInGame:duration
CompletedTutorialScenarioStateDto scenarioRef:BaseScenarioRef
FinishedTutorialStepStateDto stepRef:TutorialStepBaseRef
= 2.3.2
enum EcoSource Fuse Upgrade Gameplay Disassemble MysteryBox LevelUp Talent Quest Revive Event_Revive Interview Discord
    Hero_LevelUp Store StartGameplay AfkReward Iap Ad Conversion BattlepassReward PremiumBattlepassReward DailyBonus
    Hero_Evolution Assembly Event_Chest PromoCode Admin Exchange_Event Horde_Event Unlock_Task Common_Trials
    Weekly_Trials Quest_Region_Progress Sub Offerwall
enum StoreBuyOriginAnalytics Unknown Popup Offers Bank Sidearms Chapters BattlePass Gameplay Chain Event_Chest
    Carousel Landing
enum StorePendingRewardSource Store TopUp Offerwall
GameState adRevenueState:AdRevenueStateDto
StorePendingRewardStateDto -isTopUp source:StorePendingRewardSource
AdRevenueStateDto intermediateAccumulatedRevenue:decimal revenueTrackCounter:int32
= 2.3.3
GameState persistentTokenStateTable:table<int32,PersistentTokenStateDto>
AdRevenueStateDto -intermediateAccumulatedRevenue intermediateAccumulatedRevenueMicros:int64
PersistentTokenStateDto expireTime:time isInfinite:bool tokenRef:PersistentTokenRef
= 2.4.0
enum SubscriptionType NotInitialized Ambiguous Subscription Token
enum HordeEventCompleteReportType CurrencyExchange Milestones EventComplete
GameState -armoryPresetStateTable armoryPresetState:ArmoryPresetStateDto
    exchangeEventCompleteReportStateTable:table<int32,ExchangeEventCompleteReportStateDto>
    hordeEventCompleteReportStateTable:table<int32,HordeEventCompleteReportStateDto>
    subscriptionsCommonState:SubscriptionsCommonStateDto
StorePopupStateDto resetTask:Task
SubscriptionStateDto isInfinite:bool
SubscriptionsCommonStateDto subscriptionType:SubscriptionType
HordeEventCompleteReportStateDto eventRef:HordeEventRef report:InventoryGiveReport type:HordeEventCompleteReportType
HordeEventStateDto -currencyExchangeReport activationTime:time
ArmoryPresetStateDto -gameplayType autoPresetEnabled:optional<bool>
ExchangeEventCompleteReportStateDto report:InventoryGiveReport
ExchangeEventStateDto -completeReport activationTime:time
BattlePassStateDto activationTime:time
= 2.4.1
GameState battlePassCompleteStateTable:table<int32,BattlePassCompleteStateDto> clockState:ClockState
    serverGameState:ServerGameState visitedPeriodStateTable:table<int32,VisitedPeriodState>
BattlePassCompleteStateDto battlePassRef:BattlePassRef report:InventoryGiveReport
BattlePassStateDto -clearTask -isExpiredDialogShown
ClockState jumpTime:time
ServerGameState received:set<string>
VisitedPeriodState activationTime:time commonClaims:list<int32> energy:int64 eventRef:EntityRef
    isRankRewardClaimed:bool points:int64 premiumClaims:list<int32> premiumPurchased:bool
)";
// clang-format on

} // namespace Kvd::GameStateConversionSystem::Conversion
