#include "Composition/MetaFactoryAsync.h"

#include "BuildTag/BuildInfo.h"
#include "Clocks/ServerTime.h"
#include "Clocks/TimeManager.h"
#include "Composition/MetaRegistrator.h"
#include "Crashlytics/ICrashlytics.h"
#include "Localization/Localization.h"
#include "LoginFlow/Authenticator.h"
#include "LoginFlow/ProtocolRegistrators.h"
#include "Platform/ThreadInfoService.h"
#include "Records/PlayerConditions.h"
#include "ReferenceFactory/IReferenceFactory.h"
#include "Rules/MetaRegistration.h"
#include "Rules/MetaServices.h"
#include "Rules/Protocol/IServerProtocol.h"
#include "Server/ServerNotifications/ServerNotifications.h"
#include "Services/GameStateProvider.h"
#include "Settings/PersistentSettings.h"
#include "Shell/Dialogs/EmptyDialog.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Meta {

using namespace Jub::DI;
using Crashlytics::ICrashlytics;

Async<std::shared_ptr<IScope>> MetaFactoryAsync::LoadMeta(CancellationToken token) {
    const String playerId = co_await LogIn();
    _root->Resolve<ICrashlytics>()->SetUserIdentifier(playerId);
    _root->Resolve<TimeManager>()->SetServerTime(co_await GetServerTime(token));
    token.ThrowIfCancellationRequested();

    const std::shared_ptr<IScope> meta = OpenMetaScope(playerId);
    std::exception_ptr failure;
    try {
        co_await Start(meta, token);
    } catch (...) {
        failure = std::current_exception();
    }
    if (failure) {
        Guard([&] { meta->Dispose(); });
        std::rethrow_exception(failure);
    }
    co_return meta;
}

Async<String> MetaFactoryAsync::LogIn() {
    Container container;
    OfflineProtocolRegistrator::RegisterAuthProtocol(container.Scope("authProtocolScope"));
    const auto scope = container.OpenScope("authProtocolScope", _root, Inherit::Everything);
    LoginFlow::DeviceIdAuthenticator authenticator(scope->Resolve<IAuthServerProtocol>(),
        std::make_shared<LoginFlow::DeviceIdCredentialsSource>(_root->Resolve<Preferences>()));
    const LoginFlow::AuthData player = co_await authenticator.Authenticate();
    co_return player.playerId;
}

// Of the server in this program. Without anybody who knows better it is the device's.
Async<DateTime> MetaFactoryAsync::GetServerTime(CancellationToken token) {
    const auto device = _root->Resolve<ITimeContext>();
    const auto source = _root->TryResolve<IServerTimeSource>();
    if (!source) co_return device->utcTime();
    const auto config = Features::ReferenceFactory::GetOfflineReference()->GetAll<GameConfigRef>()[0];
    co_return co_await SyncServerTime(*source, device, config->systemConfigRef->timeSyncTimeoutSeconds, token);
}

std::shared_ptr<IScope> MetaFactoryAsync::OpenMetaScope(const String& playerId) const {
    Container container;
    IScopeConfiguration& configuration = container.Scope("metaScope");
    MetaRegistrator::RegisterMeta(configuration);
    OfflineProtocolRegistrator::RegisterMetaProtocol(configuration);

    const auto scope = container.OpenScope("metaScope", _root, Inherit::Everything);
    scope->SetContext<IReference>(Features::ReferenceFactory::GetOfflineReference());
    // One clock for both sides. Another would fall behind while the device sleeps, and the server refuse all commands.
    scope->SetContext<ITimeContext>("server", _root->Resolve<ITimeContext>()).ExternallyOwned();
    scope->SetContext<IGameStateProvider>(std::make_shared<IGameStateProvider>());
    scope->SetContext<bool>("useStateChecker",
        _root->Resolve<Preferences>()->GetInt("UseStateCheckerId", EngineBuildSystem::BuildInfo::isDevelopment) != 0);
    scope->SetContext<String>("playerId", playerId);
    return scope;
}

Async<> MetaFactoryAsync::Start(std::shared_ptr<IScope> meta, CancellationToken token) {
    StartSessionParameters parameters;
    parameters.locale = ToText(meta->Resolve<ILocalization>()->locale());
    parameters.platform = Platform::Android;
    const auto session = co_await meta->Resolve<IServerProtocol>()->StartSession(std::move(parameters));
    token.ThrowIfCancellationRequested();
    meta->Resolve<TimeManager>()->SetServerTime(session.serverTime);
    meta->Resolve<IGameStateProvider>()->gameState = session.data;

    meta->Resolve<MetaServices>()->Initialize();
    meta->Resolve<ServerNotifications::Model::ServerNotifications>()->Init();
    meta->Resolve<Features::ThreadInfo::Runtime::IThreadInfoService>()->Init();
    if (const auto start = meta->TryResolve<StartMeta>()) co_await (*start)(token);
}

} // namespace Kvd::Meta
