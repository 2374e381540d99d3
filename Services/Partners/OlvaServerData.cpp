#include "Partners/OlvaServerData.h"

namespace Kvd::Features::Olva {

using Data = std::shared_ptr<const ServerData>;

static Observable<Data> Loaded(const IOlva& olva) {
    return olva.serverData().Where([](const Data& data) { return data != nullptr; });
}

OlvaServerData::OlvaServerData(std::shared_ptr<IOlva> olva)
    : _olva(std::move(olva)), _answers(Loaded(*_olva).Select([olva = _olva.get()](const Data& data) {
          return Answer{DateTime::UnixEpoch + data->serverTime * TimeSpan::Second, olva->lastServerDataUpdateTime()};
      })),
      _bonuses(Loaded(*_olva).Select([](const Data& data) {
          Bonuses bonuses;
          for (const auto& [key, bonus] : data->Bonuses) bonuses.Add({bonus.id, bonus.code});
          return bonuses;
      })) {}

} // namespace Kvd::Features::Olva
