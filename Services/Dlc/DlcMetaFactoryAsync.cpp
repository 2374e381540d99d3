#include "Dlc/DlcMetaFactoryAsync.h"

#include "Dlc/AssetProviders.h"
#include "Dlc/DlcControllableFontService.h"
#include "Dlc/DlcGateAssetManager.h"
#include "Dlc/DlcLocalizedSizeMetrics.h"
#include "Dlc/TypedAssetProvider.h"
#include "Downloads/DownloadManager.h"
#include "Downloads/HttpDownloadableFilesFactory.h"
#include "Errors/ExceptionFormatter.h"
#include "Errors/IRootExceptionProcessor.h"
#include "Files/Folders.h"
#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "Startup/RootScopeEntry.h"
#include "Text/Format.h"

namespace Kvd::Features::DLC {

using namespace DownloadableFiles;
using namespace Jub::DI;
using namespace Providers;
using AssetManager::AssetBundlesDescriptor;
using AssetManager::AssetDownloader;
using AssetManager::IAssetManager;
using Crashlytics::ICrashlytics;

DlcResourceMap DlcResourceMap::Create(const RuntimeGameProperties& properties, const Map<String, String>& abTesting) {
    DlcResourceMap map{.resourceMapId = String("resourceMap_") + EnvironmentState::CurrentPlatform};
    map.offline = !properties.dlcResourceMap.IsNullOrEmpty();
    if (map.offline) {
        map.fileName = properties.dlcResourceMap;
    } else if (const String* url = abTesting.Find(map.resourceMapId)) {
        const int32_t slash = url->LastIndexOf("/");
        map.fullUrl = *url;
        map.baseUrl = url->Substring(0, std::max(slash, 0));
        map.fileName = url->Substring(slash + 1);
    }
    return map;
}

namespace {

Ref<DlcConfigRef> ConfigOf(IScope& scope) { return *scope.Resolve<Ref<DlcConfigRef>>(); }

std::shared_ptr<IDlcProblemReporter> MakeReporter(IScope& scope, DlcProblemReporter::GetLoadedGates getLoadedGates) {
    return std::make_shared<DlcProblemReporter>(scope.Resolve<ICrashlytics>(), std::move(getLoadedGates),
        [processor = Provider<IRootExceptionProcessor>(scope)](
            const std::exception_ptr& error) { processor()->ProcessException(error); });
}

std::shared_ptr<IDownloadableFilesFactory> MakeFilesFactory(IScope& scope) {
    const Ref<DlcConfigRef> config = ConfigOf(scope);
    const DownloadableFilesDB db(Folders::Current().cache);
    const std::chrono::seconds timeout(config->connectionTimeoutSec);
    if (config->webClient == DlcWebClient::WebRequest)
        return std::make_shared<WebRequestDownloadableFilesFactory>(db, timeout);
    const auto tier = scope.TryResolve<DlcDeviceTier>();
    const int32_t connections[] = {config->maxConnectionPerServerHighTear, config->maxConnectionPerServerMediumTear,
        config->maxConnectionPerServerLowTear};
    return std::make_shared<AltHttpDownloadableFilesFactory>(
        db, timeout, connections[tier ? static_cast<size_t>(*tier) : 0]);
}

std::shared_ptr<IAssetManager> MakeAssetManager(IScope& scope) {
    const AuthoredFile file = ReadContent(AssetBundlesDescriptor::DEFAULT_RESOURCE_NAME);
    IAssetManager::Settings settings{.onlineDir = *scope.Resolve<String>("onlinePath"),
        .streamingAssetsDir = Folders::Current().content + "/assetbundles",
        .localDir = *scope.Resolve<String>("dlcPersistentBundles"),
        .bundlesInStreamingAssets =
            AuthoredReader(file).Read<AssetBundlesDescriptor>(file.Root()).bundlesInStreamingAssets,
        .fallbackAssetLoader = std::make_shared<DlcFallbackAssetLoader>(scope.Resolve<IResourceAssetProvider>())};
    return std::make_shared<IAssetManager>(
        std::move(settings), std::make_shared<DownloadManager>(scope.Resolve<IDownloadableFilesFactory>("dlc"),
                                 ConfigOf(scope)->minimumSpaceToStart, ConfigOf(scope)->minimumSpaceToInterrupt,
                                 *scope.Resolve<GetRemainingDiskSpace>()));
}

std::shared_ptr<IAssetProvider> MakeCombinedProvider(IScope& scope) {
    const DlcAssetSourceType source = *scope.Resolve<DlcAssetSourceType>();
    std::vector<std::shared_ptr<IAssetProvider>> providers;
    if (source != DlcAssetSourceType::EditorAssets) providers.push_back(scope.Resolve<IDlcAssetProvider>());
    if (source == DlcAssetSourceType::OnlineBundles)
        providers.push_back(std::make_shared<BuildAssetsAutoProvider>(providers[0]));
    providers.push_back(scope.Resolve<IResourceAssetProvider>());
    return std::make_shared<DlcCombinedAssetProvider>(std::move(providers));
}

std::shared_ptr<IAssetProvider> MakeReportingProvider(IScope& scope) {
    return std::make_shared<DlcLoggerAssetProvider>(scope.Resolve<IAssetProvider>("no_logs"),
        MakeReporter(scope, [gates = scope.Resolve<IDlcGateAssetManager>()] { return gates->gates(); }));
}

// Switches the root's assets to the content scope, and back when the scope is disposed.
class ContentSwitch final : public IDisposable {
public:
    ContentSwitch(std::shared_ptr<DlcAssetProviderSource> source, std::shared_ptr<IAssetProvider> content)
        : _source(std::move(source)) {
        _source->ReplaceAssetProvider(std::move(content));
    }
    void Dispose() override { _source->RestoreDefault(); }

private:
    std::shared_ptr<DlcAssetProviderSource> _source;
};

void RegisterBundles(IScopeConfiguration& scope) {
    scope.Share<IDownloadableFilesFactory>("dlc", MakeFilesFactory);
    scope.Share<IAssetManager>(MakeAssetManager);
    scope.Bind<IDlcGateAssetManager, DlcGateAssetManager>();
    scope.Bind<AssetDownloader>();
    scope.Bind<IDlcAssetProvider>();
    scope.Bind<DlcConnectionProblemWatcher>();
    scope.Share<DlcBundlesChecker>([](IScope& services) {
        return std::make_shared<DlcBundlesChecker>(*services.Resolve<String>("dlcPersistentBundles"),
            services.Resolve<Preferences>(), services.Resolve<ICrashlytics>(),
            services.Resolve<IDownloadableFilesFactory>("dlc"));
    });
    scope.Register<DlcConnectionProblemNotifierFactory>([](IScope& services) {
        return DlcConnectionProblemNotifierFactory(std::bind_front(
            NotifyOfConnectionProblems, services.Resolve<DlcConnectionProblemWatcher>(), ConfigOf(services)));
    });
}

std::shared_ptr<IConfigurableScope> BuildScope(const std::shared_ptr<IConfigurableScope>& root,
    DlcAssetSourceType source, Ref<DlcConfigRef> config, const String& onlinePath) {
    Container container;
    IScopeConfiguration& services = container.Scope("dlcScope");
    services.Bind<ContentSwitch>(); // first, so that it is disposed before the bundles are unloaded
    services.Share<IAssetProvider>("no_logs", MakeCombinedProvider);
    services.Share<IAssetProvider>(MakeReportingProvider);
    if (source == DlcAssetSourceType::EditorAssets) {
        services.Bind<IDlcGateAssetManager, DlcGateAssetManagerOffline>();
        services.Register<DlcConnectionProblemNotifierFactory>(
            [](IScope&) { return DlcConnectionProblemNotifierFactory([](ShowDlcHint) { return Disposable(); }); });
    } else {
        RegisterBundles(services);
    }
    const auto scope = container.OpenScope("dlcScope", root, Inherit::Everything);
    scope->SetContext<DlcAssetSourceType>(source);
    scope->SetContext<Ref<DlcConfigRef>>(config);
    scope->SetContext<String>("onlinePath", onlinePath);
    scope->SetContext<String>("dlcPersistentBundles", Folders::Current().data + "/assetbundles");
    return scope;
}

Async<> AddResourceMap(std::shared_ptr<IScope> scope, DlcResourceMap map, CancellationToken token) {
    const auto manager = scope->Resolve<IAssetManager>();
    scope->Resolve<IDlcGateAssetManager>(); // it shuts the asset manager down with the scope
    if (ConfigOf(*scope)->bundlesCheck && !map.offline)
        co_await scope->Resolve<DlcBundlesChecker>()->Check(map.fullUrl, token);
    try {
        co_await manager->AddResourceMap(map.fileName, token);
    } catch (const OperationCanceledException&) {
        throw;
    } catch (const std::exception&) {
        const bool isDiskFull = DownloadableFiles::IsDiskFull(std::current_exception());
        throw DlcErrorCodeException(
            isDiskFull ? DlcErrorCodeException::Type::NoFreeSpace : DlcErrorCodeException::Type::ResourceMap,
            Format("Dlc error loading \"{0}\": {1}", map.fullUrl, ErrorText(std::current_exception())),
            std::current_exception());
    }
    manager->CleanupLocalFiles({scope->Resolve<DlcBundlesChecker>()->fileToKeep()});
}

Async<> ConfirmLargeDownload(std::shared_ptr<IScope> scope, CancellationToken token) {
    const int64_t remaining =
        scope->Resolve<IDlcGateAssetManager>()->GetDownloadProgress(ConfigOf(*scope)->initial).GetBytesLeftToDownload();
    if (remaining == 0 || remaining < ConfigOf(*scope)->downloadBytesThresholdConfirmation) co_return;
    const auto show = scope->Resolve<DlcShowStartupUpdateDialog>();
    const DlcConfirmationResult answer =
        co_await (*show)(scope->Resolve<IDlcLocalizedSizeMetrics>()->SizeSuffix(remaining, 2), token);
    if (answer == DlcConfirmationResult::Unknown) throw OperationCanceledException();
    token.ThrowIfCancellationRequested();
}

const RootScopeEntry dlcRegistration([](IScopeConfiguration& scope) {
    scope.Bind<IResourceAssetProvider, ResourceAssetProvider>();
    scope.Share<DlcAssetProviderSource>([](IScope& services) {
        return std::make_shared<DlcAssetProviderSource>(std::make_shared<DlcLoggerAssetProvider>(
            services.Resolve<IResourceAssetProvider>(), MakeReporter(services, nullptr)));
    });
    scope.Register<IAssetProvider>([](IScope& services) { return services.Resolve<DlcAssetProviderSource>(); });
    scope.Bind<DlcControllableFontService>();
    scope.Bind<IDlcLocalizedSizeMetrics>();
});

} // namespace

Async<std::shared_ptr<IConfigurableScope>> LoadDlcScope(std::shared_ptr<IConfigurableScope> root, bool debug,
    DlcAssetSourceType sourceType, Ref<DlcConfigRef> config, DlcResourceMap map, CancellationToken token) {
    root->Resolve<ICrashlytics>()->Breadcrumbs(
        Format("Dlc initializing debug: {0} offline:{1} source: {2} client: {3} platform: {4}", debug, map.offline,
            TypeOf<DlcAssetSourceType>().NameOf(static_cast<int64_t>(sourceType)),
            config->webClient == DlcWebClient::AltHttp ? "AltHttp" : "WebRequest", EnvironmentState::CurrentPlatform));
    const bool usesBundles = sourceType != DlcAssetSourceType::EditorAssets;
    if (usesBundles && map.fileName.IsNullOrEmpty())
        throw DlcErrorCodeException(DlcErrorCodeException::Type::ResourceMap,
            "Dlc ResourceMap not found: " + map.resourceMapId + "='" + map.fullUrl + "' empty");
    const auto scope = BuildScope(root, sourceType, config, map.baseUrl);
    try {
        if (usesBundles) co_await AddResourceMap(scope, map, token);
        if (usesBundles && !debug) co_await ConfirmLargeDownload(scope, token);
        scope->Resolve<ContentSwitch>();
    } catch (...) {
        Guard([&] { scope->Dispose(); });
        throw;
    }
    co_return scope;
}

} // namespace Kvd::Features::DLC
