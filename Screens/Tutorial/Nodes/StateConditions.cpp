/*
 * Reduces the rules and models of equipment, heroes, talents, store, currencies and quests to yes
 * or no. The conditions only read; none of them changes its own fields. Some compare the present
 * with a number noted earlier, such as a level, a bought count or a balance, so that number must
 * be stored before the player acts. In the joined tests the order matters: the check that a value
 * exists stands before the part that dereferences it.
 */
#include "Records/Currencies.h"
#include "Records/Talents.h"
#include "Screens/Tutorial/Nodes/TutorialTasks.h"

// Conditions on the player's saved state. A parameter without a value makes a condition false.
namespace Kvd::Tutorial::BehaviourTree {

namespace {

// Both parts must hold: a step that is already finished is not available, even when its condition
// is still met.
TUTORIAL_CONDITION_OF(BtTutorialIsAvailableNode, EntityRefId, tutorialName,
    !game().tutorialModel->rules.HasFinishedTutorialStep(Record<TutorialMetaStepRef>(tutorialName)) &&
        game().tutorialModel->rules.IsTutorialConditionMet(Record<TutorialMetaStepRef>(tutorialName)))
TUTORIAL_CONDITION(BtTutorialCanStartGameplay, game().gameFlowModel->rules.CanStartGameplay())
TUTORIAL_CONDITION_OF(BtTutorialIsDlcGateDownloaded, EntityRefId, dlcGate,
    game().dlcGateAssetManager->IsDownloaded(Record<TutorialDlcGateCheckRef>(dlcGate)->gateRef))

// Equipment.

TUTORIAL_CONDITION_OF(BtTutorialCanUpgradeEquipment, std::optional<EquipmentId>, equipmentId,
    IsOwned(equipmentId) && equipment().CanUpgradeLevel(*equipmentId))
TUTORIAL_CONDITION_OF(BtTutorialIsEquipmentEquipped, std::optional<EquipmentId>, equipmentId,
    IsOwned(equipmentId) && equipment().IsEquipped(*equipmentId))
TUTORIAL_CONDITION(BtTutorialWearsEquipment, !equipment().GetEquippedItems().IsEmpty())
TUTORIAL_CONDITION(BtTutorialHasUpgradedEquipment, equipment().GetTotalUpgradeCount() > 0)
TUTORIAL_CONDITION(BtTutorialHasFusedEquipment, equipment().GetTotalFusionCount() > 0)
TUTORIAL_CONDITION_OF(BtTutorialCanDowngrade, std::optional<EquipmentId>, downgradableEquipmentId,
    IsOwned(downgradableEquipmentId) && equipment().CanDowngradeLevel(*downgradableEquipmentId))

// Not used by the game.
struct BtTutorialIsEquipmentUpgraded final : TutorialCondition {
    std::optional<EquipmentId> equipmentId;
    // Must be noted before the player upgrades. With the initial -1 every owned item at index 0 or
    // above passes at once, since -1 < 0.
    int32_t equipmentItemGrade = -1; // its upgrade level index when it was chosen

    bool OnCheck() override {
        // The comparison is strict: with 2 noted, index 2 is false and index 3 is true. Ownership
        // is tested first because the id is dereferenced after it.
        return IsOwned(equipmentId) && equipmentItemGrade < equipment().GetUpgradeLevelIndex(*equipmentId);
    }
};
DESCRIBE(BtTutorialIsEquipmentUpgraded, BASE(ConditionTask) FIELDS(equipmentId, equipmentItemGrade))

// True while the suggested fusion is possible and has not happened.
struct BtTutorialCanCommitEquipmentFusion final : TutorialCondition {
    // Item and components of the suggestion, which are read only after IsEmpty() has returned
    // false.
    BtTutorialFusionSuggestionData fusionableEquipment;
    // The item's fusion level index from before the lesson. Once the current index differs from
    // it, the condition is false.
    int32_t initialFusionLevel = 0;

