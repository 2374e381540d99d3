#include "LoginFlow/ProtocolRegistrators.h"

#include "Clocks/TimeManager.h"
#include "LoginFlow/BKSAuthServerProtocol.h"
#include "LoginFlow/OfflineAuthServerProtocol.h"
#include "Rules/Protocol/IServerProtocol.h"
#include "Rules/Protocol/ServerProtocolActivityTracker.h"
#include "Rules/Protocol/StateCheckingTransport.h"
#include "Saves/GameStateProvider.h"
#include "Saves/StatePacker.h"
#include "Saves/StateSynchronizationChecker.h"
#include "Scene/Application.h"
#include "Server/NewTransport/AdvertismentIdentifier.h"
#include "Server/NewTransport/BKSNotifierMock.h"
#include "Server/NewTransport/BKSServerProtocol.h"
#include "Server/NewTransport/EnvironmentState.h"
#include "Server/OfflineServer/OfflineServerBank.h"
#include "Server/OfflineServer/OfflineServerTransport.h"
#include "Server/ServerNotifications/OfflineServerBonusesService.h"
#include "Server/ServerNotifications/ServerNotifications.h"
#include "Server/ServerNotifications/ServerOperationMiddleware.h"
#include "Text/Format.h"

namespace Kvd {

using namespace Jub::DI;
using namespace Meta::Protocol;
using namespace NewTransport;
using Features::OfflineServer::Bonuses::IBonusSource;
using Features::OfflineServer::Bonuses::OfflineServerBonusesService;
using Features::ServerOperations::ServerOperationMiddleware;
using Features::StatePacking::Utils::StatePacker;
using Fyr::Meta::Protocol::AdvertismentIdentifier;
using Fyr::Meta::Protocol::RequestAdvertisingId;
using ServerProtocol::StateCheckingTransport;
using ServerProtocol::Offline::OfflineServerTransport;

namespace {

using NotificationMiddleware = Features::Middleware::IMiddleware<ServerNotifications::ServerNotificationContext>;

constexpr const char* HeartBeatCommand = "timeMetricsServerProtocolHeartBeat";

// Not there before the login.
std::shared_ptr<IReference> ReferenceIn(IScope& scope) { return scope.TryResolve<IReference>(); }

// Returns none when no feature has bound one under this key.
std::shared_ptr<NotificationMiddleware> FindMiddleware(IScope& scope, std::string_view key) {
    std::shared_ptr<void> found;
    scope.TryResolveDynamic(ServiceTypeOf<NotificationMiddleware>, key, found);
    return std::static_pointer_cast<NotificationMiddleware>(found);
}

bool UsesStateChecker(IScope& scope) { return *scope.Resolve<bool>("useStateChecker"); }

void AddStateSyncCheckerFeature(IScopeConfiguration& scope) {
    scope.Share<StateSynchronizationChecker::StateSynchronizationChecker>([](IScope& services) {
        return std::make_shared<StateSynchronizationChecker::StateSynchronizationChecker>(
            services.Resolve<JSON::IJSON>(), *services.Resolve<String>("stateSyncCheckerDumpFolder"),
            [](const auto& error) { ReportUnhandled(std::make_exception_ptr(error)); });
    });
}

std::shared_ptr<IServerProtocolTransport> WithStateChecker(
    IScope& scope, std::shared_ptr<IServerProtocolTransport> transport, std::vector<String> exempt) {
    if (!UsesStateChecker(scope)) return transport;
    const auto checker = scope.Resolve<StateSynchronizationChecker::StateSynchronizationChecker>();
    return std::make_shared<StateCheckingTransport>(std::move(transport), scope.Resolve<JSON::IJSON>(),
        [provider = scope.Resolve<IGameStateProvider>()] { return provider->gameState; },
        [checker](const String& command, const GameState& client, const GameState& server) {
        checker->CheckStates(command, client, server);
    }, std::move(exempt));
}

// What is the same wherever the server is. Some commands are not compared.
void RegisterServerProtocol(IScopeConfiguration& scope,
    std::shared_ptr<IServerProtocolTransport> (*makeTransport)(IScope&), std::vector<String> exempt) {
    AddStateSyncCheckerFeature(scope);
    // The poll runs no rules on the server, whose state may therefore lack the client's latest update by the clock.
    exempt.push_back("checkIdNotifications");
    scope.Share<ServerProtocolActivityTracker>([=](IScope& services) {
        const auto tracker =
            std::make_shared<ServerProtocolActivityTracker>(WithStateChecker(services, makeTransport(services), exempt),
                [] { return Application::Get().GetTime().unscaled; });
        tracker->logger = services.TryResolve<IServerProtocolCommandLogger>();
        return tracker;
    });
    scope.Register<IServerProtocolTransport>(
        [](IScope& services) { return services.Resolve<ServerProtocolActivityTracker>(); });
    scope.Bind<IServerProtocol>();
    scope.Share<StatePacker>([](IScope& services) {
        return std::make_shared<StatePacker>(services.Resolve<JSON::IJSON>(), Cryptographer::OfInstallation());
    });
    scope.Share<ServerNotifications::Model::ServerNotifications>([](IScope& services) {
        const auto notifications = std::make_shared<ServerNotifications::Model::ServerNotifications>(
            services.Resolve<MetaModel>(), services.Resolve<IServerProtocol>(),
            *services.Resolve<ServerNotifications::Model::IsGameplayStartedAndNotPaused>());
        if (const auto purchases = FindMiddleware(services, "clientPurchases"))
            notifications->RegisterMiddleware(purchases);
        notifications->RegisterMiddleware(std::make_shared<ServerOperationMiddleware>());
        return notifications;
    });
}

// The server in this program, and what tells it of purchases and bonuses.
struct OfflineServerHost {
    explicit OfflineServerHost(IScope& scope)
        : server(std::make_shared<OfflineServer>(ReferenceIn(scope), scope.Resolve<JSON::IJSON>(),
              scope.Resolve<OfflineSaveStorage>(), scope.Resolve<ITimeContext>("server"), UsesStateChecker(scope))) {
        server->playerId = *scope.Resolve<String>("playerId");
        if (const auto purchases = FindMiddleware(scope, "serverPurchases"))
            server->RegisterServerNotificationMiddleware(purchases);
        server->RegisterServerNotificationMiddleware(std::make_shared<ServerOperationMiddleware>());
        if (const auto bank = scope.TryResolve<IOfflineServerBank>())
            purchases.emplace(server, ReferenceIn(scope), scope.Resolve<OfflineSaveStorage>(),
                scope.Resolve<ITimeContext>("server"), bank);
        if (const auto source = scope.TryResolve<IBonusSource>())
            bonuses.emplace(source, server, scope.Resolve<JSON::IJSON>(), scope.Resolve<Crashlytics::ICrashlytics>());
    }

