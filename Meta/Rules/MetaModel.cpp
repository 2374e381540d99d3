#include "Rules/MetaModel.h"

#include "Rules/Protocol/ContentUpdate.h"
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

Disposable MetaModel::HoldVersion() {
    _heldVersion = version();
    return Disposable([this] { _heldVersion.reset(); });
}

// The server must run the same rules in this frame: what changes with time would differ otherwise.
void MetaModel::RequestRulesUpdate() {
    RunRule([this] { rules.Update(); });
    NotifyChanged();
}

static Async<OwnedValue> SendUpdate(IServerProtocolTransport& server) {
    using namespace ServerProtocol;
    return server.SendMessage("update", UpdateParameters(), &TypeOf<DefaultCustomMessageResponsePayload>);
}

Async<> MetaModel::UpdateWithServer() {
    RunRule([this] { rules.Update(); });
    Async<OwnedValue> answer = BreakOnFailure(SendUpdate(*_server));
    NotifyChanged();
    co_await std::move(answer);
}

void MetaModel::RunRule(const std::function<void()>& rule) {
    if (_failure) std::rethrow_exception(_failure);
    const int32_t before = rules.version();
    try {
        rule();
    } catch (...) {
        if (rules.version() != before) Break(std::current_exception());
        throw;
    }
}

void MetaModel::Break(const std::exception_ptr& error) {
    if (_failure) return;
    _failure = error;
    ReportUnhandled(error);
}

// Newer content stops no play: a match goes on with the old one to its end.
Async<OwnedValue> MetaModel::BreakOnFailure(Async<OwnedValue> answer) {
    try {
        co_return co_await std::move(answer);
    } catch (const Protocol::BKSContentUpdateRequiredException&) {
        throw;
    } catch (const OperationCanceledException&) {
        throw;
    } catch (...) {
        Break(std::current_exception());
        throw;
    }
}

// Subscribers are notified only after the send, because they may give the next command.
Async<OwnedValue> MetaModel::Tell(const ServerProtocol::ServerCommand& command, const Any& parameters) {
    try {
        rules.Update();
    } catch (...) {
        Break(std::current_exception());
        throw;
    }
    Async<OwnedValue> answer = BreakOnFailure(_server->SendMessage(command.name, parameters, command.response));
    NotifyChanged();
    return answer;
}

// Break has reported the failure already.
static Async<> IgnoreFailure(Async<OwnedValue> answer) {
    try {
        co_await answer;
    } catch (const std::exception&) {
    }
}

void MetaModel::TellDetached(const ServerProtocol::ServerCommand& command, const Any& parameters) {
    const Async<OwnedValue> answer = Tell(command, parameters);
    if (answer.IsFaulted()) answer.Result();
    IgnoreFailure(answer).Detach();
}

void MetaModel::Tick() {
    if (_failure) return;
    const int32_t before = rules.version();
    try {
        rules.Update();
    } catch (...) {
        return Break(std::current_exception());
    }
    if (rules.version() == before) return;
    IgnoreFailure(BreakOnFailure(SendUpdate(*_server))).Detach();
    NotifyChanged();
}

} // namespace Kvd::Meta
