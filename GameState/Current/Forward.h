#pragma once
#include "Records/Forward/Declare.h"
#include "Types/Id.h"

// Every record of the player's saved state and the ids of its tables' rows, in whatever namespace they live. The
// headers beside this one have the records themselves, a header for each area of the game.

namespace Kvd::Metagame {

template<class Row> struct RowIdOf;
// The type of a table's row ids: HeroId for HeroState.
template<class Row> using RowId = typename RowIdOf<Row>::Type;

} // namespace Kvd::Metagame

#define STATE(SPACE, T)                                                                                                \
    namespace SPACE {                                                                                                  \
    struct T;                                                                                                          \
    DESCRIBED(T)                                                                                                       \
    }                                                                                                                  \
    using SPACE::T;
#define ID(SPACE, T)                                                                                                   \
    namespace SPACE {                                                                                                  \
    struct T : Id<T> {                                                                                                 \
        using Id::Id;                                                                                                  \
    };                                                                                                                 \
    }                                                                                                                  \
    using SPACE::T;
#define ROW(SPACE, T, TId)                                                                                             \
    STATE(SPACE, T)                                                                                                    \
    ID(SPACE, TId)                                                                                                     \
    template<> struct Kvd::Metagame::RowIdOf<T> {                                                                      \
        using Type = TId;                                                                                              \
    };

STATE(Kvd::Meta::Rules, GameState)
STATE(Kvd::Inventory::Rules, InventoryGiveReport)
STATE(Kvd::Tasks::Rules, Task)
ID(Kvd::Features::HordeEvent::Rules, HordeEventMatchId)

