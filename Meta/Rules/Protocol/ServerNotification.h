#pragma once
#include "Rules/PlayRules.h"
#include "Rules/Protocol/Responses.h"

namespace Kvd::Features::ServerNotifications {

// Something that began on the server and changes the player's state: a purchase, a bonus, a gift.
struct IServerNotification {
    virtual ~IServerNotification() = default;

    String notificationId; // given by the server
};
DESCRIBED(IServerNotification)

} // namespace Kvd::Features::ServerNotifications

namespace Kvd::ServerNotifications {

using Features::ServerNotifications::IServerNotification;

// "checkIdNotifications" asks what waits for the player.
struct CheckIdNotificationsParameters {};
DESCRIBED(CheckIdNotificationsParameters)
struct CheckIdNotificationsResponsePayload : ServerProtocol::BaseResponseWithGameState {
    List<std::shared_ptr<IServerNotification>> idNotifications;
};
DESCRIBED(CheckIdNotificationsResponsePayload)

// "consumeIdNotification" lets the server do what the client has done.
struct ConsumeIdNotificationParameters {
    String notificationId;
};
DESCRIBED(ConsumeIdNotificationParameters)

// What handlers of notifications get. The same ones run for the player and on the server.
struct ServerNotificationContext {
    PlayRules& playRules;
    const IServerNotification& serverNotification;
    bool isHandled = false;
};

} // namespace Kvd::ServerNotifications

using Kvd::ServerNotifications::IServerNotification;
