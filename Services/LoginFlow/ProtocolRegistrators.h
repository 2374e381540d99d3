#pragma once
#include "DI/Container.h"

// Two ways to play: on this device alone, or with the backend. Either one registers the same services, for the scope of
// the login (IAuthServerProtocol) and for that of the meta game (IServerProtocolTransport, IServerProtocol,
// ServerNotifications, StatePacker).
//
// Both scopes are given Preferences, ICrashlytics and ITimeContext; the meta game's also IReference, MetaModel,
// IGameStateProvider, IsGameplayStartedAndNotPaused, "useStateChecker" and, if there is one, an IOperationLogger, and
// the folder "stateSyncCheckerDumpFolder". The offline login is given an IABTestingStateFactory.
namespace Kvd {

// The meta game's scope is also given the ITimeContext "server" and, where there is one, an IOfflineServerBank and an
// IBonusSource.
namespace OfflineProtocolRegistrator {
void RegisterAuthProtocol(Jub::DI::IScopeConfiguration& scope);
void RegisterMetaProtocol(Jub::DI::IScopeConfiguration& scope);
} // namespace OfflineProtocolRegistrator

// Registers the online protocol. Login and meta game share EnvironmentState, OnlineTransportSettings, BKSTokenContainer
// and DeviceInfo, with which both scopes must be given; the meta game also needs RequestAdvertisingId.
namespace OnlineProtocolRegistrator {
void RegisterAuthProtocol(Jub::DI::IScopeConfiguration& scope);
void RegisterMetaProtocol(Jub::DI::IScopeConfiguration& scope);
} // namespace OnlineProtocolRegistrator

} // namespace Kvd