ROW(Kvd::Advertising::Rules, AdPlacementState, AdPlacementId)
STATE(Kvd::Features::Advertising::State, AdRevenueState)
ROW(Kvd::Advertising::Rules, AdShowState, AdShowId)
STATE(Kvd::Advertising::Rules, AdShowTrackerState)
ROW(Kvd::AfkRewards::State, AfkRewardState, AfkRewardId)
STATE(Kvd::AnalyticsPlayer::State, AnalyticsPlayerState)
STATE(Kvd::Features::ArmoryPresets::State, ArmoryPresetState)
ROW(Kvd::BattlePass::Rules, BattlePassCompleteState, BattlePassCompleteId)
ROW(Kvd::BattlePass::Rules, BattlePassMilestoneState, BattlePassMilestoneId)
ROW(Kvd::BattlePass::Rules, BattlePassState, BattlePassId)
ROW(Kvd::Feature::Regions::State, CampaignActRewardBoxClaimedState, CampaignActRewardBoxClaimedStateId)
ROW(Kvd::Feature::Regions::State, CampaignActState, CampaignActId)
STATE(Kvd::Feature::Regions::State, CampaignsState)
ROW(Kvd::Challenge::Rules, ChallengeDifficultyState, ChallengeDifficultyId)
ROW(Kvd::Challenge::Rules, ChallengeDifficultyTrackerState, ChallengeDifficultyTrackerId)
ROW(Kvd::Challenge::Rules, ChallengeState, ChallengeId)
ROW(Kvd::Challenge::Rules, ChallengeTrackerState, ChallengeTrackerId)
STATE(Kvd::Meta::Rules, ClockState)
ROW(Kvd::Tutorial::State, CompletedTutorialScenarioState, CompletedTutorialScenarioId)
ROW(Kvd::Features::ConditionRewards::State, ConditionRewardsState, ConditionRewardsId)
STATE(Kvd::CurrencyForAds::State, CurrencyForAdsState)
ROW(Kvd::Features::Currency::State, CurrencyState, CurrencyId)
ROW(Kvd::Currency::Rules, CurrencyTrackerState, CurrencyTrackerId)
STATE(Kvd::Features::DailyBonus::State, DailyBonusState)
ROW(Kvd::Features::DropCounters::Rules, DropCounterState, DropCounterId)
STATE(Kvd::Features::Equipment::Rules, EquipmentCommonState)
ROW(Kvd::Features::Equipment::Rules, EquipmentItemState, EquipmentId)
ROW(Kvd::Features::Equipment::State, EquipmentSlotState, EquipmentSlotId)
ROW(Kvd::ExchangeEvents::Rules, ExchangeEventCompleteReportState, ExchangeEventCompleteReportId)
ROW(Kvd::ExchangeEvents::Rules, ExchangeEventState, ExchangeEventId)
ROW(Kvd::FeaturesBlocker::Rules, FeatureUnlockState, FeatureUnlockId)
ROW(Kvd::Tutorial::State, FinishedTutorialStepState, FinishedTutorialStepId)
STATE(Kvd::GameFlow::Rules, GameFlowState)
ROW(Kvd::Features::GameplayMetrics::State, GameplayEnemyKilledStatsState, GameplayEnemyId)
ROW(Kvd::Features::GameplayMetrics::State, GameplayRunStatsState, GameplayTypeId)
STATE(Kvd::Features::GameplayMetrics::State, GameplayStatisticsState)
STATE(Kvd::Features::GeoIp::Runtime::State, GeoIpState)
STATE(Kvd::Heroes::Rules, HeroesState)
ROW(Kvd::Heroes::Rules, HeroSkinState, HeroSkinId)
ROW(Kvd::Heroes::Rules, HeroState, HeroId)
STATE(Kvd::Features::HeroTalents::Rules, HeroTalentsState)
ROW(Kvd::Features::HeroTalents::Rules, HeroTalentState, HeroTalentId)
ROW(Kvd::Features::HordeEvent::Rules, HordeEventCompleteReportState, HordeEventCompleteReportId)
ROW(Kvd::Features::HordeEvent::Rules, HordeEventMilestoneState, HordeEventMilestoneId)
ROW(Kvd::Features::HordeEvent::Rules, HordeEventRunTrackerState, HordeEventIdRunTrackerId)
ROW(Kvd::Features::HordeEvent::Rules, HordeEventState, HordeEventId)
STATE(Kvd::Store::Rules, IapTrackersCommonState)
ROW(Kvd::Store::Rules, IapTrackerState, IapTrackerId)
ROW(Kvd::Inquirer::State, InquirerState, InquirerId)
STATE(Kvd::Advertising::Rules, InterstitialAdShowState)
ROW(Kvd::Features::Advertising::Scripts::Rules, InterstitialPlacementState, InterstitialAdId)
ROW(Kvd::Features::Leaderboards::Rules, LeaderboardState, LeaderboardId)
STATE(Kvd::NetPromoterScore::Rules, NetPromoterScoreState)
ROW(Kvd::Features::PersistentToken::State, PersistentTokenState, PersistentTokenId)
ROW(Kvd::Features::Drop::Rules, PityCounterState, PityCounterId)
STATE(Kvd::Features::PlayerLevel::State, PlayerLevelState)
STATE(Kvd::Features::PlayerNickname::State, PlayerNicknameState)
STATE(Kvd::Features::PlayerTalents::Scripts::Rules, PlayerTalentsState)
ROW(Kvd::Features::PlayerTalents::State, PlayerTalentState, PlayerTalentId)
ROW(Kvd::Quests::Rules, QuestState, QuestId)
ROW(Kvd::Quests::Rules, QuestTrackerState, QuestTrackerId)
ROW(Kvd::Features::Drop::Rules, RandomDropCollectionTrackerState, RandomDropCollectionTrackerId)
ROW(Kvd::Features::Drop::Rules, RandomDropElementState, RandomDropElementId)
ROW(Kvd::Features::Drop::Rules, RandomDropQueueState, RandomDropQueueId)
STATE(Kvd::Features::Randomizer::State, RandomizerState)
STATE(Kvd::Features::RateMe::Rules, RateMeState)
ROW(Kvd::Features::RateMe::Rules, RateMeTriggerState, RateMeTriggerId)
ROW(Kvd::Features::Regions::GameplayStatistics::State, RegionConditionFinishedState, RegionConditionFinishedStateId)
ROW(Kvd::Features::Regions::GameplayStatistics::State, RegionGameplayStatisticsState, RegionGameplayStatisticsStateId)
ROW(Kvd::Feature::Regions::State, RegionState, RegionId)
STATE(Kvd::SkillSurvey::Rules, SkillSurveyState)
STATE(Kvd::Store::Rules, StoreCommonState)
ROW(Kvd::Store::Rules, StorePendingRewardState, StorePendingRewardId)
STATE(Kvd::Store::Rules, StorePopupCommonState)
ROW(Kvd::Store::Rules, StorePopupState, StorePopupId)
ROW(Kvd::Store::Rules, StoreProductState, StoreProductId)
ROW(Kvd::Store::Rules, StoreProductTrackerState, StoreProductTrackerId)
STATE(Kvd::Features::Subscriptions::Rules, SubscriptionsCommonState)
ROW(Kvd::Features::Subscriptions::Rules, SubscriptionState, SubscriptionId)
STATE(Kvd::Features::TalentsReminder::State, TalentsReminderState)
STATE(Kvd::Features::TimeMetrics::Rules, TimeMetricsState)
ROW(Kvd::Features::Trials::Rules, TrialsChapterState, TrialsChapterId)
ROW(Kvd::Features::Trials::Rules, TrialsSectorState, TrialsSectorId)
ROW(Kvd::Meta::Rules, VisitedPeriodState, VisitedPeriodId)
ROW(Kvd::Features::Armory::Rules, WeaponPerkState, WeaponPerkId)
ROW(Kvd::Features::Armory::Rules, WeaponSkinState, WeaponSkinId)

#undef ROW
#undef ID
#undef STATE