    bool OnCheck() override {
        // Binds by position, so the suggestion's item has to stay its first member and the
        // components its second.
        const auto& [item, components] = fusionableEquipment;
        // Emptiness is ruled out before anything is dereferenced, and the target and each
        // component must be owned before the rules are asked about them. The level test tells a
        // fusion that is still to come from one already made: with level 1 noted and level 2
        // reached the result is false, even if the same item could be fused again.
        return !fusionableEquipment.IsEmpty() && IsOwned(item) &&
               std::ranges::all_of(*components, [this](EquipmentId component) { return IsOwned(component); }) &&
               equipment().GetFusionLevelIndex(*item) == initialFusionLevel &&
               equipment().CanCommitFusion(*item, *components);
    }
};
DESCRIBE(BtTutorialCanCommitEquipmentFusion, BASE(ConditionTask) FIELDS(fusionableEquipment, initialFusionLevel))

// Heroes, talents and weapons.

// A new player has one hero.
TUTORIAL_CONDITION(BtTutorialHasHiredHero,
    std::ranges::count_if(heroes().GetAllHeroes(), [this](HeroId hero) { return heroes().IsHeroUnlocked(hero); }) > 1)
TUTORIAL_CONDITION_OF(BtTutorialCanEquipHero, std::optional<HeroId>, heroId,
    heroId&& heroes().CanEquipHero(*heroId) == CantEquipHeroReason::None)
TUTORIAL_CONDITION_OF(
    BtTutorialCanEvoluteHero, std::optional<HeroId>, heroId, heroId&& heroes().CanEvoluteHero(*heroId))
TUTORIAL_CONDITION_OF(BtTutorialIsHeroEquipped, std::optional<HeroId>, heroId,
    heroId&& heroes().CanEquipHero(*heroId) == CantEquipHeroReason::IsEquipped)
TUTORIAL_CONDITION_OF(BtTutorialCanEquipWeaponSkin, EntityRefId, weaponSkin,
    armory().CanEquip(armory().GetSkinByRef(Record<WeaponSkinRef>(weaponSkin))))
TUTORIAL_CONDITION_OF(BtTutorialIsEquippedWeaponSkin, EntityRefId, weaponSkin,
    armory().IsEquipped(armory().GetSkinByRef(Record<WeaponSkinRef>(weaponSkin))))

struct BtTutorialCanBuyTalent final : TutorialCondition {
    // Names the record; the talent's id is looked up from it on each check.
    EntityRefId talentRef;

    bool OnCheck() override {
        const PlayerTalentsRules& talents = game().playerTalentsModel->rules;
        // Only the code None passes, so every reason against the purchase gives the same false.
        return talents.CanPurchaseTalent(talents.GetTalentId(Record<PlayerTalentRef>(talentRef))) ==
               CanPurchasePlayerTalentErrorCode::None;
    }
};
DESCRIBE(BtTutorialCanBuyTalent, BASE(ConditionTask) FIELDS(talentRef))

// The store.

TUTORIAL_CONDITION_OF(
    BtTutorialExistsBBValueOfStoreProductRef, EntityRefId, storeProductRefId, !storeProductRefId.IsEmpty())
TUTORIAL_CONDITION(BtTutorialIsLandingSubscriptionPaid,
    game().subscriptionModel->rules.IsPaid(game().subscriptionModel->rules.GetLandingSubscription()))
TUTORIAL_CONDITION(BtTutorialIsLandingSubscriptionPurchaseAvailable,
    game().subscriptionModel->IsPurchaseAvailable(game().subscriptionModel->rules.GetLandingSubscription()))

struct BtTutorialCanBuyBBStoreProductRef final : TutorialCondition {
    EntityRefId storeProductRefId;

    bool OnCheck() override {
        // Has to come before Record(), so that an unset reference gives false without a lookup.
        if (storeProductRefId.IsEmpty()) return false;
        // The catalogue may have no product for the record; the empty result then makes the
        // condition false.
        const auto product = catalog().GetStoreProductIdByRef(Record<StoreProductRef>(storeProductRefId));
        // Insufficient funds have a code of their own and so count as not being able to buy.
        return product && game().storeModel->CanBuy(*product) == CanBuyErrorCode::None;
    }
};
DESCRIBE(BtTutorialCanBuyBBStoreProductRef, BASE(ConditionTask) FIELDS(storeProductRefId))

struct BtTutorialIsProductBought final : TutorialCondition {
    // Names the product by record, while BtTutorialIsProductIdBought names it by store id.
    // BtTutorialCacheMysteryBox fills a field of this name.
    std::optional<EntityRefId> cachedStoreProductRef;
    // The total from before the purchase. Without it there is nothing to compare with, and the
    // condition is false.
    std::optional<int32_t> cachedBoughtCount;

