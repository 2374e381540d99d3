#pragma once
#include "Server/OfflineServer/OfflineServer.h"
#include "Server/ServerNotifications/ServerOperationRules.h"
#include "Streams/ReactiveProperty.h"

namespace Kvd::Features::OfflineServer::Bonuses {

// Something that the game's publisher gives to the player.
struct ServerDataBonus {
    String id;
    String code; // the JSON of an IServerOperation
};

class IBonusSource {
public:
    virtual ~IBonusSource() = default;

    virtual const Observable<List<ServerDataBonus>>& bonuses() const = 0;
    // Confirms that the bonus was taken, so that it is not offered any more.
    virtual void ConfirmBonus(const String& bonusId) = 0;
};

struct BonusServerNotification final : Kvd::ServerOperations::ServerOperationNotification {
    String bonusId;
};
DESCRIBED(BonusServerNotification)

// Turns bonuses into notifications of the server in this program, each once, and confirms them when they are saved.
class OfflineServerBonusesService {
public:
    OfflineServerBonusesService(std::shared_ptr<IBonusSource> source, std::shared_ptr<::OfflineServer> server,
        std::shared_ptr<JSON::IJSON> json, std::shared_ptr<Crashlytics::ICrashlytics> crashlytics);

private:
    void OnBonusReceived(const ServerDataBonus& bonus);

    std::shared_ptr<IBonusSource> _source;
    std::shared_ptr<::OfflineServer> _server;
    std::shared_ptr<JSON::IJSON> _json;
    std::shared_ptr<Crashlytics::ICrashlytics> _crashlytics;
    Set<String> _known;
    Disposable _subscription;
};

} // namespace Kvd::Features::OfflineServer::Bonuses
