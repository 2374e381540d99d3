#pragma once
#include "DI/MiddlewareRegistry.h"
#include "Server/ServerNotifications/ServerOperationRules.h"

namespace Kvd::Features::ServerOperations {

using Middleware::IMiddleware;
using Middleware::MiddlewareContext;

// Applies the operations in notifications, both on the client and on the server.
class ServerOperationMiddleware final : public IMiddleware<Kvd::ServerNotifications::ServerNotificationContext> {
public:
    void Handle(MiddlewareContext<Kvd::ServerNotifications::ServerNotificationContext>& context) override;
};

} // namespace Kvd::Features::ServerOperations
