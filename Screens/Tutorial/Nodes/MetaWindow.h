/*
 * Maps the short window names used in the tutorial's data to the class names of view models. A
 * lookup goes from name to viewModel, and the class name is then resolved to a type at run time,
 * so a misspelt entry still compiles.
 */
#pragma once

namespace Kvd::Tutorial::BehaviourTree {

// The windows that the tutorial's tree can ask for, each with the class of its view model.
struct MetaWindow {
    // Both views point to string literals, which live as long as the program, so copies of an
    // entry stay valid.
    std::string_view name, viewModel;
};
// Names must be unique, because TypeOfWindow() takes the first match; otherwise the order has no
// meaning. A name need not resemble its class: "ItemDetailsDialog" stands for
// EquipmentInstanceDetailsWindow.
constexpr MetaWindow MetaWindows[] = {
    {"Landing", "LandingScreenContentViewModel"},
    {"Equipment", "EquipmentScreenViewModel"},
    {"Quests", "QuestScreenViewModel"},
    {"Talents", "TalentsScreenViewModel"},
    {"AfkRewards", "AfkRewardsDialogViewModel"},
    {"EquipmentFusionDialog", "EquipmentFusionWindowViewModel"},
    {"ItemDetailsDialog", "EquipmentInstanceDetailsWindow"},
    {"EquipmentRecycleDialog", "EquipmentRecycleWindowViewModel"},
    {"Heroes", "HeroesScreenViewModel"},
    {"BattlePass", "BattlePassWindowViewModel"},
    {"Store", "StoreViewModel"},
    {"Campaigns", "CampaignsScreenViewModel"},
    {"NewHeroFanfare", "NewHeroFanfareViewModel"},
    {"HardLockWindow", "HardLockWindowViewModel"},
    {"ExchangeEvent", "ExchangeEventWindowViewModel"},
    {"GenericReward", "GenericRewardViewModel"},
    {"GenericWindow", "GenericWindowViewModel"},
    {"Armory", "ArmoryScreenViewModel"},
    {"Challenge", "ChallengeWindowViewModel"},
    {"Trials", "TrialsWindowViewModel"},
    {"TutorialDialog", "MetaTutorialMessageViewModel"},
    {"MysteryBoxReward", "MysteryBoxRewardViewModel"},
    {"WeaponSkinRarityUpgradeWindow", "WeaponSkinRarityUpgradeWindowViewModel"},
    {"WeaponSkinRarityPurchaseConfirmationWindow", "WeaponSkinRarityPurchaseConfirmationWindowViewModel"},
    {"SubscriptionWindow", "SubscriptionWindowViewModel"},
};

} // namespace Kvd::Tutorial::BehaviourTree
