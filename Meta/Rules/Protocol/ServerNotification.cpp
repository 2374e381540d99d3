#include "Rules/Protocol/ServerNotification.h"

namespace Kvd::Features::ServerNotifications {

DESCRIBE(IServerNotification, FIELDS(notificationId))

} // namespace Kvd::Features::ServerNotifications

namespace Kvd::ServerNotifications {

DESCRIBE(CheckIdNotificationsParameters)
DESCRIBE(CheckIdNotificationsResponsePayload, BASE(ServerProtocol::BaseResponseWithGameState) FIELDS(idNotifications))
DESCRIBE(ConsumeIdNotificationParameters, FIELDS(notificationId))

} // namespace Kvd::ServerNotifications
