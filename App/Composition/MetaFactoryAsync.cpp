#include "Composition/MetaFactoryAsync.h"

#include "BuildTag/BuildInfo.h"
#include "Clocks/TimeManager.h"
#include "Composition/MetaRegistrator.h"
#include "Composition/RootRegistrator.h"
#include "Diagnostics/Log.h"
#include "Dlc/AssetProviders.h"
#include "Dlc/DlcControllableFontService.h"
#include "Dlc/DlcMetaFactoryAsync.h"
#include "Dlc/NetworkImageProvider.h"
#include "Downloads/FreeSpaceChecker.h"
#include "Environment/PlatformInfo.h"
#include "Errors/IRootExceptionProcessor.h"
#include "Files/Files.h"
#include "LoginFlow/AccountFile.h"
#include "LoginFlow/BKSAuthServerProtocol.h"
#include "LoginFlow/OnlineToOfflinePlayerMigration.h"
#include "LoginFlow/ProtocolRegistrators.h"
#include "Partners/GeoIpInfo.h"
#include "Partners/OlvaServerData.h"
#include "Platform/ThreadInfoService.h"
#include "Records/GameConfig.h"
#include "ReferenceFactory/IReferenceFactory.h"
#include "Rules/MetaScopeEntry.h"
#include "Rules/MetaServices.h"
#include "Rules/PartnerRules.h"
#include "Rules/Protocol/IServerProtocol.h"
#include "Rules/SharedAnalytics.h"
#include "Saves/GameStateProvider.h"
#include "Scene/Application.h"
#include "Screens/Account/LoginFlowRegistration.h"
#include "Screens/Errors/FatalErrorViewModel.h"
#include "Screens/Errors/RootMaintenanceProcessor.h"
#include "Server/NewTransport/OnlineServerProtocolTransport.h"
#include "Server/ServerNotifications/ServerNotifications.h"
#include "Session/GameplaySave.h"
#include "SoundManager/Configuration/ISoundManagerConfiguration.h"
#include "SoundManager/Configuration/SoundManagerConfigurationData.h"
#include "Texts/LocalizationSourceManager.h"

