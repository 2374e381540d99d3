#pragma once
#include "Analytics/EventLog.h"
#include "Rules/GameAnalytics.h"

namespace Kvd::Analytics {

// Reports what one action took ("eco_sink") and gave ("eco_source"): one event an item, all with the same id.
class EcoTransaction final : public IEcoTransaction {
public:
    using Items = Inventory::Reference::InventoryItems;

    // An empty id is replaced by a new one.
    EcoTransaction(std::shared_ptr<EventLog> log, EcoSource source, const String& transactionId);

    String transactionId() const override { return _transactionId; }

    void LogItemFuse(EquipmentId equipmentId, const List<EquipmentId>& componentIds) override;
    void LogItemDisassemble(EquipmentId equipmentId, int32_t previousLevel, const InventoryRewards& refund) override;
    void LogItemUpgrade(EquipmentId equipmentId, const InventoryItemsPrice& price) override;
    void LogItemsSpent(const Items& items, const String& targetItem) override;
    void LogItemsSpent(const Items& items, Ref<StoreProductRef> targetProductRef) override;
    void LogItemsReceived(const InventoryRewards& items) override { LogReceipt(items.AsDictionary(), ""); }
    void LogItemsReceived(const Items& items, Ref<EntityRef> source) override { LogReceipt(items, IdOf(source)); }
    void LogItemsReceived(const Items& items, const WeakRef<StoreProductRef>& sourceOfItemRef) override;
    void LogItemsReceived(const Items& items, const String& sourceId) override { LogReceipt(items, sourceId); }
    void LogItemsReceivedFromConversion(const Items& items, const Items& sourceItems) override;
    void LogQuestItemsReceived(const Items& items, Ref<QuestRef> questRef, bool isMilestone) override;
    void LogPlayerLevelUp(const Items& reward) override { LogReceipt(reward, "levelup"); }
    void LogHeroLevelUp(const Items& items) override { LogItemsSpent(items, "hero_levelup"); }
    void LogHeroEvolution(const Items& items) override { LogItemsSpent(items, "hero_evolution"); }
    void LogHeroUnlock(const Items& items, Ref<HeroRef> heroRef) override;
    void LogEventItemsReceived(const InventoryRewards& items, int32_t milestoneIdIndex, bool isPremium) override;
    void LogDailyBonus(const Items& items, int32_t dayIndex) override;
    void LogDailyBonusMilestone(const Items& items, int32_t index) override { LogDailyBonus(items, index); }
    void LogCampaignActRewardBoxClaimed(const Items& items, Ref<CampaignActRewardBoxRef> boxRef) override;

private:
    // What an event says beside its item: "st3", and "v" in place of the transaction's source.
    struct Cause {
        String target, sourceOverride;
    };

    void Send(
        const char* name, Ref<EntityRef> item, int64_t amount, const Cause& cause, const String& stats = {}) const;
    void SendResources(const char* name, const Items& items, const Cause& cause) const;
    void LogReceipt(const Items& items, const String& sourceId, const String& sourceOverride = {}) const;
    void LogWeaponUpgradeReceipt(const Items& reward, Ref<StoreProductRef> product) const;
    String SourceName() const;

    const std::shared_ptr<EventLog> _log;
    const EcoSource _ecoSource;
    const String _transactionId;
};

} // namespace Kvd::Analytics
