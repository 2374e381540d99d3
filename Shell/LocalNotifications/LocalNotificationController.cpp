#include "Shell/LocalNotifications/LocalNotificationController.h"

#include "AfkRewards/AfkRewardRules.h"
#include "Diagnostics/Log.h"
#include "HordeEvent/HordeEventRules.h"
#include "Quests/QuestsModel.h"
#include "Records/GameConfig.h"
#include "Records/Interface.h"
#include "Records/Schedules.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Rules/EntitySorterModel.h"
#include "Rules/ILocalClientPrefs.h"
#include "Rules/MetaScopeEntry.h"
#include "Rules/TimeContext.h"
#include "Scene/Application.h"
#include "Shell/Common/MetaNavigator.h"
#include "Store/StoreCatalogRules.h"
#include "Streams/Combine.h"

namespace Kvd::Features::LocalNotifications {

static const MetaScopeEntry localNotificationsRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<ILocalNotification>();
    scope.Bind<ILocalNotificationController>();
});

LocalNotificationController::LocalNotificationController(
    std::shared_ptr<ILocalNotification> device, std::shared_ptr<MetaModel> meta, OwnScope scope)
    : backEnd(std::move(device)), _meta(std::move(meta)), _scope(scope),
      _config(_meta->rules.configRef.notificationsConfigRef) {
    const Application& application = Application::Get();
    const auto onLeave = [this] {
        backEnd->CleanAllNotifications();
        if (isNotificationsEnabled()) PrepareNotifications();
    };
    CombineLatest(
        [](bool isFocused, bool isPaused) { return isFocused && !isPaused; }, application.focused, application.paused)
        .StartWith(true)
        .DistinctUntilChanged()
        .Skip(1)
        .Subscribe([this, onLeave](bool isInForeground) {
        isInForeground ? OnReturn() : onLeave();
    }).AddTo(_subscriptions);
    application.quitting.Subscribe(onLeave).AddTo(_subscriptions);
    backEnd->Connect();
    backEnd->CleanAllNotifications();

    constexpr const char* askedKey = "LocalNotificationControllerInitialized";
    if (const auto preferences = scope->Resolve<ILocalClientPrefs>(); !preferences->HasKey(askedKey)) {
        backEnd->RequestNotificationsPermissions();
        preferences->SetInt(askedKey, 0);
    }
}

void LocalNotificationController::OnReturn() const {
    backEnd->CleanAllNotifications();
    backEnd->UpdateIsNotificationsEnabled();
}

void LocalNotificationController::Register(
    NotificationId group, int32_t idx, const LocalizedStringId& message, TimeSpan timeLeft) const {
    backEnd->Register({.timeLeft = timeLeft,
        .group = group,
        .idx = idx,
        .message = _scope->Resolve<ILocalization>()->GetStringSafe(message)});
}

TimeSpan LocalNotificationController::Until(DateTime time) const {
    return time - _scope->Resolve<ITimeContext>()->utcTime();
}

void LocalNotificationController::PrepareNotifications() const {
    if (_config->absenceEnabled)
        for (const int32_t minutes : _config->reminderMinutesList)
            Register(
                NotificationId::Reminder, 0, LocalizedStringId(_config->reminderMessage), minutes * TimeSpan::Minute);
    if (_config->currencyEnabled) RegisterCurrencyRestored();
    if (_config->gameplayPauseEnabled && _scope->Resolve<MetaNavigator>()->isGameplayStarted())
        Register(NotificationId::GameplayPaused, 0, LocalizedStringId(_config->gameplayPauseMessage),
            _config->gameplayPauseMinutes * TimeSpan::Minute);
    RegisterAfkRewardsNotification();
    if (_config->questsEnabled) RegisterQuestsNotification();
    if (_config->hordeEventEnabled) RegisterHordeEventNotification();
}

void LocalNotificationController::RegisterCurrencyRestored() const {
    const auto& currencies = _meta->rules.Get<CurrencyRules>();
    const TimeSpan untilSome =
        currencies.GetTimeUntilCountRecover(_config->restoringCurrency, _config->minCurrencyRestoredCount);
    const TimeSpan untilFull = currencies.GetTimeUntilFullRecover(_config->restoringCurrency);
    if (untilSome > TimeSpan() && untilSome <= untilFull)
        Register(
            NotificationId::CurrencyRestored, 0, LocalizedStringId(_config->minCurrencyRestoredMessage), untilSome);
    if (untilFull > TimeSpan())
        Register(NotificationId::CurrencyFullRestored, 0, LocalizedStringId(_config->fullCurrencyRestoredMessage),
            untilFull);
}