namespace Kvd::Meta {

using namespace Jub::DI;
using Crashlytics::ICrashlytics;
using Features::Maintenance::Runtime::MetaMaintenanceService;
using Kvd::ServerProtocol::Offline::OnlineToOfflinePlayerMigration;

// For the next loading screen. It isn't awaited: the server of a decorative picture may be slow or gone.
static Async<> FetchSplashPicture(
    std::shared_ptr<Features::DLC::INetworkImageProvider> pictures, String url, CancellationToken token) {
    try {
        co_await pictures->DownloadAsync(url, token);
    } catch (const Exception& error) {
        if (!token.IsCancellationRequested())
            LOG_AS(MetaFactoryAsync, Warn, "The splash picture can't be downloaded: {0}", error.Message());
    }
}

Async<std::shared_ptr<MetaScope>> MetaFactoryAsync::LoadMeta() {
    _scopes = std::make_shared<MetaScope>(_root);
    try {
        Report("Start loading meta.");
        // The unfinished run was that of the game before.
        if (const auto settings = _root->Resolve<Preferences>(); LoginFlow::FollowCopiedSaves(settings))
            GameplaySave(settings, nullptr).Clear();
        ApplyEnvironment();
        co_await LogIn();
        co_await ResolveAbTests();
        co_await PrepareDevice();
        co_await LoadStaticData();
        co_await LoadContent();
        co_await AddMetaSounds();
        co_await SetTime();
        OpenMetaScope();
        co_await StartSession();
        co_await StartServices();
        Report("Meta loading complete");
    } catch (...) {
        if (!_token.IsCancellationRequested())
            LOG(Warn, "Initialize process of meta scope failed with error: {0}", ErrorText(std::current_exception()));
        _dlcProgress->viewModel = nullptr;
        _scopes->Dispose();
        throw;
    }
    co_return std::move(_scopes);
}

void MetaFactoryAsync::Report(const char* progress) const {
    _token.ThrowIfCancellationRequested();
    _root->Resolve<ICrashlytics>()->Breadcrumbs(String("progress: ") + progress);
}

void MetaFactoryAsync::ApplyEnvironment() {
    _root->Resolve<Ibo::UI::Root::FatalErrorViewModelEnvironmentSettings>()->canShowOlvaSupportButton =
        !_environment->isOLVASupportButtonForceDisabled;
    const auto* const platform = _environment->GetCurrentPlatformState();
    if (!platform) throw InvalidDataException("The environment has no entry for this platform.");
    if (const auto& anr = platform->anrControllerSettings) (*_root->Resolve<Ibo::StartHangWatchdog>())(*anr);
    _protocolType = _root->Resolve<OnlineToOfflinePlayerMigration>()->ResolveServerProtocol(*_environment);
    _root->Resolve<IRootExceptionProcessor>()->SetIgnoreExceptionsPattern(_environment->regexpIgnoreExceptions);
    _root->Resolve<ISharedAnalytics>()->OnApplicationLoad(_environment->bksId);
    _root->Resolve<Ibo::IRootMaintenanceProcessor>()->announcement = platform->message;
    MetaMaintenanceService::CheckPlatform(
        *_environment, EnvironmentState::CurrentPlatform, _root->Resolve<Ibo::SkipConstants>()->shouldSkipMaintenance);
}

std::shared_ptr<IConfigurableScope> MetaFactoryAsync::OpenScope(
    Container& container, const char* name, const std::shared_ptr<IConfigurableScope>& parent) const {
    Protocol::OnlineTransportSettings transport{.referenceVersion = _abTests.version};
    transport.isDeviceTimeTrusted = [time = _root->Resolve<TimeManager>()] { return time->IsTrustDeviceTimeEnabled(); };
    transport.processException = [errors = _root->Resolve<IRootExceptionProcessor>()](
                                     const std::exception_ptr& error) { errors->ProcessException(error); };
    if (_root->Resolve<Ibo::SkipConstants>()->shouldSkipMaintenance)
        transport.maintenancePass = _root->Resolve<RuntimeGameProperties>()->XSkipServerMaintenance;

    const auto platform = _root->Resolve<IPlatformInfo>();
    const auto olva = _root->Resolve<IOlva>();
    const auto scope = container.OpenScope(name, parent, Inherit::Everything);
    scope->SetContext<EnvironmentState>(_environment);
    scope->SetContext<Protocol::OnlineTransportSettings>(std::move(transport));
    scope->SetContext<Protocol::DeviceInfo>(Protocol::DeviceInfo{platform->GetLocale(), platform->GetPlatformName(),
        _root->Resolve<IGeoIpInfo>()->country(), olva->appId(), olva->deviceId()});
    return scope;
}

Async<> MetaFactoryAsync::LogIn() {
    Report("Creating IAuthServerProtocol");
    Container container;
    (IsOffline() ? OfflineProtocolRegistrator::RegisterAuthProtocol : OnlineProtocolRegistrator::RegisterAuthProtocol)(
        container.Scope("authProtocolScope"));
    _scopes->auth = OpenScope(container, "authProtocolScope", _root);
    _root->Resolve<NewTransport::BKSTokenContainer>()->token.value(nullptr);
    const auto server = _scopes->auth->Resolve<IAuthServerProtocol>();

    Report("Creating IAuthenticator");
    const auto type = _environment->GetCurrentPlatformState()->authenticationType;
    const auto authenticator = (*_root->Resolve<LoginFlow::AuthenticatorFactory>())(type, server);
    LoginFlow::AuthData player = co_await authenticator->Authenticate();
    _credentials = (*_root->Resolve<LoginFlow::SocialNetworkCredentialsModelFactory>())(type, server);
    const auto restrictions = (*_root->Resolve<LoginFlow::RestrictionProcessorFactory>())(_credentials);
    while (restrictions->HasBlockingRestrictions(player.restrictions)) {
        _token.ThrowIfCancellationRequested();
        co_await restrictions->Process(std::move(player.restrictions));
        _token.ThrowIfCancellationRequested();
        player = co_await authenticator->Authenticate();
    }
    _playerId = player.playerId;
}

Async<> MetaFactoryAsync::ResolveAbTests() {
    Report("Resolving ABTesting");
    _abTests = co_await _scopes->auth->Resolve<IAuthServerProtocol>()->ABTestingResolve();
    using Features::RuntimeProperties::LocalizationSourceOverride;
    if (const auto texts = _root->Resolve<RuntimeGameProperties>()->localizationSourceOverride;
        texts != LocalizationSourceOverride::None)
        _abTests.abTesting.Set(
            Localization::LocalizationTypeKey, texts == LocalizationSourceOverride::Binary ? "Binary" : "Resources");
}

Async<> MetaFactoryAsync::PrepareDevice() {
    try {
        if (const auto update = _root->TryResolve<Ibo::UpdateQualitySettings>())
            co_await (*update)(_abTests.abTesting.Clone());
    } catch (const Exception& error) {
        LOG(Warn, "The quality settings stay as they are: {0}", error.Message());
    }
    Report("Updating Crashlytics player id");
    _root->Resolve<ICrashlytics>()->SetUserIdentifier(_playerId);
    Report("Updating shared analytics player id");
    _root->Resolve<ISharedAnalytics>()->SetPlayerId(_playerId);
    _root->Resolve<IPlayerInfoHolder>()->playerId(_playerId);
    if (_environment->freeSpaceRequirementSizeMB > 0)
        co_await _root->Resolve<Features::FreeSpaceChecker::IFreeSpaceChecker>()->Check(
            _environment->freeSpaceRequirementSizeMB);
    Report("Logging in into OLVA");
    if (!_abTests.abTesting.Contains("referenceId"))
        throw HttpException(HttpException::Kind::Decoding, "The A/B settings have no referenceId.");
    _root->Resolve<IOlva>()->Login(_playerId);
}

Async<> MetaFactoryAsync::LoadStaticData() {
    Report("Retrieving Reference");
    _reference = co_await _root->Resolve<Features::ReferenceFactory::IReferenceFactory>()->Create(_abTests.abTesting);
    if (const String& url = _environment->rootSplashScreenUrl; !url.IsNullOrEmpty())
        FetchSplashPicture(_root->Resolve<Features::DLC::INetworkImageProvider>(), url, _token).Detach();
}

Async<> MetaFactoryAsync::LoadContent() {
    using namespace Features::DLC;
    Report("Begin DLC initialize");
    const auto properties = _root->Resolve<RuntimeGameProperties>();
    const Ref<DlcConfigRef> config = _reference->GetAll<GameConfigRef>()[0]->dlcConfig;
    _scopes->dlc = co_await LoadDlcScope(_root, false, properties->dlcSourceType, config,
        DlcResourceMap::Create(*properties, _abTests.abTesting), _token);
    const auto gates = _scopes->dlc->Resolve<IDlcGateAssetManager>();
    _dlcProgress->viewModel =
        std::make_shared<DlcGateViewModel>(config->initial, gates, _root->Resolve<IDlcLocalizedSizeMetrics>(), nullptr);
    co_await gates->DownloadAsync(config->initial, _token);
    co_await gates->LoadAsync(config->initial, _token);
    Report("End DLC initialize");

    const auto texts = std::make_shared<Localization::LocalizationSourceManager>(properties->startupContentMode,
        _root->Resolve<Localization::Localization>(), _root->Resolve<DownloadableFiles::IDownloadableFilesFactory>(),
        _root->Resolve<Fabrication::IUrlQueryMixer>());
    _scopes->texts = texts;
    co_await texts->UpdateSource(_abTests.abTesting, _token);
    _root->Resolve<DlcControllableFontService>()->Update();
}

// The sounds that come with the downloaded content.
Async<> MetaFactoryAsync::AddMetaSounds() {
    using namespace SoundManager;
    const String path = _reference->GetAll<GameConfigRef>()[0]->soundManagerContainerInBundles;
    if (path.IsNullOrEmpty()) {
        LOG(Warn, "Sound manager assets for bundles not configured");
        co_return;
    }
    const auto assets = _scopes->dlc->Resolve<Features::DLC::Providers::IAssetProvider>();
    if (const auto* sounds = co_await assets->LoadAssetAsync<SoundManagerAssetsData>(path, _token))
        _root->Resolve<ISoundManagerConfiguration>()->AddAssetSource(MetaScope::SoundSource, sounds->ToMap());
    else
        LOG(Warn, "Sound manager assets not found in bundles directory");
}

// The offline server goes by the publisher's time if his SDK has it, and otherwise by the device's.
Async<> MetaFactoryAsync::SetTime() {
    if (!IsOffline()) co_return;
    const auto time = _root->Resolve<TimeManager>();
    const double timeout = _reference->GetAll<GameConfigRef>()[0]->systemConfigRef->timeSyncTimeoutSeconds;
    // The device's clock may have been corrected since the last session.
    if (_root->Resolve<IOlva>()->timeStamp() == 0) co_return time->SetServerTime((*_root->Resolve<DeviceClock>())());
    time->SetServerTime(
        co_await SyncServerTime(*_root->Resolve<Features::Olva::OlvaServerData>(), time, timeout, _token));
}

void MetaFactoryAsync::OpenMetaScope() {
    Report("Opening Scope");
    Container container;
    IScopeConfiguration& services = container.Scope("metaScope");
    MetaRegistrator::RegisterMeta(services);
    (IsOffline() ? OfflineProtocolRegistrator::RegisterMetaProtocol : OnlineProtocolRegistrator::RegisterMetaProtocol)(
        services);

    const auto scope = _scopes->meta = OpenScope(container, "metaScope", _scopes->dlc);
    scope->SetContext<ServerProtocolType>(_protocolType);
    scope->SetContext<IReference>(_reference);
    scope->SetContext<LoginFlow::SocialNetworkCredentialsModel>(_credentials);
    scope->SetContext<Features::DLC::DlcLoadingRootGateNotify>(_dlcProgress);
    scope->SetContext<Portable::Datapackets::ServerInfo>(Portable::Datapackets::ServerInfo());
    scope->SetContext<Map<String, String>>("abTestingResolution", _abTests.abTesting.Clone());
    scope->SetContext<String>("referenceId", _abTests.abTesting.Get("referenceId"));
    scope->SetContext<String>("playerId", _playerId);
    // One clock for both sides. Another would fall behind while the device sleeps, and the server refuse all commands.
    scope->SetContext<ITimeContext>("server", _root->Resolve<ITimeContext>()).ExternallyOwned();
    scope->SetContext<bool>("useStateChecker",
        _root->Resolve<Preferences>()->GetInt("UseStateCheckerId", EngineBuildSystem::BuildInfo::isDevelopment) != 0);
}

Async<> MetaFactoryAsync::StartSession() {
    Report("Requesting StartSession");
    const auto meta = _scopes->meta;
    const auto platform = meta->Resolve<IPlatformInfo>();
    StartSessionParameters parameters{.locale = platform->GetLocale(),
        .geoLocation = meta->Resolve<IGeoIpInfo>()->country(),
        .deviceName = platform->GetDeviceName(),
        .partner = PartnerInfo::GetPartner(),
        .platform = platform->GetPlatform()};
    const auto analytics = meta->Resolve<ISharedAnalytics>();
    analytics->LogStateStartTechStuff();
    const double start = Application::Get().GetTime().unscaled;
    auto session = co_await meta->Resolve<IServerProtocol>()->StartSession(std::move(parameters));
    analytics->LogStateFinishTechStuff(static_cast<int32_t>(Application::Get().GetTime().unscaled - start));
    _token.ThrowIfCancellationRequested();
    if (!session.data) throw HttpException(HttpException::Kind::Decoding, "The session has started without a state.");
    meta->Resolve<TimeManager>()->SetServerTime(session.serverTime);
    meta->Resolve<IGameStateProvider>()->gameState = session.data;
    *meta->Resolve<Portable::Datapackets::ServerInfo>() = {
        session.bksBuildTag, session.plxBuildTag, std::move(session.regions)};

    const auto migration = meta->Resolve<OnlineToOfflinePlayerMigration>();
    if (!migration->CanMigrate(*_environment)) co_return;
    Report("Migrate game state");
    const auto saves = meta->Resolve<OfflineSaveStorage>();
    // Only the save has the rows whose records are missing at the moment.
    const auto state = IsOffline() ? saves->Load() : session.data;
    // What was played here before he went online is kept aside.
    if (!IsOffline() && Files::Exists(saves->path())) Files::Move(saves->path(), saves->path() + ".former");
    co_await migration->Migrate(state, saves, meta->Resolve<IServerProtocol>());
    (*meta->Resolve<DoSoftRestart>())();
}

Async<> MetaFactoryAsync::StartServices() {
    Report("Starting meta services");
    const auto meta = _scopes->meta;
    meta->Resolve<MetaServices>()->Initialize();
    meta->Resolve<ServerNotifications::Model::ServerNotifications>()->Init();
    meta->Resolve<Features::ThreadInfo::Runtime::IThreadInfoService>()->Init();
    MetaRegistrator::StartWatchers(*meta);
    Report("Start meta");
    if (const auto start = meta->TryResolve<StartMeta>()) co_await (*start)(_token);
}

} // namespace Kvd::Meta
