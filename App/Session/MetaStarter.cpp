#include "Crashlytics/ICrashlytics.h"
#include "Diagnostics/Log.h"
#include "GameFlow/GameFlowModel.h"
#include "Partners/FBWrapper.h"
#include "Portable/Exceptions.h"
#include "Quality/QelQualitySettings.h"
#include "Records/GameConfig.h"
#include "Records/Tutorials.h"
#include "Render/RenderQuality.h"
#include "Rules/ClientGameAnalytics.h"
#include "Rules/MetaScopeEntry.h"
#include "Scene/Application.h"
#include "Screens/Dlc/DlcGateViewModel.h"
#include "Screens/Feedback/SkillSurveyDialogProvider.h"
#include "Screens/LandingScreen/MainMenuLoader.h"
#include "Screens/Tutorial/BehaviorTreeTutorialService.h"
#include "Session/CommonGameplayStarter.h"
#include "Session/GameplaySave.h"
#include "Session/GameplaySessionRestorer.h"
#include "Session/OfflineGameplayStarter.h"
#include "Session/UIPreloader.h"
#include "Settings/LocalClientPrefs.h"
#include "Settings/TutorialSwitches.h"
#include "Shell/Common/Hints.h"

namespace Kvd::Meta::Fabrication {
namespace {

using Part = ::Gameplay::GameplayState::Part;

// The last stage of a meta load: reports the launch, loads the meta game's content and chooses the first screen.
class MetaStarter final : public std::enable_shared_from_this<MetaStarter> {
public:
    explicit MetaStarter(OwnScope scope) : _scope(scope) {}

    // Completes when the first screen can be seen. A run that it starts goes on after that.
    Async<> Start(CancellationToken token) {
        if (std::exchange(_isStarting, true)) throw InvalidOperationException("Meta is already starting");
        const Disposable starting([this] { _isStarting = false; });
        Report("Start StartImpl");
        if (const auto preset = _scope->Resolve<Common::QualitySettings::QelQualitySettings>()->currentPreset())
            QualityLevels::resolutionScalingFixedDPIFactor = preset->_metaResolutionScalingFixedDPIFactor;
        Report("Start start services");
        const bool skipsTutorial = _scope->Resolve<TutorialSwitches>()->skipsTutorial;
        if (!skipsTutorial) _scope->Resolve<BehaviorTreeTutorialService>()->Init();
        Report("Start analytics");
        const auto analytics = _scope->Resolve<IClientGameAnalytics>();
        analytics->LogLaunchTechStuff();
        analytics->LogAndroidDev();
        analytics->LogSessionStart();
        analytics->LogEcoInventory();
        if (!std::exchange(_isSoftRestart, true)) _scope->Resolve<IFacebook>()->LogAppEvent("app_start");

        const auto settings = _scope->Resolve<Ibo::LocalClientPersistentSettings>();
        const bool isFirstLaunch = settings->IsFirstLaunch();
        if (isFirstLaunch && !skipsTutorial)
            co_await _scope->Resolve<SkillSurveyDialogProvider>()->RunSkillSurveyDialog();
        co_await LoadMetaGate(token);
        token.ThrowIfCancellationRequested();
        if (isFirstLaunch) {
            analytics->AddMetric("first_open");
            settings->IsFirstLaunch(false);
        }
        Report("Load resources");
        co_await _scope->Resolve<IUIPreloader>()->PrewarmGroupAsync(Config().initialPoolAssetPath, token);
        co_await ShowFirstScreen(token);
    }

private:
    void Report(const char* progress) const {
        _scope->Resolve<Crashlytics::ICrashlytics>()->Breadcrumbs(String("progress: ") + progress);
    }
    const GameConfigRef& Config() const { return _scope->Resolve<PlayRules>()->configRef; }

    // The loading screen shows the progress.
    Async<> Download(Ref<DlcGateRef> gate, CancellationToken token) {
        using namespace Features::DLC;
        const auto gates = _scope->Resolve<IDlcGateAssetManager>();
        _scope->Resolve<DlcLoadingRootGateNotify>()->viewModel =
            std::make_shared<DlcGateViewModel>(gate, gates, _scope->Resolve<IDlcLocalizedSizeMetrics>(), nullptr);
        return gates->DownloadAsync(gate, token);
    }

