#pragma once
#include "Partners/IPartnerSdk.h"
#include "Streams/BehaviorSubject.h"
#include "Types/TimeSpan.h"

namespace Kvd::Features::LocalNotifications {

enum class NotificationId : int32_t {
    Reminder = 1,
    NewDailyQuests,
    CurrencyRestored,
    CurrencyFullRestored,
    DecorUpgradeFinished = 6,
    GameplayPaused,
    AfkRewards,
    Quests,
    Tower,
    HordeEvent,
    Cheat = 100
};

struct LocalNotificationMessage {
    TimeSpan timeLeft; // from now until it fires
    NotificationId group{};
    int32_t idx = 0; // within the group, up to 65535
    String title, message;
};
String ToText(const LocalNotificationMessage& message);

// Schedules notifications through the notification centre of the publisher's SDK.
class LocalNotificationsOLVA final : public std::enable_shared_from_this<LocalNotificationsOLVA> {
public:
    explicit LocalNotificationsOLVA(std::shared_ptr<IPartnerSdk> sdk) : _sdk(std::move(sdk)) {}
    // Makes it the delegate of the centre, and reads the flags.
    void Connect();

    // Returns false where nothing can show notifications, as on a desktop.
    bool isAvailable() const { return _sdk->HasModule(OLVA::Modules::NotificationCenter); }
    // Emits at once to a new subscriber, and then whenever a flag or the deep link changes.
    const Observable<>& changed() const { return _changed; }
    // The permission of the operating system, and the SDK's own switch.
    bool isSystemNotificationsEnabled() const { return _isSystemEnabled; }
    bool isOLVANotificationsEnabled() const { return _isSwitchedOn; }
    // The notification that the game was opened from.
    const std::optional<LocalNotificationMessage>& deepLink() const { return _deepLink; }
    void OnDeepLinkHandled();

    // Reads both flags again. The system's may arrive a frame later.
    void UpdateIsNotificationsEnabled();
    void ConfirmAllowPushNotifications() { CallAndUpdate("enableOLVANotifications"); }
    void DisableNotifications() { CallAndUpdate("disableOLVANotifications"); }
    void RequestNotificationsPermissions() { CallAndUpdate("requestNotificationsPermissions"); }

    // Logs an error, and schedules nothing, for a time that is over or more than 500 days away.
    void Register(const LocalNotificationMessage& message);
    void CleanAllNotifications();

private:
    void CallAndUpdate(const char* method);
    void SetFlag(bool& flag, bool value);
    void OnCallback(const String& method, const OLVA::NodeList& arguments);

    const std::shared_ptr<IPartnerSdk> _sdk;
    bool _isSystemEnabled = false, _isSwitchedOn = false;
    std::optional<LocalNotificationMessage> _deepLink;
    BehaviorSubject<> _changed{Unit()};
};
using ILocalNotification = LocalNotificationsOLVA;

} // namespace Kvd::Features::LocalNotifications
