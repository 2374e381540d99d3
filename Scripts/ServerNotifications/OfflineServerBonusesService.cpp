/*
 * Passes bonuses from a source to the offline server as notifications, and confirms them to the
 * source. OnBonusReceived decodes the operation of a new bonus and queues it on the server. When
 * the server handles the notification, BonusConfirmation arranges for the confirmation to follow
 * the save.
 */
#include "ServerNotifications/OfflineServerBonusesService.h"

#include "Streams/Tasks.h"

namespace Kvd::Features::OfflineServer::Bonuses {

using Middleware::IMiddleware;
using Middleware::MiddlewareContext;

DESCRIBE(BonusServerNotification, BASE(Kvd::ServerOperations::ServerOperationNotification) FIELDS(bonusId))

namespace {

// Another one applies the bonus.
class BonusConfirmation final : public IMiddleware<ServerNotificationContext> {
public:
    explicit BonusConfirmation(std::shared_ptr<IBonusSource> source) : _source(std::move(source)) {}

    void Handle(MiddlewareContext<ServerNotificationContext>& context) override {
        // Notifications of other kinds pass through untouched. The callback holds copies of the
        // source pointer and the id, since it runs later and can't count on the notification still
        // being there.
        if (const auto* bonus = dynamic_cast<const BonusServerNotification*>(&context.value.serverNotification))
            context.value.whenSaved.Add([source = _source, id = bonus->bonusId] { source->ConfirmBonus(id); });
        context.Next();
    }

private:
    std::shared_ptr<IBonusSource> _source;
};

} // namespace

OfflineServerBonusesService::OfflineServerBonusesService(std::shared_ptr<IBonusSource> source,
    std::shared_ptr<::OfflineServer> server, std::shared_ptr<JSON::IJSON> json,
    std::shared_ptr<Crashlytics::ICrashlytics> crashlytics)
    : _source(std::move(source)), _server(std::move(server)), _json(std::move(json)),
      _crashlytics(std::move(crashlytics)) {
    // Comes before the subscription, which may deliver bonuses at once, so their notifications
    // find the confirmation in place.
    _server->RegisterServerNotificationMiddleware(std::make_shared<BonusConfirmation>(_source));
    _subscription = _source->bonuses().Subscribe([this](const List<ServerDataBonus>& bonuses) {
        // Lists may repeat a bonus: 1, 2 followed by 2, 3 makes three notifications, not four.
        for (const ServerDataBonus& bonus : bonuses)
            if (!_known.Contains(bonus.id)) OnBonusReceived(bonus);
    });
}

void OfflineServerBonusesService::OnBonusReceived(const ServerDataBonus& bonus) {
    // Noted before decoding, so a bonus that can't be decoded isn't tried again by this object.
    _known.Add(bonus.id);
    auto notification = std::make_shared<BonusServerNotification>();
    notification->bonusId = bonus.id;
    try {
        notification->operation = _json->Decode<std::shared_ptr<IServerOperation>>(bonus.code);
    } catch (const Exception&) {
        _crashlytics->LogException(std::make_exception_ptr(
            InvalidDataException("Failed to decode bonus " + bonus.code, std::current_exception())));
        // Without a notification the middleware never sees this bonus, so it is confirmed here.
        _source->ConfirmBonus(bonus.id);
        return;
    }
    _server->AddNotification(std::move(notification));
}

} // namespace Kvd::Features::OfflineServer::Bonuses
