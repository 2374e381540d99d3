#include "Analytics/EcoTransaction.h"
#include "Analytics/GameAnalytics.h"
#include "Armory/ArmoryRules.h"
#include "Equipment/EquipmentRules.h"
#include "Heroes/HeroesRules.h"
#include "HordeEvent/HordeEventRules.h"
#include "Records/BattlePass.h"
#include "Records/Campaign.h"
#include "Records/Currencies.h"
#include "Records/ExchangeEvents.h"
#include "Records/GameplayConfig.h"
#include "Records/Leaderboards.h"
#include "Records/Quests.h"
#include "Records/RandomDrops.h"
#include "Rules/Tasks/ScheduleRules.h"
#include "Store/StoreCatalogRules.h"
#include "Text/AnyText.h"
#include "Trials/TrialsRules.h"
#include "Types/Describe.h"

namespace Portable::Rules::Analytics {
DESCRIBED(AnalyticsEventType)
DESCRIBE(AnalyticsEventType, VALUES(Trial, BattlePass, Exchange, Chest, HordeEvent))
} // namespace Portable::Rules::Analytics

// The events of the player's possessions and progress.
namespace Kvd::Analytics {

using Portable::Rules::Analytics::AnalyticsEventType;

// A milestone of a live event.
struct EventInfoData {
    String milestoneId = nullptr;
    int32_t milestoneNum = 0;
    String eventName;
    AnalyticsEventType eventType{};
    String eventCurrency = nullptr;
    List<String> eventChases, eventPacks;
    DateTime eventStartTime = DateTime::UnixEpoch, eventFinishTime = DateTime::UnixEpoch;

    void SetPeriod(Ref<SchedulePeriodRef> period) {
        if (!period) return;
        eventStartTime = period->startDateTime;
        eventFinishTime = period->endDateTime;
    }

