#pragma once

// The order in which the rules of the features run. They are found by the names of their classes (Rules/MetaFeature.h).
namespace RulesOrder {

// When a session starts.
constexpr std::string_view Start[] = {
    "TimeMetricsRules",
    "GameplayStatisticsRules",
    "CurrencyRules",
    "PersistentTokenRules",
    "PlayerNicknameRules",
    "HeroesRules",
    "HeroTalentsRules",
    "PlayerTalentsRules",
    "EquipmentRules",
    "RegionsRules",
    "RegionGameplayStatisticsTrackerRules",
    "ArmoryPresetsRules",
    "ArmoryRules",
    "RandomDropQueueRules",
    "StoreRules",
    "SubscriptionRules",
    "AdPlacementRules",
    "AdShowRules",
    "InterstitialAdRules",
    "AfkRewardRules",
    "DailyBonusRules",
    "LeaderboardRules",
    "HordeEventRules",
    "ChallengeRules",
    "TrialsRules",
    "RateMeRules",
    "InquirerRules",
    "NetPromoterScoreRules",
};

// Rules that run in each pass of an update, in this order.
constexpr std::string_view Update[] = {
    "FeaturesBlockerRules",
    "CurrencyRules",
    "ArmoryRules",
    "SubscriptionRules",
    "RandomDropQueueRules",
    "StoreCatalogRules",
    "StorePopupRules",
    "AdPlacementRules",
    "InterstitialAdRules",
    "AfkRewardRules",
    "BattlePassRules",     // a pass is over before quests ask whether it is active
    "ExchangeEventsRules", // claims quests at the end of an event, before quests remove them
    "QuestRules",
    "DailyBonusRules",
    "HordeEventRules", // reads scores before leaderboards remove them
    "LeaderboardRules",
    "ChallengeRules",
    "TrialsRules",
    "ConditionRewardsRules",
    "GameFlowRules",
    "RateMeRules",
    "NetPromoterScoreRules",
};

} // namespace RulesOrder