void LocalNotificationController::RegisterAfkRewardsNotification() const {
    const auto& rewards = _meta->rules.Get<AfkRewardRules>();
    if (!rewards.IsFeatureAvailable()) return;
    if (_config->afkRewardsEnabled)
        Register(NotificationId::AfkRewards, 0, LocalizedStringId(_config->afkRewardsMessage),
            _config->afkRewardsMinutes * TimeSpan::Minute);
    if (!_config->afkRewardsFreeEnabled) return;
    const auto& catalog = _meta->rules.Get<StoreCatalogRules>();
    for (const StoreProductId boost : rewards.GetBoostItems()) {
        if (!catalog.GetPrice(boost).As<FreePriceRef>()) continue;
        for (const TaskProgress& progress : catalog.GetTimerTaskProgress(boost))
            if (progress.taskRef == catalog.GetProductRef(boost)->removeTask && progress.nextUpdateTime)
                return Register(NotificationId::AfkRewards, 1, LocalizedStringId(_config->afkRewardsFreeMessage),
                    Until(*progress.nextUpdateTime));
        return;
    }
}

// At most one falls on each day of the week.
void LocalNotificationController::RegisterQuestsNotification() const {
    const auto& quests = _meta->rules.Get<QuestRules>();
    std::vector<Ref<QuestPoolRef>> pools;
    for (const auto& [pool, message] : _config->questPoolUpdatedMessages) pools.push_back(pool);
    const EntitySorterModel sorters(_meta->rules.reference);
    const auto isBefore = sorters.GetSorter(_meta->rules.configRef.questsConfigRef->poolsEntitySorterRef);
    std::ranges::stable_sort(pools, [&](Ref<QuestPoolRef> a, Ref<QuestPoolRef> b) { return isBefore(b->id, a->id); });

    Set<int64_t> usedDays;
    Set<Ref<QuestPoolsGroupRef>> handledGroups;
    int32_t idx = 0;
    for (const Ref<QuestPoolRef> pool : pools) {
        if (handledGroups.Contains(pool->poolGroupRef)) continue;
        std::optional<DateTime> time = quests.GetPoolExpireTime(pool);
        if (!time) {
            handledGroups.Add(pool->poolGroupRef);
            if (const auto next = _scope->Resolve<QuestsModel>()->GetGroupNextPoolStartingPool(pool->poolGroupRef))
                time = quests.GetPoolStartTime(next);
        }
        if (!time || !usedDays.Add(time->Ticks() / TimeSpan::Day.Ticks() % 7)) continue;
        const String& message = _config->questPoolUpdatedMessages.Get(pool);
        if (message.IsNullOrEmpty()) continue;
        if (Until(*time) <= TimeSpan()) // the rules renew the quests when the player is back
            LOG(Debug,
                "LocalNotificationController.RegisterQuestsNotification() Failed to register QuestsNotification, "
                "timeLeft is negative. quest pool {0}; updateTime {1: dd.MM.yy HH:mm:ss}; utcTime {2: dd.MM.yy "
                "HH:mm:ss}",
                pool->id, *time, *time - Until(*time));
        else if (*time < DateTime::Max)
            Register(NotificationId::Quests, idx++, LocalizedStringId(message), Until(*time));
    }
}

void LocalNotificationController::RegisterHordeEventNotification() const {
    const auto& events = _meta->rules.Get<HordeEventRules>();
    if (const List<HordeEventId> active = events.GetActiveEvents(); !active.IsEmpty()) {
        const TimeSpan untilFull =
            _meta->rules.Get<CurrencyRules>().GetTimeUntilFullRecover(events.GetEnergyCurrencyRef(active[0]));
        if (untilFull > TimeSpan())
            Register(NotificationId::CurrencyFullRestored, 0, _config->hordeEventFullEnergyRestoreMessage, untilFull);
    } else if (const auto next = events.GetNearestFutureEventRef()) {
        Register(NotificationId::HordeEvent, 0, _config->hordeEventNextEventStartMessage,
            Until(next->nextPeriodRef->startDateTime));
    }
}

} // namespace Kvd::Features::LocalNotifications
