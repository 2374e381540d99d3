#pragma once
#include "Crashlytics/ICrashlytics.h"
#include "OfferwallClient/OfferwallModel.h"
#include "Purchases/IapModel.h"

namespace Kvd::Iap::ServerNotifications {

using NotificationContext = Kvd::ServerNotifications::ServerNotificationContext;
using Features::Middleware::IMiddleware;
using Features::Middleware::MiddlewareContext;

// Hands purchases, subscriptions and offerwall credits to the client's models.
class IapServerNotificationClientMiddleware final : public IMiddleware<NotificationContext> {
public:
    IapServerNotificationClientMiddleware(
        Jub::DI::Provider<IIapModel> iap, Jub::DI::Provider<IOfferwallModel> offerwall)
        : _iap(std::move(iap)), _offerwall(std::move(offerwall)) {}

    void Handle(MiddlewareContext<NotificationContext>& context) override;

private:
    const Jub::DI::Provider<IIapModel> _iap;
    const Jub::DI::Provider<IOfferwallModel> _offerwall;
};

// Applies the same notifications to the offline server's rules. The server closes the bank's transaction once it has
// saved the result.
class IapServerNotificationServerMiddleware final : public IMiddleware<NotificationContext> {
public:
    IapServerNotificationServerMiddleware(
        std::shared_ptr<JSON::IJSON> json, std::shared_ptr<Crashlytics::ICrashlytics> crashlytics)
        : _json(std::move(json)), _crashlytics(std::move(crashlytics)) {}

    void Handle(MiddlewareContext<NotificationContext>& context) override;

private:
    void HandleIapNotification(PlayRules& rules, const Portable::IapNotification& purchase) const;

    const std::shared_ptr<JSON::IJSON> _json;
    const std::shared_ptr<Crashlytics::ICrashlytics> _crashlytics;
};

} // namespace Kvd::Iap::ServerNotifications
