#include "Server/ServerNotifications/ServerOperationMiddleware.h"

namespace Kvd::Features::ServerOperations {

void ServerOperationMiddleware::Handle(
    MiddlewareContext<Kvd::ServerNotifications::ServerNotificationContext>& context) {
    using Kvd::ServerOperations::ServerOperationNotification;
    auto& [rules, notification, isHandled] = context.value;
    if (const auto* wanted = dynamic_cast<const ServerOperationNotification*>(&notification)) {
        rules.Get<ServerOperationRules>().ApplyOperation(wanted->operation.get());
        isHandled = true;
    }
    context.Next();
}

} // namespace Kvd::Features::ServerOperations
