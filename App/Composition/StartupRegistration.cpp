#include "AbTesting/ABTestingStateFactory.h"
#include "Clocks/TimeManager.h"
#include "Dlc/NetworkImageProvider.h"
#include "Downloads/CachedDownloadableFilesFactory.h"
#include "Downloads/FreeSpaceChecker.h"
#include "Downloads/HttpDownloadableFilesFactory.h"
#include "Downloads/OfflineDownloadableFilesFactory.h"
#include "Environment/EnvironmentStateFactory.h"
#include "Environment/PlatformInfo.h"
#include "Environment/PlayerInfoHolder.h"
#include "Environment/UrlQueryMixers.h"
#include "Files/Folders.h"
#include "LoginFlow/OfflineAuthServerProtocol.h"
#include "LoginFlow/OnlineToOfflinePlayerMigration.h"
#include "ReferenceFactory/CachedReferenceFactory.h"
#include "ReferenceFactory/OnlineReferenceFactory.h"
#include "Rules/Protocol/CompressedData.h"
#include "Saves/GameStateProvider.h"
#include "Screens/Account/LoginFlowRegistration.h"
#include "Server/NewTransport/BKSTokenContainer.h"
#include "Startup/RootScopeEntry.h"

namespace Kvd::Ibo {

namespace {

using namespace DownloadableFiles;
using namespace Features::ReferenceFactory;
using Jub::DI::IScope;
using Kvd::Meta::Fabrication::IUrlQueryMixer;

StartupContentMode ModeOf(IScope& scope) { return scope.Resolve<RuntimeGameProperties>()->startupContentMode; }

std::shared_ptr<IDownloadableFilesFactory> MakeStartupFiles(IScope& scope) {
    if (ModeOf(scope) == StartupContentMode::Offline)
        return std::make_shared<OfflineDownloadableFilesFactory>(Folders::Current().data + "/offline");
    constexpr int32_t cooldownSeconds = 10;
    return std::make_shared<CachedDownloadableFilesFactory>(
        scope.Resolve<IDownloadableFilesFactory>("direct"), cooldownSeconds);
}

// Not through the cooldown: a picture that can't be reached must not keep the game from its other files.
std::shared_ptr<Features::DLC::INetworkImageProvider> MakeImageProvider(IScope& scope) {
    const bool isOffline = ModeOf(scope) == StartupContentMode::Offline;
    return std::make_shared<Features::DLC::INetworkImageProvider>(
        isOffline ? scope.Resolve<IDownloadableFilesFactory>() : scope.Resolve<IDownloadableFilesFactory>("direct"));
}

struct BuiltInReferenceFactory final : IReferenceFactory {
    static Async<std::shared_ptr<IReference>> Read() { co_return GetOfflineReference(); }
    Async<std::shared_ptr<IReference>> Create(const Map<String, String>&) override { return Read(); }
};

std::shared_ptr<IReferenceFactory> MakeReferenceFactory(IScope& scope) {
    const auto files = scope.Resolve<IDownloadableFilesFactory>();
    const auto mixer = scope.Resolve<IUrlQueryMixer>();
    switch (ModeOf(scope)) {
    case StartupContentMode::Cached: return std::make_shared<CachedReferenceFactory>(files, GetOfflineReference, mixer);
    case StartupContentMode::Online: return std::make_shared<OnlineReferenceFactory>(files, mixer);
    default: return std::make_shared<BuiltInReferenceFactory>();
    }
}

// Where the environment, the A/B tests, the static data and other files come from.
const RootScopeEntry startupContentRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Share<IUrlQueryMixer>([](IScope& services) {
        return std::make_shared<Kvd::Meta::Fabrication::RoundedTimeStampQueryMixer>(
            5 * TimeSpan::Minute, *services.Resolve<Kvd::Meta::DeviceClock>());
    });
    scope.Share<IDownloadableFilesFactory>("direct",
        [](IScope&) { return std::make_shared<StartupFilesFactory>(DownloadableFilesDB(Folders::Current().cache)); });
    scope.Share<IDownloadableFilesFactory>(MakeStartupFiles);
    scope.Share<IReferenceFactory>(MakeReferenceFactory);
    scope.Bind<IEnvironmentStateFactory>();
    scope.Share<Features::DLC::INetworkImageProvider>(MakeImageProvider);
    scope.Register<GetRemainingDiskSpace>(
        [](IScope&) { return WithFallback(Jub::Platform::Information::GetFileSystemFreeSize); });
    scope.Bind<Features::FreeSpaceChecker::IFreeSpaceChecker>();

    using Features::AbTesting::ABTestingStateFactory;
    scope.Bind<Features::AbTesting::IAbTestingStorage>();
    scope.Bind<ABTestingStateFactory>();
    scope.Register<Kvd::Meta::Protocol::IABTestingStateFactory>([](IScope& services) {
        return Kvd::Meta::Protocol::IABTestingStateFactory(
            std::bind_front(&ABTestingStateFactory::Fetch, services.Resolve<ABTestingStateFactory>()));
    });
});

// The login, and what lasts from one session to the next.
const RootScopeEntry loginRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Register<JSON::IJSON>([](IScope&) { return Kvd::ServerProtocol::MakeProtocolJson(nullptr); });
    scope.Bind<IPlatformInfo>();
    scope.Bind<IPlayerInfoHolder>();
    scope.Bind<IGameStateProvider>();
    scope.Bind<NewTransport::BKSTokenContainer>();
    scope.Bind<Kvd::ServerProtocol::Offline::OnlineToOfflinePlayerMigration>();
    LoginFlow::AddLoginFlowFeature(scope);
    scope.Share<String>("stateSyncCheckerDumpFolder", [](IScope& services) {
        return Format("{0}/{1}/{2:yyyyMMdd_HHmmss}", Folders::Current().data,
            services.Resolve<RuntimeGameProperties>()->stateCheckerDumpFolderName,
            (*services.Resolve<Kvd::Meta::DeviceClock>())().ToLocal());
    });
});

} // namespace

} // namespace Kvd::Ibo
