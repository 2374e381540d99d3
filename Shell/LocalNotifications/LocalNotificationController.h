#pragma once
#include "DI/OwnScope.h"
#include "Localization/Localization.h"
#include "Rules/MetaModel.h"
#include "Shell/LocalNotifications/LocalNotificationsOLVA.h"

namespace Kvd::Features::LocalNotifications {

// Decides which reminders the device shows while the player is away. Leaving the foreground or quitting schedules them
// all anew, and returning cancels them.
class LocalNotificationController final : public IDisposable {
public:
    LocalNotificationController(
        std::shared_ptr<ILocalNotification> backEnd, std::shared_ptr<MetaModel> meta, OwnScope scope);
    void Dispose() override { _subscriptions.Dispose(); }

    bool isNotificationsEnabled() const {
        return backEnd->isSystemNotificationsEnabled() && backEnd->isOLVANotificationsEnabled();
    }

    // The platform's notifications, for their flags, their switch and the deep link.
    const std::shared_ptr<ILocalNotification> backEnd;

private:
    void OnReturn() const;
    void PrepareNotifications() const;
    void RegisterCurrencyRestored() const;
    void RegisterAfkRewardsNotification() const;
    void RegisterQuestsNotification() const;
    void RegisterHordeEventNotification() const;
    void Register(NotificationId group, int32_t idx, const LocalizedStringId& message, TimeSpan timeLeft) const;
    TimeSpan Until(DateTime time) const;

    const std::shared_ptr<MetaModel> _meta;
    const OwnScope _scope;
    const Ref<NotificationConfigRef> _config;
    CompositeDisposable _subscriptions;
};
using ILocalNotificationController = LocalNotificationController;

} // namespace Kvd::Features::LocalNotifications

using Kvd::Features::LocalNotifications::ILocalNotificationController;
