#include "AbTesting/ABTestingStateFactory.h"
#include "Assets/ETaggedFiles.h"
#include "Diagnostics/Log.h"
#include "Downloads/Urls.h"
#include "Environment/EnvironmentStateFactory.h"
#include "Errors/ExceptionFormatter.h"
#include "Errors/IRootExceptionProcessor.h"
#include "Leaderboards/LeaderboardModel.h"
#include "Partners/TcfService.h"
#include "Platform/TempFile.h"
#include "Records/GameConfig.h"
#include "Rules/MetaScopeEntry.h"
#include "Rules/MetaServices.h"
#include "Scene/Application.h"
#include "Screens/Errors/RootMaintenanceProcessor.h"
#include "Server/NewTransport/OnlineServerProtocolTransport.h"
#include "Shell/Common/MetaNavigator.h"
#include "Startup/RootScopeEntry.h"

namespace Kvd::Features::ContentUpdate {

using DownloadableFiles::FileCheckResult;
using DownloadableFiles::FileStatus;
using DownloadableFiles::IDownloadableFilesFactory;
using Jub::DI::IScope;
using Maintenance::Runtime::MetaMaintenanceService;

// The ETags for which the player was offered a restart since the program began. One that is still new after the restart
// belongs to something else, such as the login page of a Wi-Fi, and is not offered again.
struct OfferedContent {
    Set<String> eTags;
};

// While the game plays offline with a server's content, asks for a restart when that content has changed.
class OfflineContentUpdateService final : public IExecuteMetaService {
public:
    OfflineContentUpdateService(Ref<GameConfigRef> config,
        Jub::DI::Keyed<std::shared_ptr<IDownloadableFilesFactory>, "direct"> files,
        std::shared_ptr<RuntimeGameProperties> properties, std::shared_ptr<EnvironmentState> environment,
        ServerProtocolType protocol, std::shared_ptr<IRootExceptionProcessor> errors,
        std::shared_ptr<MetaNavigator> navigator, std::shared_ptr<Kvd::Meta::Fabrication::IUrlQueryMixer> mixer,
        std::shared_ptr<OfferedContent> offered)
        : _config(config->systemConfigRef), _files(files.value), _baseUrl(properties->baseUrl),
          _environment(std::move(environment)), _errors(std::move(errors)), _navigator(std::move(navigator)),
          _mixer(std::move(mixer)), _offered(std::move(offered)),
          _isOn(protocol == ServerProtocolType::Offline &&
                properties->startupContentMode != StartupContentMode::Offline &&
                _config->metaOfflineContentUpdateSec > 0) {}

    void Execute() override {
        const Application& application = Application::Get();
        const bool isWaiting =
            _isOn && !_checkInProgress && application.focused.value() && !_navigator->isGameplayStarted();
        _waitedSeconds = isWaiting ? _waitedSeconds + application.GetTime().unscaledDelta : 0;
        if (isWaiting && _waitedSeconds >= _config->metaOfflineContentUpdateSec) CheckFiles().Detach();
    }
    TaskScope& GetTaskScope() const { return _tasks; }

private:
    Async<> CheckFiles() {
        _checkInProgress = true;
        bool isCutOff = false, hasChanged = false;
        const String abTesting = TempFiles::Runtime::TempFile::Create(AbTesting::ABTestingFileName).fullPath;
        const std::pair<const char*, String> ownFiles[] = {
            {AbTesting::ABTestingFileName, DownloadableFiles::LocalETag(abTesting)},
            // The check for maintenance may have renewed the local copy since the game loaded.
            {StartupEnvironmentState::EnvironmentConfig, _environment->eTag}};
        try {
            for (const auto& [name, own] : ownFiles) {
                const FileCheckResult check =
                    co_await _files->Check(_mixer->Mix(DownloadableFiles::JoinUrl(_baseUrl, name)));
                isCutOff |= check.onlineStatus == FileStatus::NoConnection;
                // Some servers send no ETag. Then there is nothing to compare. After a start without the server there
                // is no own file, and its ETag is absent.
                hasChanged |=
                    own != "" && !check.eTag.IsNullOrEmpty() && check.eTag != own && _offered->eTags.Add(check.eTag);
            }
        } catch (const OperationCanceledException&) {
            throw;
        } catch (const Exception&) { // the next check comes one period later
        }
        _checkInProgress = false;
        if (isCutOff && _config->metaOfflineThrowExceptionInOffline)
            AskForRestart("it is no longer connected", TimeoutException("No internet connection"));
        else if (hasChanged)
            AskForRestart("new content is available", Kvd::Meta::Protocol::BKSContentUpdateRequiredException());
    }
    void AskForRestart(const char* reason, const auto& error) {
        LOG(Warn, "The game must perform a soft reset, because {0}.", reason);
        _isOn = false;
        _errors->ProcessException(std::make_exception_ptr(error));
    }