    std::shared_ptr<OfflineServer> server;
    std::optional<ServerProtocol::Offline::OfflinePurchases> purchases;
    std::optional<OfflineServerBonusesService> bonuses;
};

void RegisterOfflineSaveStorage(IScopeConfiguration& scope) {
    scope.Bind<OfflinePlayerIdStorage>();
    scope.Share<OfflineSaveStorage>([](IScope& services) {
        const auto reference = ReferenceIn(services);
        return std::make_shared<OfflineSaveStorage>(services.Resolve<OfflinePlayerIdStorage>(),
            reference ? std::make_shared<StateCodec>(reference) : nullptr,
            services.Resolve<Crashlytics::ICrashlytics>());
    });
}

// A backend's state may have rows whose records are gone, like a save.
class StateConverter final : public JSON::ConverterOf<std::shared_ptr<GameState>> {
public:
    explicit StateConverter(std::shared_ptr<const IReference> reference) : _reference(std::move(reference)) {}

    std::shared_ptr<GameState> Read(JSON::Reader& reader) const override {
        return StateCodec(_reference).Decode(reader.ReadJson());
    }
    void Write(JSON::Writer& writer, const std::shared_ptr<GameState>& state) const override { writer.Write(*state); }

private:
    std::shared_ptr<const IReference> _reference;
};

// The way to the backend, before and after the login.
void RegisterBackend(IScopeConfiguration& scope) {
    scope.Share<JSON::IJSON>([](IScope& services) {
        const auto reference = ReferenceIn(services);
        return ServerProtocol::MakeProtocolJson(
            reference, reference ? std::make_shared<StateConverter>(reference) : nullptr);
    });
    scope.Share<BKSMessenger>([](IScope& services) {
        const auto environment = services.Resolve<EnvironmentState>();
        BKSSettings settings{.url = environment->bksUrl};
        if (const int32_t tries = environment->transportRequestAttempts) settings.howManyTries = tries;
        if (const int32_t pause = environment->transportPauseForRetryMs) settings.secondsBetweenTries = pause / 1000.0;
        if (const int32_t timeout = environment->transportRequestTimeoutMs)
            settings.timeout = std::chrono::milliseconds(timeout);
        return std::make_shared<BKSMessenger>(
            std::move(settings), services.Resolve<JSON::IJSON>(), services.Resolve<BKSTokenContainer>());
    });
    scope.Share<OnlineServerProtocolTransport>([](IScope& services) {
        OnlineTransportSettings settings = *services.Resolve<OnlineTransportSettings>();
        settings.useStateChecker = UsesStateChecker(services);
        settings.logger = services.TryResolve<IOperationLogger>();
        return std::make_shared<OnlineServerProtocolTransport>(services.Resolve<BKSMessenger>(),
            services.Resolve<ITimeContext>(), services.Resolve<Crashlytics::ICrashlytics>(), std::move(settings));
    });
}

} // namespace

void OfflineProtocolRegistrator::RegisterAuthProtocol(IScopeConfiguration& scope) {
    RegisterOfflineSaveStorage(scope);
    scope.Bind<IAuthServerProtocol, OfflineAuthServerProtocol>();
}

void OfflineProtocolRegistrator::RegisterMetaProtocol(IScopeConfiguration& scope) {
    scope.Share<JSON::IJSON>([](IScope& services) { return ServerProtocol::MakeProtocolJson(ReferenceIn(services)); });
    RegisterOfflineSaveStorage(scope);
    scope.Share<OfflineServerHost>([](IScope& services) { return std::make_shared<OfflineServerHost>(services); });
    scope.Register<OfflineServer>([](IScope& services) { return services.Resolve<OfflineServerHost>()->server; });
    RegisterServerProtocol(scope, [](IScope& services) -> std::shared_ptr<IServerProtocolTransport> {
        return std::make_shared<OfflineServerTransport>(services.Resolve<OfflineServerHost>()->server,
            services.Resolve<JSON::IJSON>(), services.Resolve<ITimeContext>(),
            [time = services.Resolve<Meta::TimeManager>()] { return time->IsTrustDeviceTimeEnabled(); },
            services.TryResolve<IOperationLogger>());
    }, {HeartBeatCommand});
}

void OnlineProtocolRegistrator::RegisterAuthProtocol(IScopeConfiguration& scope) {
    RegisterBackend(scope);
    scope.Share<BKSAuthenticator>([](IScope& services) {
        return std::make_shared<BKSAuthenticator>(services.Resolve<EnvironmentState>()->bksUrl,
            services.Resolve<BKSTokenContainer>(), std::chrono::seconds(15));
    });
    scope.Register<bool>("useStateChecker", [](IScope&) { return false; });
    scope.Register<IServerProtocolTransport>(
        [](IScope& services) { return services.Resolve<OnlineServerProtocolTransport>(); });
    scope.Bind<IAuthServerProtocol, BKSAuthServerProtocol>();
}

void OnlineProtocolRegistrator::RegisterMetaProtocol(IScopeConfiguration& scope) {
    RegisterBackend(scope);
    RegisterOfflineSaveStorage(scope); // for a player who moves there
    RegisterServerProtocol(scope, [](IScope& services) -> std::shared_ptr<IServerProtocolTransport> {
        return services.Resolve<OnlineServerProtocolTransport>();
    }, {HeartBeatCommand, "changeNickname"});
    scope.Share<IServerProtocolTransport>([](IScope& services) {
        return std::make_shared<BKSServerProtocol>(
            services.Resolve<ServerProtocolActivityTracker>(), services.Resolve<OnlineServerProtocolTransport>());
    });
    scope.Share<AdvertismentIdentifier>([](IScope& services) {
        return std::make_shared<AdvertismentIdentifier>(
            *services.Resolve<RequestAdvertisingId>(), services.Resolve<DeviceInfo>()->deviceId);
    });
    scope.Bind<IBKSNotifier, Ibo::BKSNotifierMock>();
}

} // namespace Kvd
