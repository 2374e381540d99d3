#include "Shell/LocalNotifications/LocalNotificationsOLVA.h"

#include "Diagnostics/Log.h"
#include "Partners/OLVANotification.h"
#include "Text/Format.h"
#include "Text/Parse.h"

namespace Kvd::Features::LocalNotifications {

using OLVA::Modules::NotificationCenter;

constexpr int32_t AllNotificationTypes = 1, GroupShift = 16;

String ToText(const LocalNotificationMessage& message) {
    return Format("LocalNotificationMessage (timeLeft: {0:c}; title: '{1}'; message: '{2}'; ids: {3}; group: {4})",
        message.timeLeft, message.title, message.message, message.idx, static_cast<int32_t>(message.group));
}

void LocalNotificationsOLVA::Connect() {
    _sdk->Call(NotificationCenter, "setDelegate",
        [own = weak_from_this()](const String& method, const OLVA::NodeList& arguments) {
        if (const auto self = own.lock()) self->OnCallback(method, arguments);
    });
    UpdateIsNotificationsEnabled();
}

void LocalNotificationsOLVA::OnCallback(const String& method, const OLVA::NodeList& arguments) {
    if (method == "onRequestUserNotificationsAuthorizationWithResult" && arguments[0].Bool() && !_isSwitchedOn)
        ConfirmAllowPushNotifications();
    if (method != "onNotificationReceive") return;
    const auto textOf = [&](std::string_view member) { return OLVA::TextOf(OLVA::MemberOf(arguments[0], member)); };
    const std::optional<int32_t> id = TryParse<int32_t>(textOf("getIdentifier"));
    if (!id) return;
    _deepLink = {.group = static_cast<NotificationId>(static_cast<uint32_t>(*id) >> GroupShift),
        .idx = *id & 0xFFFF,
        .title = textOf("getTitle"),
        .message = textOf("getBody")};
    _changed.OnNext();
}

void LocalNotificationsOLVA::OnDeepLinkHandled() {
    _deepLink.reset();
    _changed.OnNext();
}

void LocalNotificationsOLVA::SetFlag(bool& flag, bool value) {
    if (std::exchange(flag, value) != value) _changed.OnNext();
}

void LocalNotificationsOLVA::UpdateIsNotificationsEnabled() {
    if (!_sdk->Call(OLVA::Modules::Service, "isInitialized").Bool()) return;
    _sdk->Call(NotificationCenter, "isNotificationsEnabled",
        [own = weak_from_this()](const String&, const OLVA::NodeList& answer) {
        if (const auto self = own.lock()) self->SetFlag(self->_isSystemEnabled, answer[0].Bool());
    });
    SetFlag(_isSwitchedOn, _sdk->Call(NotificationCenter, "isOLVANotificationsEnabled", AllNotificationTypes).Bool());
}

void LocalNotificationsOLVA::CallAndUpdate(const char* method) {
    _sdk->Call(NotificationCenter, method, AllNotificationTypes);
    UpdateIsNotificationsEnabled();
}

void LocalNotificationsOLVA::Register(const LocalNotificationMessage& message) {
    const DateTime now = DateTime::ReadSystemClock(); // the device fires by its own clock
    if (message.timeLeft < TimeSpan() || message.timeLeft > 500 * TimeSpan::Day) {
        LOG(Error,
            "LocalNotificationsOLVA.Register() Abort registration of local notification {0} at UTC:{1:dd.MM.yy "
            "HH:mm:ss}; local:{2:dd.MM.yy HH:mm:ss} : invalid 'timeLeft'",
            ToText(message), now, now.ToLocal());
        return;
    }
    const int32_t id = message.idx | static_cast<int32_t>(message.group) << GroupShift;
    const auto notification =
        OLVA::OLVANotification::Create(message.title, message.message, id, now + message.timeLeft, now);
    _sdk->Call(NotificationCenter, "add",
        OLVA::Record("setIdentifier", notification.Identifier, "setTitle", notification.Title, "setBody",
            notification.Body, "setSound", notification.Sound, "setTimeInterval", notification.Trigger.TimeInterval,
            "setIcon", "notif_icon"));
}

void LocalNotificationsOLVA::CleanAllNotifications() {
    _sdk->Call(NotificationCenter, "removeAllPendingNotifications");
    _sdk->Call(NotificationCenter, "removeAllDeliveredNotifications");
    _sdk->Call(NotificationCenter, "setApplicationIconBadgeNumber", 0);
}

} // namespace Kvd::Features::LocalNotifications
