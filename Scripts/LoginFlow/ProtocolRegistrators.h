#pragma once
#include "Current/GameState.h"
#include "DI/Container.h"

// Two ways to play: on this device alone, or with the backend. Either one registers the same services, for the scope of
// the login (IAuthServerProtocol) and for that of the meta game (IServerProtocolTransport, IServerProtocol).
//
// Both scopes are given Preferences and ICrashlytics; the meta game's also IReference, ITimeContext, IGameStateProvider
// and "useStateChecker".
namespace Kvd {

// Tells the state of the player as the client has it, once it has one.
struct IGameStateProvider : std::function<std::shared_ptr<const GameState>()> {
    using function::function;
};

// The meta game's scope is also given the ITimeContext "server".
namespace OfflineProtocolRegistrator {
void RegisterAuthProtocol(Jub::DI::IScopeConfiguration& scope);
void RegisterMetaProtocol(Jub::DI::IScopeConfiguration& scope);
} // namespace OfflineProtocolRegistrator

// Both scopes are also given EnvironmentState and BKSTokenContainer, which they share; that of the login DeviceInfo,
// the meta game's OnlineTransportSettings.
namespace OnlineProtocolRegistrator {
void RegisterAuthProtocol(Jub::DI::IScopeConfiguration& scope);
void RegisterMetaProtocol(Jub::DI::IScopeConfiguration& scope);
} // namespace OnlineProtocolRegistrator

} // namespace Kvd
