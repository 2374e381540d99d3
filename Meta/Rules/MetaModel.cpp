#include "Rules/MetaModel.h"

#include "Rules/Protocol/ServerCommand.h"
#include "Rules/Protocol/ServerHandlers.h"

namespace Kvd::Meta {

MetaModel::MetaModel(
    PlayRules& rules, std::shared_ptr<IServerProtocolTransport> server, const Observable<>& everyUpdate)
    : rules(rules), _server(std::move(server)), _models(*this) {
    _ticks = everyUpdate.Subscribe([this] { Tick(); });
}

void MetaModel::NotifyChanged() {
    _version++;
    _changed.OnNext();
}

void MetaModel::RequestRulesUpdate() {
    rules.Update();
    NotifyChanged();
}

Async<> MetaModel::UpdateWithServer() {
    using namespace ServerProtocol;
    rules.Update();
    auto answer = _server->Send<DefaultCustomMessageResponsePayload>("update", UpdateParameters());
    NotifyChanged();
    co_await std::move(answer);
}

Async<OwnedValue> MetaModel::Tell(const ServerProtocol::ServerCommand& command, const Any& parameters) {
    RequestRulesUpdate();
    Async<OwnedValue> answer = _server->SendMessage(command.name, parameters, command.response);
    NotifyChanged();
    return answer;
}

void MetaModel::Tick() {
    const int32_t before = rules.version();
    rules.Update();
    if (rules.version() == before) return;
    using namespace ServerProtocol;
    _server->Send<DefaultCustomMessageResponsePayload>("update", UpdateParameters()).Detach();
    NotifyChanged();
}

} // namespace Kvd::Meta