    bool OnCheck() override {
        // True as soon as the total exceeds the noted one: with 2 noted, a total of 2 is false and
        // 3 is true. Purchases made before the count was noted do not matter.
        return cachedStoreProductRef && cachedBoughtCount &&
               *cachedBoughtCount <
                   game().storeModel->GetTotalBoughtCount(Record<StoreProductRef>(*cachedStoreProductRef));
    }
};
DESCRIBE(BtTutorialIsProductBought, BASE(ConditionTask) FIELDS(cachedStoreProductRef, cachedBoughtCount))

struct BtTutorialIsProductIdBought final : TutorialCondition {
    // Same name and type as the id that ProductSearch stores together with its bought count.
    std::optional<StoreProductId> cachedStoreProductId;
    std::optional<int32_t> cachedBoughtCount;

    bool OnCheck() override {
        // The noted id may no longer be in the catalogue, so HasProduct() is asked before the
        // total is. A product that has gone counts as not bought.
        return cachedStoreProductId && cachedBoughtCount && catalog().HasProduct(*cachedStoreProductId) &&
               *cachedBoughtCount < game().storeModel->GetTotalBoughtCount(*cachedStoreProductId);
    }
};
DESCRIBE(BtTutorialIsProductIdBought, BASE(ConditionTask) FIELDS(cachedStoreProductId, cachedBoughtCount))

struct BtTutorialIsCurrencySpent final : TutorialCondition {
    // Must be the currency whose balance was noted in cachedCurrencyCount.
    EntityRefId currencyRef;
    // The balance from before the player spends. Zero is a valid note, but no balance of 0 or more
    // can then pass.
    std::optional<int64_t> cachedCurrencyCount;

    bool OnCheck() override {
        // Compares balances, not single payments. From a noted 100, a balance of 99 is true; after
        // spending 30 and earning 30 it is 100 again and the result is false.
        return cachedCurrencyCount &&
               game().currencyModel.GetQuantity(Record<CurrencyRef>(currencyRef)) < *cachedCurrencyCount;
    }
};
DESCRIBE(BtTutorialIsCurrencySpent, BASE(ConditionTask) FIELDS(currencyRef, cachedCurrencyCount))

// Quests, the pass, and rewards for the time away.

TUTORIAL_CONDITION_OF(BtTutorialCanClaimQuest, QuestId, bbQuestId,
    game().questsModel->rules.Exists(bbQuestId) &&
        game().questsModel->rules.CanClaim(bbQuestId) == QuestClaimErrorCode::None)
TUTORIAL_CONDITION(BtTutorialHasAFKRewardsToConsume, game().afkRewardsModel->rules.CanConsume())
TUTORIAL_CONDITION(
    BtTutorialIsAnyBattlePassActive, game().battlePassModel->rules.IsFeatureAvailable() &&
                                         !game().battlePassModel->rules.GetActiveBattlePassIds().IsEmpty())

// Not used by the game.
struct BtTutorialShouldAnyBattlePassStartupDialogBeShown final : TutorialCondition {
    // One active pass whose startup dialog has not been shown is enough. Without active passes
    // any_of is false, and when the feature is unavailable the passes are not looked at.
    bool OnCheck() override {
        const BattlePassRules& passes = game().battlePassModel->rules;
        return passes.IsFeatureAvailable() &&
               std::ranges::any_of(passes.GetActiveBattlePassIds(),
                   [&](BattlePassId pass) { return !passes.IsStartupDialogShown(pass); });
    }
};
DESCRIBE(BtTutorialShouldAnyBattlePassStartupDialogBeShown, BASE(ConditionTask))

} // namespace

} // namespace Kvd::Tutorial::BehaviourTree