    Async<> LoadMetaGate(CancellationToken token) {
        const Ref<DlcGateRef> gate = Config().dlcConfig->meta;
        if (!gate || !_scope->Resolve<PlayRules>()->conditionRules.IsMet(gate->conditionRef)) co_return;
        co_await Download(gate, token);
        co_await _scope->Resolve<IDlcGateAssetManager>()->LoadAsync(gate, token);
        co_await _scope->Resolve<IUIPreloader>()->PrewarmGroupAsync(Config().metaPoolPresetPath, token);
    }

    // A run is not awaited: the start-up screen would stay as long as it lasts.
    Async<> ShowFirstScreen(CancellationToken token) {
        bool isDamaged = false;
        const SavedRun savedRun = _scope->Resolve<GameplaySave>()->Load(&isDamaged);
        token.ThrowIfCancellationRequested();
        if (IsTutorialDue(savedRun)) co_return co_await StartTutorial(token);
        if (savedRun && savedRun->part != Part::Tutorial) {
            _scope->Resolve<GameplaySessionRestorer>()->Restore(savedRun, token).Detach();
            co_return Report("Start finished");
        }
        Report("Showing Main Menu");
        co_await _scope->Resolve<UI::Meta::MainMenuLoader>()->Load(token);
        if (isDamaged) (*_scope->Resolve<ShowLocalizedTextHint>())("LID_RUN_DAMAGED");
    }

    // An interrupted tutorial is not restored: it starts anew.
    bool IsTutorialDue(const SavedRun& savedRun) const {
        if (_scope->Resolve<TutorialSwitches>()->skipsTutorial) return false;
        if (savedRun && savedRun->part == Part::Tutorial) return true;
        return _scope->Resolve<GameFlowModel>()->totalRunCount() == 0 &&
               !_scope->Resolve<Ibo::LocalClientPersistentSettings>()->IsGameplayTutorialPassed();
    }

    Async<> StartTutorial(CancellationToken token) {
        Report("Processing gameplay start");
        const Ref<RegionRef> region = Config().tutorialConfigRef->regionRef;
        if (region->dlcGate) co_await Download(region->dlcGate, token);
        co_await Application::Get().NextFrame(token);
        _scope->Resolve<CommonGameplayStarter>()->Start(Part::Tutorial, region, NewRunSeed(), nullptr).Detach();
    }

    const OwnScope _scope;
    bool _isSoftRestart = false, _isStarting = false;
};

std::shared_ptr<IUIPreloader> MakePreloader(Jub::DI::IScope& scope) {
    const auto preset = scope.Resolve<Common::QualitySettings::QelQualitySettings>()->currentPreset();
    if (preset && preset->_isLowPreset) return std::make_shared<LoweEndUIPreloader>();
    return std::make_shared<UIPreloader>(
        scope.Resolve<Features::DLC::Providers::IAssetProvider>(), scope.Resolve<Pooling::IGameObjectPool>());
}

const MetaScopeEntry sessionRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<GameplaySave>();
    scope.Bind<OfflineGameplayStarter>();
    scope.Register<IOfflineGameplayStarter>(
        [](Jub::DI::IScope& services) { return services.Resolve<OfflineGameplayStarter>(); });
    scope.Bind<CommonGameplayStarter>();
    scope.Register<ICommonGameplayStarter>(
        [](Jub::DI::IScope& services) { return services.Resolve<CommonGameplayStarter>(); });
    scope.Bind<GameplaySessionRestorer>();
    scope.Share<IUIPreloader>(MakePreloader);
    scope.Register<ShowReplay>([](Jub::DI::IScope&) {
        return ShowReplay([](const String& raceId) {
            LOG_AS(AppLogger, Warn, "ShowReplay for {0}", raceId);
            throw NotImplementedException();
        });
    });
    scope.Bind<MetaStarter>();
    scope.Register<StartMeta>([](Jub::DI::IScope& services) {
        return StartMeta(std::bind_front(&MetaStarter::Start, services.Resolve<MetaStarter>()));
    });
});

} // namespace
} // namespace Kvd::Meta::Fabrication
