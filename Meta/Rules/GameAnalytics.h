#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Events.h"
#include "Records/Forward/Rooms.h"
#include "Records/Forward/Store.h"
#include "Records/InventoryRewards.h"
#include "Records/Rewards.h"
#include "Reference/WeakRef.h"

#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-parameter"

namespace Portable::Rules::Analytics {

using Kvd::Inventory::Reference::InventoryItems;

enum class AnalyticsEventType : int32_t { Trial, BattlePass, Exchange, Chest, HordeEvent };

// Records what one action of the player took and gave. This base class ignores it.
class IEcoTransaction {
public:
    virtual ~IEcoTransaction() = default;

    virtual String transactionId() const { return {}; }

    virtual void LogItemFuse(EquipmentId equipmentId, const List<EquipmentId>& componentIds) {}
    virtual void LogItemDisassemble(EquipmentId equipmentId, int32_t previousLevel, const InventoryRewards& refund) {}
    virtual void LogItemUpgrade(EquipmentId equipmentId, const InventoryItemsPrice& price) {}
    virtual void LogItemsSpent(const InventoryItems& items, const String& targetItem) {}
    virtual void LogItemsSpent(const InventoryItems& items, Ref<StoreProductRef> targetProductRef) {}
    virtual void LogItemsReceived(const InventoryRewards& items) {}
    virtual void LogItemsReceived(const InventoryItems& items, Ref<EntityRef> sourceOfItemRef) {}
    virtual void LogItemsReceived(const InventoryItems& items, const WeakRef<StoreProductRef>& sourceOfItemRef) {}
    virtual void LogItemsReceived(const InventoryItems& items, const String& sourceOfItemId) {}
    virtual void LogItemsReceivedFromConversion(const InventoryItems& items, const InventoryItems& sourceItems) {}
    virtual void LogQuestItemsReceived(const InventoryItems& items, Ref<QuestRef> questRef, bool isMilestone) {}
    virtual void LogPlayerLevelUp(const InventoryItems& reward) {}
    virtual void LogHeroLevelUp(const InventoryItems& items) {}
    virtual void LogHeroEvolution(const InventoryItems& items) {}
    virtual void LogHeroUnlock(const InventoryItems& items, Ref<HeroRef> heroRef) {}
    virtual void LogEventItemsReceived(const InventoryRewards& items, int32_t milestoneIdIndex, bool isPremium) {}
    virtual void LogDailyBonus(const InventoryItems& items, int32_t dayIndex) {}
    virtual void LogDailyBonusMilestone(const InventoryItems& items, int32_t milestoneIndex) {}
    virtual void LogCampaignActRewardBoxClaimed(const InventoryItems& items, Ref<CampaignActRewardBoxRef> boxRef) {}
};

class IEcoAnalytics {
public:
    virtual ~IEcoAnalytics() = default;

    // Starts a transaction with a new id, or with one that ties it to another.
    virtual std::shared_ptr<IEcoTransaction> StartEcoTransaction(EcoSource source) { return Silent(); }
    virtual std::shared_ptr<IEcoTransaction> StartEcoTransaction(EcoSource source, const String& transactionId) {
        return Silent();
    }
    virtual std::shared_ptr<IEcoTransaction> StartReviveEcoTransaction() { return Silent(); }

private:
    static std::shared_ptr<IEcoTransaction> Silent() {
        static const auto silent = std::make_shared<IEcoTransaction>();
        return silent;
    }
};

// The analytics events of rules, which never change the state. This base class ignores them, and is what a server uses.
class IGameAnalytics : public IEcoAnalytics {
public:
    virtual void LogItemEquip(std::optional<EquipmentId> oldEquipmentId, EquipmentId newEquipmentId) {}
    virtual void LogQuestCompleted(Ref<QuestRef> questRef) {}
    virtual void LogRegionConditionCompleted(Ref<RegionConditionRef> regionConditionRef) {}
    virtual void LogHeroEquipped(Ref<HeroRef> oldHeroRef, Ref<HeroRef> newHeroRef) {}
    virtual void LogEquippedWeaponChange(Ref<WeaponSkinRef> oldWeapon, Ref<WeaponSkinRef> newWeapon) {}
    virtual void LogWeaponEquipped(Ref<WeaponSkinRef> newWeapon) {}
    virtual void LogRegionUnlock(int32_t regionIndex) {}
    virtual void LogQuestClaimed(const InventoryRewards& rewards, Ref<QuestRef> questRef) {}
    virtual void LogBattlePassMilestone(
        Ref<BattlePassRef> battlePassRef, Ref<SchedulePeriodRef> periodRef, int32_t battlePassRewardIndex) {}
    virtual void LogChestEventMilestone(Ref<StoreProductRef> storeProductRef) {}
    virtual void LogHordeMilestone(
        Ref<HordeEventRef> hordeEventRef, Ref<HordeEventMilestoneRef> milestoneRef, int32_t milestoneIndex) {}
    virtual void LogEventLeaderboard(Ref<HordeEventRef> hordeEventRef,
        Ref<LeaderboardSegmentationRef> leaderboardSegmentationRef, HordeEventId eventId, int32_t score,
        int64_t eventRank) {}
    virtual void LogStoreSubscriptionPurchaseSuccess(
        Ref<SubscriptionPlanRef> subscriptionPlanRef, const String& transactionId) {}
    virtual void LogTrialsMilestone(Ref<TrialsChapterRef> chapterRef, Ref<TrialsSectorRef> sectorRef,
        int32_t sectorIndex, DateTime startTime, DateTime endTime, Ref<StoreCategoryRef> storeCategoryRef,
        Ref<CurrencyRef> trialsCurrency) {}
    virtual void LogSubscriptionTrialStart() {}
    virtual void LogIntermediateAccumulatedAdsRevenue(int64_t accumulatedRevenueMicros) {}
};

} // namespace Portable::Rules::Analytics

#pragma clang diagnostic pop

using Portable::Rules::Analytics::IEcoAnalytics;
using Portable::Rules::Analytics::IEcoTransaction;
using Portable::Rules::Analytics::IGameAnalytics;
