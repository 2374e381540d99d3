#pragma once
#include "Mvvm/Versioned.h"
#include "Rules/Parts.h"
#include "Rules/PlayRules.h"
#include "Rules/Protocol/IServerProtocolTransport.h"
#include "Streams/BehaviorSubject.h"

namespace Kvd::ServerProtocol {
struct ServerCommand;
}

namespace Kvd::Meta {

// The client's meta game: its own copy of the state with the rules, and the models of all features (Rules/Command.h).
class MetaModel final : public Mvvm::IVersioned {
public:
    // Updates the rules on each tick. When that changes the state, it asks the server to update too.
    MetaModel(PlayRules& rules, std::shared_ptr<IServerProtocolTransport> server, const Observable<>& everyUpdate);

    // Returns the model of a feature: meta.Get<DailyBonusModel>()
    template<class T> T& Get() { return _models.Get<T>(); }

    // The version changes, and `changed` emits, whenever anything that screens show may have changed.
    int32_t version() const override { return _heldVersion.value_or(_version); }
    const Observable<>& changed() const { return _changed; }
    void NotifyChanged();
    // Keeps the version until the result is disposed, so that screens go on showing what they show now.
    Disposable HoldVersion();

    // Runs the update rules now.
    void RequestRulesUpdate();
    // Updates the rules of client and server. The task completes with the server's response.
    Async<> UpdateWithServer();

    // Runs a rule on the client's state. If it throws after changing the state, play stops.
    void RunRule(const std::function<void()>& rule);
    // Sends a command whose rule has already run here. Returns the task of the server's answer.
    Async<OwnedValue> Tell(const ServerProtocol::ServerCommand& command, const Any& parameters);
    // Sends a command without waiting. Throws if the request has already failed, as it does with the offline server.
    void TellDetached(const ServerProtocol::ServerCommand& command, const Any& parameters);

    // Stops play, because the player's state is no longer the server's: reports the error as unhandled, so that the
    // game offers to reload the saved state, and refuses all further commands with it.
    void Break(const std::exception_ptr& error);
    bool isBroken() const { return _failure != nullptr; }

    TaskScope& GetTaskScope() const { return _tasks; }

    PlayRules& rules;

private:
    void Tick();
    Async<OwnedValue> BreakOnFailure(Async<OwnedValue> answer);

    std::shared_ptr<IServerProtocolTransport> _server;
    Parts<MetaModel> _models;
    BehaviorSubject<> _changed{Unit()};
    int32_t _version = 0;
    std::optional<int32_t> _heldVersion;
    std::exception_ptr _failure; // that has stopped play
    Disposable _ticks;
    mutable TaskScope _tasks;
};

} // namespace Kvd::Meta

using Kvd::Meta::MetaModel;