    Ref<SystemConfigRef> _config;
    std::shared_ptr<IDownloadableFilesFactory> _files;
    String _baseUrl;
    std::shared_ptr<EnvironmentState> _environment;
    std::shared_ptr<IRootExceptionProcessor> _errors;
    std::shared_ptr<MetaNavigator> _navigator;
    std::shared_ptr<Kvd::Meta::Fabrication::IUrlQueryMixer> _mixer;
    std::shared_ptr<OfferedContent> _offered;
    bool _isOn, _checkInProgress = false;
    double _waitedSeconds = 0;
    mutable TaskScope _tasks;
};

// Offers the consent notice again now and then, but not during a match.
class TcfAgreementChecker final : public IExecuteMetaService {
public:
    TcfAgreementChecker(
        std::shared_ptr<ITcfService> consent, std::shared_ptr<MetaNavigator> navigator, Ref<GameConfigRef> config)
        : _consent(std::move(consent)), _navigator(std::move(navigator)),
          _periodSeconds(config->tcfAgreementCheckPeriodSecs.TotalSeconds()) {}

    void Execute() override {
        const double now = Application::Get().GetTime().unscaled;
        if (_navigator->isGameplayStarted() || now < _nextCheck) return;
        _nextCheck = now + _periodSeconds;
        if (_consent->CanShowStartupAgreement()) _consent->ShowStartupAgreement({}).Detach();
    }

private:
    std::shared_ptr<ITcfService> _consent;
    std::shared_ptr<MetaNavigator> _navigator;
    double _periodSeconds, _nextCheck = 0;
};

static std::shared_ptr<MetaMaintenanceService> MakeMaintenanceService(IScope& scope) {
    std::vector<MetaMaintenanceService::Monitor> monitors;
    monitors.push_back([maintenance = scope.Resolve<Ibo::IRootMaintenanceProcessor>()](const EnvironmentState& state) {
        if (const auto* const platform = state.GetCurrentPlatformState()) maintenance->announcement = platform->message;
    });
    monitors.push_back([skip = scope.Resolve<Ibo::SkipConstants>()](const EnvironmentState& state) {
        MetaMaintenanceService::CheckPlatform(state, EnvironmentState::CurrentPlatform, skip->shouldSkipMaintenance);
    });
    monitors.push_back([leaderboards = scope.Resolve<LeaderboardModel>()](const EnvironmentState& state) {
        const auto* const platform = state.GetCurrentPlatformState();
        leaderboards->SetOnMaitenance(
            platform && platform->leaderboardSettings && platform->leaderboardSettings->maintenance);
    });
    return std::make_shared<MetaMaintenanceService>(
        std::bind_front(&IEnvironmentStateFactory::Create, scope.Resolve<IEnvironmentStateFactory>()),
        (*scope.Resolve<Ref<GameConfigRef>>())->maintenanceCheckPeriodSecs,
        [navigator = scope.Resolve<MetaNavigator>()] { return navigator->isGameplayStarted(); }, std::move(monitors),
        [errors = scope.Resolve<IRootExceptionProcessor>()](
            const std::exception_ptr& error) { errors->ProcessException(error); });
}

static const RootScopeEntry offeredContentRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<OfferedContent>(); });

static const MetaScopeEntry environmentWatchersRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Share<Kvd::Meta::IMetaService>("MetaMaintenanceService", MakeMaintenanceService);
    BindMetaService<OfflineContentUpdateService>(scope);
    BindMetaService<TcfAgreementChecker>(scope);
});

} // namespace Kvd::Features::ContentUpdate
