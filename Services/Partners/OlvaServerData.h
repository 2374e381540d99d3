#pragma once
#include "Clocks/ServerTime.h"
#include "Partners/OlvaWrapper.h"
#include "Server/ServerNotifications/OfflineServerBonusesService.h"
#include "Streams/Subject.h"

namespace Kvd::Features::Olva {

// Gives the offline server the time and the bonuses from the publisher's server data.
class OlvaServerData final : public Meta::IServerTimeSource, public OfflineServer::Bonuses::IBonusSource {
public:
    using Bonuses = List<OfflineServer::Bonuses::ServerDataBonus>;

    explicit OlvaServerData(std::shared_ptr<IOlva> olva);

    void LoadServerData() override { _olva->LoadServerData(); }
    const Observable<Answer>& answers() const override { return _answers; }
    const Observable<Bonuses>& bonuses() const override { return _bonuses; }
    void ConfirmBonus(const String& bonusId) override { _olva->ConfirmBonus(bonusId); }

private:
    std::shared_ptr<IOlva> _olva;
    Observable<Answer> _answers;
    Observable<Bonuses> _bonuses;
};

} // namespace Kvd::Features::Olva
