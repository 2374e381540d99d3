#include "Server/ServerNotifications/OfflineServerBonusesService.h"

#include "Streams/Tasks.h"

namespace Kvd::Features::OfflineServer::Bonuses {

DESCRIBE(BonusServerNotification, BASE(Kvd::ServerOperations::ServerOperationNotification) FIELDS(bonusId))

OfflineServerBonusesService::OfflineServerBonusesService(std::shared_ptr<IBonusSource> source,
    std::shared_ptr<::OfflineServer> server, std::shared_ptr<JSON::IJSON> json,
    std::shared_ptr<Crashlytics::ICrashlytics> crashlytics)
    : _source(std::move(source)), _server(std::move(server)), _json(std::move(json)),
      _crashlytics(std::move(crashlytics)) {
    _subscription = _source->bonuses().Subscribe([this](const List<ServerDataBonus>& bonuses) {
        for (const ServerDataBonus& bonus : bonuses)
            if (!_known.Contains(bonus.id)) OnBonusReceived(bonus);
    });
}

void OfflineServerBonusesService::OnBonusReceived(const ServerDataBonus& bonus) {
    _known.Add(bonus.id);
    auto notification = std::make_shared<BonusServerNotification>();
    notification->bonusId = bonus.id;
    try {
        notification->operation = _json->Decode<std::shared_ptr<IServerOperation>>(bonus.code);
    } catch (const Exception&) {
        _crashlytics->LogException(std::make_exception_ptr(
            InvalidDataException("Failed to decode bonus " + bonus.code, std::current_exception())));
        _source->ConfirmBonus(bonus.id);
        return;
    }
    _server->AddNotification(std::move(notification),
        {"bonus " + bonus.id, [source = _source, id = bonus.id] { source->ConfirmBonus(id); }});
}

} // namespace Kvd::Features::OfflineServer::Bonuses