    JSON::NodeMap EventInfoFields() const {
        JSON::NodeMap fields;
        fields.Set("evt_name", eventName);
        fields.Set("event_type", TextOf(eventType));
        fields.Set("event_start_dt", Format("{0:yyyy-MM-dd}", eventStartTime));
        fields.Set("event_finish_dt", Format("{0:yyyy-MM-dd}", eventFinishTime));
        fields.Set("event_chases", JsonObject::Encode(eventChases));
        fields.Set("event_packs", JsonObject::Encode(eventPacks));
        fields.Set("event_currency", eventCurrency);
        return fields;
    }
};

namespace {

// The weekly floors of trials count their weeks from 1970 on, and their names in events from 31 August 2023 on.
constexpr int32_t FirstReportedTrialsPeriod = 2800;

List<String> AvailableProducts(const GameAnalyticsParams& parameters, Ref<StoreCategoryRef> category) {
    List<String> ids;
    if (!category) return ids;
    for (const auto product : category->productRefs)
        if (parameters.IsProductAvailable(product)) ids.Add(IdOf(product));
    return ids;
}

List<String> ChaseItems(const GameAnalyticsParams& parameters, Ref<StoreCategoryRef> category) {
    List<String> ids;
    if (!category) return ids;
    for (const auto product : category->productRefs)
        if (parameters.IsProductAvailable(product) && product->visualRef && product->visualRef->chaseItemRef)
            ids.Add(IdOf(product->visualRef->chaseItemRef));
    return ids;
}

} // namespace

std::shared_ptr<IEcoTransaction> GameAnalytics::StartEcoTransaction(EcoSource source) {
    return StartEcoTransaction(source, "");
}

std::shared_ptr<IEcoTransaction> GameAnalytics::StartEcoTransaction(EcoSource source, const String& transactionId) {
    return std::make_shared<EcoTransaction>(_log, source, transactionId);
}

std::shared_ptr<IEcoTransaction> GameAnalytics::StartReviveEcoTransaction() {
    const bool isCampaign = _parameters.lastStartedGameplayType == GameplayType::Campaign;
    return StartEcoTransaction(isCampaign ? EcoSource::Revive : EcoSource::Event_Revive);
}

void GameAnalytics::LogEcoInventory() {
    if (!_parameters.isReady()) return;
    const auto logLine = [&](Ref<EntityRef> item, const String& stats, int32_t count) {
        _log->LogEvent("eco_inventory", FieldGroups::Main, [&] {
            return Envelope{.st1 = IdOf(item),
                .st2 = EventLog::GetItemAnalyticsCategory(item),
                .st3 = stats,
                .level = ToText(count)};
        });
    };
    EventLog::Guard([&] {
        const auto& equipment = _parameters.Get<EquipmentRules>();
        for (const auto& [item, count] : _log->GroupItems(equipment.GetAll()))
            logLine(equipment.GetItemRef(item), _log->GetItemStatsString(item), count);
        const auto& heroes = _parameters.Get<HeroesRules>();
        for (const HeroId hero : heroes.GetAllHeroes())
            if (heroes.IsHeroUnlocked(hero))
                logLine(heroes.GetHeroRef(hero), _parameters.GetHeroProgress(hero).Text(), 1);
        const auto& armory = _parameters.Get<ArmoryRules>();
        for (const WeaponSkinId skin : armory.GetAllWeapons())
            if (armory.IsUnlocked(skin))
                logLine(armory.GetSkinRef(skin), _parameters.GetWeaponSkinStats(skin).Text(), 1);
    });
}

void GameAnalytics::LogItemEquip(std::optional<EquipmentId> oldId, EquipmentId newId) {
    _log->LogEvent("item_equip", [&] {
        const auto& rules = _parameters.Get<EquipmentRules>();
        return Envelope{IdOf(rules.GetItemRef(newId)), oldId ? IdOf(rules.GetItemRef(*oldId)) : "null",
            _log->GetItemStatsString(newId)};
    });
}

void GameAnalytics::LogHeroEquipped(Ref<HeroRef> oldHeroRef, Ref<HeroRef> newHeroRef) {
    _log->LogEvent("item_equip", [&] {
        JsonObject progress = _parameters.GetHeroProgress(_parameters.Get<HeroesRules>().GetHeroByRef(newHeroRef));
        progress.Remove("hero_id");
        return Envelope{IdOf(newHeroRef), IdOf(oldHeroRef), progress.Text()};
    });
}

void GameAnalytics::LogEquippedWeaponChange(Ref<WeaponSkinRef> oldWeapon, Ref<WeaponSkinRef> newWeapon) {
    _log->LogEvent("item_equip", [&] { return Envelope{IdOf(newWeapon), IdOf(oldWeapon)}; });
}

void GameAnalytics::LogWeaponEquipped(Ref<WeaponSkinRef> newWeapon) { LogEquippedWeaponChange({}, newWeapon); }

void GameAnalytics::LogQuestCompleted(Ref<QuestRef> questRef) {
    _log->LogEvent("quest_complete", [&] { return Envelope{IdOf(questRef), IdOf(questRef->poolRef)}; });
}

void GameAnalytics::LogRegionConditionCompleted(Ref<RegionConditionRef> regionConditionRef) {
    _log->LogEvent("quest_complete", [&] { return Envelope{IdOf(regionConditionRef), "region_condition"}; });
}

void GameAnalytics::LogRegionUnlock(int32_t regionIndex) {
    LogMilestoneEvent(Format("region_unlock_{0}", regionIndex + 1));
}

void GameAnalytics::LogMilestone(const std::function<EventInfoData()>& describe) const {
    _log->LogEvent("event_milestone", [&] {
        const EventInfoData data = describe();
        return Envelope{.st1 = _parameters.lastRunId(),
            .st2 = data.milestoneId,
            .v = ToText(data.milestoneNum),
            .additional = data.EventInfoFields()};
    });
}

void GameAnalytics::LogQuestClaimed(const InventoryRewards& rewards, Ref<QuestRef> questRef) {
    Ref<ExchangeEventRef> event;
    for (const auto candidate : _scope->Resolve<IReference>()->GetAll<ExchangeEventRef>())
        if (!event && candidate->chestsQuestPoolRef == questRef->poolRef) event = candidate;
    StartEcoTransaction(event ? EcoSource::Exchange_Event : EcoSource::Quest)
        ->LogQuestItemsReceived(rewards.AsDictionary(), questRef, bool(event));
    if (!event) return;
    LogMilestone([&] {
        EventInfoData data{IdOf(questRef), questRef->order, IdOf(event), AnalyticsEventType::Exchange,
            IdOf(event->exchangeCurrencyRef), ChaseItems(_parameters, event->exchangeProductsCategoryRef),
            AvailableProducts(_parameters, event->offersCategoryRef)};
        data.SetPeriod(_parameters.Get<ScheduleRules>().GetCurrentPeriodRef(*event->scheduleRef));
        return data;
    });
}

void GameAnalytics::LogBattlePassMilestone(Ref<BattlePassRef> pass, Ref<SchedulePeriodRef> periodRef, int32_t index) {
    LogMilestone([&] {
        EventInfoData data{IdOf(pass->milestones[index]), index + 1, IdOf(pass), AnalyticsEventType::BattlePass,
            IdOf(pass->xpCurrency)};
        if (pass->finestReward) data.eventChases.Add(IdOf(pass->finestReward->reward));
        for (const auto boost : pass->levelBoostItems) data.eventPacks.Add(IdOf(boost));
        for (const auto boost : pass->premiumBoostItems) data.eventPacks.Add(IdOf(boost));
        data.SetPeriod(periodRef);
        return data;
    });
}

void GameAnalytics::LogTrialsMilestone(Ref<TrialsChapterRef> chapterRef, Ref<TrialsSectorRef> sectorRef,
    int32_t sectorIndex, DateTime startTime, DateTime endTime, Ref<StoreCategoryRef> storeCategoryRef,
    Ref<CurrencyRef> trialsCurrency) {
    LogMilestone([&] {
        const int32_t period = _parameters.Get<TrialsRules>().GetChapterBasedPeriodicIndex(chapterRef);
        return EventInfoData{.milestoneId = IdOf(sectorRef),
            .milestoneNum = sectorIndex + 1,
            .eventName = Format("{0}_{1}", IdOf(chapterRef), period - FirstReportedTrialsPeriod),
            .eventType = AnalyticsEventType::Trial,
            .eventCurrency = IdOf(trialsCurrency),
            .eventChases = ChaseItems(_parameters, storeCategoryRef),
            .eventStartTime = startTime,
            .eventFinishTime = endTime};
    });
}

void GameAnalytics::LogChestEventMilestone(Ref<StoreProductRef> product) {
    LogMilestone([&] {
        const auto catalog = product->catalogRef.As<StoreProductCatalogRef>();
        EventInfoData data{.milestoneId = IdOf(product),
            .milestoneNum = catalog ? catalog->products.IndexOf(product) + 1 : 0,
            .eventName = IdOf(product->groupRef),
            .eventType = AnalyticsEventType::Chest,
            .eventCurrency = ""};
        if (const auto period = StoreCatalogRules::GetTimePeriod(product)) {
            data.eventStartTime = period->startTime;
            data.eventFinishTime = period->endTime;
        }
        for (const auto& [item, count] : product->reward.AsDictionary()) {
            const auto queue = item.As<RandomDropQueueRef>();
            if (!queue) continue;
            for (const auto chase : queue->chaseItemRefs) data.eventChases.Add(IdOf(chase));
            break;
        }
        return data;
    });
}

void GameAnalytics::LogHordeMilestone(Ref<HordeEventRef> event, Ref<HordeEventMilestoneRef> milestone, int32_t index) {
    LogMilestone([&] {
        EventInfoData data{.milestoneId = IdOf(milestone),
            .milestoneNum = index + 1,
            .eventName = IdOf(event),
            .eventType = AnalyticsEventType::HordeEvent,
            .eventChases = ChaseItems(_parameters, event->storeCategoryRef),
            .eventPacks = AvailableProducts(_parameters, event->offersCategoryRef)};
        data.SetPeriod(_parameters.GetHordeEventPeriodRef(event));
        return data;
    });
}

void GameAnalytics::LogEventLeaderboard(Ref<HordeEventRef> event, Ref<LeaderboardSegmentationRef> segmentation,
    HordeEventId, int32_t score, int64_t eventRank) {
    _log->LogEvent("event_leaderboard", [&] {
        EventInfoData data{.eventName = IdOf(event), .eventType = AnalyticsEventType::HordeEvent};
        data.SetPeriod(_parameters.GetHordeEventPeriodRef(event));
        Envelope envelope{.st1 = _parameters.lastRunId(),
            .st2 = IdOf(event->leaderboardRef),
            .st3 = IdOf(segmentation),
            .v = ToText(eventRank),
            .additional = data.EventInfoFields()};
        envelope.additional.Set("event_scores_total", score);
        return envelope;
    });
}

} // namespace Kvd::Analytics
