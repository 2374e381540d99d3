#include "Analytics/EcoTransaction.h"

#include "Equipment/EquipmentRules.h"
#include "Files/Guid.h"
#include "Records/Advertising.h"
#include "Records/Campaign.h"
#include "Records/Heroes.h"
#include "Records/Prices.h"
#include "Records/Quests.h"
#include "Records/Store.h"
#include "Text/AnyText.h"

namespace Kvd::Analytics {

namespace {

constexpr const char *EcoSinkEvent = "eco_sink", *EcoSourceEvent = "eco_source";

bool IsWeaponUpgrade(Ref<StoreProductRef> product) {
    return product->categoryRef && product->categoryRef->category == StoreCategory::WeaponRarityUpgrade;
}

} // namespace

EcoTransaction::EcoTransaction(std::shared_ptr<EventLog> log, EcoSource source, const String& transactionId)
    : _log(std::move(log)), _ecoSource(source),
      _transactionId(transactionId.IsNullOrEmpty() ? NewGuid().Replace("-", "") : transactionId) {}

String EcoTransaction::SourceName() const { return TextOf(_ecoSource).ToLower(); }

void EcoTransaction::Send(
    const char* name, Ref<EntityRef> item, int64_t amount, const Cause& cause, const String& stats) const {
    if (amount == 0) return;
    _log->LogEvent(name, [&] {
        Envelope envelope{EventLog::GetItemAnalyticsId(item), EventLog::GetItemAnalyticsCategory(item), cause.target,
            JsonOf("transaction_id", _transactionId),
            cause.sourceOverride.IsNullOrEmpty() ? SourceName() : cause.sourceOverride, ToText(amount)};
        if (!stats.IsNullOrEmpty())
            envelope.additional.Set("item_stats", stats);
        else if (const auto reward = item.As<EquipmentInventoryRef>(); reward && _log->parameters->isReady())
            envelope.additional.Set("item_stats",
                _log->GetItemStatsString(reward->itemRef, EquipmentRules::GetInitialFusionLevelIndex(reward), 0));
        return envelope;
    });
}

// Records that stand for the same item are added up.
void EcoTransaction::SendResources(const char* name, const Items& items, const Cause& cause) const {
    Map<String, InventoryItemCountPair> groups;
    for (const auto& [item, count] : items) {
        InventoryItemCountPair& group = groups.GetOrAdd(EventLog::GetItemAnalyticsId(item));
        if (!group.item) group.item = item;
        if (__builtin_add_overflow(group.count, count, &group.count)) group.count = INT64_MAX;
    }
    for (const auto& [id, group] : groups) Send(name, group.item, group.count, cause);
}

void EcoTransaction::LogReceipt(const Items& items, const String& sourceId, const String& sourceOverride) const {
    const bool namesItself =
        _ecoSource == EcoSource::LevelUp || _ecoSource == EcoSource::Interview || _ecoSource == EcoSource::Discord;
    SendResources(
        EcoSourceEvent, items, {sourceId.IsNullOrEmpty() && namesItself ? SourceName() : sourceId, sourceOverride});
}

void EcoTransaction::LogItemFuse(EquipmentId equipmentId, const List<EquipmentId>& componentIds) {
    EventLog::Guard([&] {
        const auto& rules = _log->parameters->Get<EquipmentRules>();
        for (const auto& [component, count] : _log->GroupItems(componentIds))
            Send(EcoSinkEvent, rules.GetItemRef(component), count, {"fuse_secondary_item"},
                _log->GetItemStatsString(component));
        const Ref<EquipmentItemRef> item = rules.GetItemRef(equipmentId);
        Send(EcoSinkEvent, item, 1, {"fuse_main_item"},
            _log->GetItemStatsString(
                item, rules.GetFusionLevelIndex(equipmentId) - 1, rules.GetUpgradeLevelIndex(equipmentId)));
        Send(EcoSourceEvent, item, 1, {"fuse"}, _log->GetItemStatsString(equipmentId));
    });
}

void EcoTransaction::LogItemDisassemble(
    EquipmentId equipmentId, int32_t previousLevel, const InventoryRewards& refund) {
    EventLog::Guard([&] {
        const auto& rules = _log->parameters->Get<EquipmentRules>();
        const Ref<EquipmentItemRef> item = rules.GetItemRef(equipmentId);
        const String stats = _log->GetItemStatsString(item, rules.GetFusionLevelIndex(equipmentId), previousLevel);
        Send(EcoSinkEvent, item, 1, {IdOf(item)}, stats);
        SendResources(EcoSourceEvent, refund.AsDictionary(), {IdOf(item)});
        Send(EcoSourceEvent, item, 1, {IdOf(item)}, stats);
    });
}

void EcoTransaction::LogItemUpgrade(EquipmentId equipmentId, const InventoryItemsPrice& price) {
    EventLog::Guard([&] {
        const Ref<EquipmentItemRef> item = _log->parameters->Get<EquipmentRules>().GetItemRef(equipmentId);
        SendResources(EcoSinkEvent, price.items, {IdOf(item)});
        Send(EcoSourceEvent, item, 1, {"upgrade"}, _log->GetItemStatsString(equipmentId));
    });
}

void EcoTransaction::LogItemsSpent(const Items& items, const String& targetItem) {
    SendResources(EcoSinkEvent, items, {targetItem});
}

void EcoTransaction::LogItemsSpent(const Items& items, Ref<StoreProductRef> product) {
    EventLog::Guard([&] {
        if (!IsWeaponUpgrade(product))
            return SendResources(
                EcoSinkEvent, items, {IdOf(product), GameAnalyticsParams::GetChainOffersSource(product)});
        for (const auto& [reward, count] : product->reward.AsDictionary())
            SendResources(EcoSinkEvent, items, {IdOf(reward), EventLog::GetItemAnalyticsCategory(reward)});
    });
}

void EcoTransaction::LogItemsReceived(const Items& items, const WeakRef<StoreProductRef>& source) {
    EventLog::Guard([&] {
        const GameAnalyticsParams& parameters = *_log->parameters;
        const Ref<StoreProductRef> product = parameters.FindProduct(source);
        if (!product) return LogReceipt(items, source.GetId());
        if (const String chain = GameAnalyticsParams::GetChainOffersSource(product); !chain.IsNull())
            return LogReceipt(items, IdOf(product), chain);
        if (const auto advert = product->price.As<AdsPriceRef>()) {
            const auto skip = parameters.TryGetNoAdsPremium();
            return skip ? LogReceipt(items, IdOf(skip), "ads_skip_prem")
                        : LogReceipt(items, advert->placementRef->name.id);
        }
        IsWeaponUpgrade(product) ? LogWeaponUpgradeReceipt(items, product) : LogReceipt(items, IdOf(product));
    });
}

void EcoTransaction::LogWeaponUpgradeReceipt(const Items& reward, Ref<StoreProductRef> product) const {
    if (product->price.As<IapPriceRef>()) return LogReceipt(reward, IdOf(product));
    const auto price = product->price.As<InventoryPriceRef>();
    if (!price || price->inventoryPrice.items.IsEmpty()) return;
    const String key = IdOf(price->inventoryPrice.GetItems()[0].item);
    for (const auto& [item, count] : reward) Send(EcoSourceEvent, item, 1, {key, "currency"});
}

void EcoTransaction::LogItemsReceivedFromConversion(const Items& items, const Items& sourceItems) {
    InventoryItemCountPair largest;
    for (const auto& [item, count] : sourceItems)
        if (!largest.item || count > largest.count) largest = {item, count};
    LogReceipt(items, IdOf(largest.item));
}

void EcoTransaction::LogQuestItemsReceived(const Items& items, Ref<QuestRef> quest, bool isMilestone) {
    LogReceipt(items,
        isMilestone ? "exchange_event_milestone_" + ToText(quest->poolRef->quests.IndexOf(quest) + 1) : IdOf(quest));
}

void EcoTransaction::LogHeroUnlock(const Items& items, Ref<HeroRef> heroRef) {
    LogHeroEvolution(items);
    Send(EcoSourceEvent, heroRef, 1, {"assemble_parts"});
}

void EcoTransaction::LogEventItemsReceived(const InventoryRewards& items, int32_t milestoneIdIndex, bool isPremium) {
    LogReceipt(items.AsDictionary(),
        (isPremium ? "premium_battlepass_reward_" : "battlepass_reward_") + ToText(milestoneIdIndex + 1));
}

void EcoTransaction::LogDailyBonus(const Items& items, int32_t dayIndex) {
    LogReceipt(items, "daily_bonus_" + ToText(dayIndex));
}

void EcoTransaction::LogCampaignActRewardBoxClaimed(const Items& items, Ref<CampaignActRewardBoxRef> boxRef) {
    LogReceipt(items, IdOf(boxRef->actRef));
}

} // namespace Kvd::Analytics
