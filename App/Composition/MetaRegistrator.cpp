#include "Composition/MetaRegistrator.h"

#include "Adverts/AdShowModel.h"
#include "Analytics/AnalyticsHeartBeatService.h"
#include "Analytics/GameAnalyticsParams.h"
#include "AudioMixers/AudioMixersController.h"
#include "Composition/MetaScope.h"
#include "Dlc/DlcConnectionProblemWatcher.h"
#include "Platform/ThreadInfoService.h"
#include "Rules/MetaFeature.h"
#include "Rules/MetaScopeEntry.h"
#include "Rules/MetaServices.h"
#include "Saves/GameStateProvider.h"
#include "Scene/Application.h"
#include "Screens/Boot/MainMenuSuspendResumeHandler.h"
#include "Server/ServerNotifications/ServerNotifications.h"
#include "Settings/LocalClientPrefs.h"
#include "Settings/PersistentSettings.h"
#include "Shell/Common/Hints.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"
#include "Shell/LocalNotifications/LocalNotificationController.h"
#include "TimeMetrics/HeartBeatService.h"

namespace Kvd::Meta {

using namespace Jub::DI;

static std::shared_ptr<PlayRules> MakeRules(IScope& scope) {
    return std::make_shared<PlayRules>(scope.Resolve<IGameStateProvider>()->gameState, scope.Resolve<IReference>(),
        scope.Resolve<ITimeContext>(), scope.Resolve<IGameAnalytics>());
}

namespace {

// Ticks at once and then every second of real time, except during a match, after which it starts anew. It ends with
// the scope.
class RulesTicks final : public IDisposable {
public:
    explicit RulesTicks(std::shared_ptr<MetaNavigator> navigator)
        : _frames(Application::Get().UnscaledFrames().Subscribe([this, navigator](float seconds) {
              const bool isInMatch = navigator->isGameplayStarted();
              _secondsLeft = isInMatch ? 0 : _secondsLeft - seconds;
              if (isInMatch || _secondsLeft > 0) return;
              _secondsLeft = 1;
              stream.OnNext();
          })) {}
    void Dispose() override { _frames.Dispose(); }

    const BehaviorSubject<> stream{Unit()};

private:
    double _secondsLeft = 1;
    Disposable _frames;
};

} // namespace

static std::shared_ptr<MetaModel> MakeModel(IScope& scope) {
    scope.Resolve<Analytics::GameAnalyticsParams>()->SetPlayRules(*scope.Resolve<PlayRules>());
    return std::make_shared<MetaModel>(
        *scope.Resolve<PlayRules>(), scope.Resolve<IServerProtocolTransport>(), scope.Resolve<RulesTicks>()->stream);
}

static ServerNotifications::Model::IsGameplayStartedAndNotPaused MakeMatchTest(IScope& scope) {
    return [navigator = scope.Resolve<MetaNavigator>()] { return navigator->isGameplayStartedAndNotPaused(); };
}

static std::shared_ptr<Features::ThreadInfo::Runtime::IThreadInfoService> MakeThreadInfo(IScope& scope) {
    const Ref<GameConfigRef> config = *scope.Resolve<Ref<GameConfigRef>>();
    return std::make_shared<Features::ThreadInfo::Runtime::ThreadInfoService>(
        *scope.Resolve<String>("playerId"), config->threadInfoServiceMaxQueueSize);
}

// The services end before the windows close, as each opens its next window when the last one has closed. An advert that
// is cut off counts neither as watched nor as closed by the player. The next session settles it.
static StopMeta MakeStop(IScope& scope) {
    return StopMeta([watchers = scope.Resolve<CompositeDisposable>(), services = scope.Resolve<MetaServices>(),
                        adverts = scope.Resolve<IAdShowModel>()] {
        watchers->Dispose();
        services->Dispose();
        if (auto* const showing = dynamic_cast<IDisposable*>(adverts.get())) showing->Dispose();
    });
}

void MetaRegistrator::RegisterMeta(IScopeConfiguration& scope) {
    scope.Register<Ref<GameConfigRef>>(
        [](IScope& services) { return services.Resolve<IReference>()->GetAll<GameConfigRef>()[0]; });
    scope.Share<Features::ThreadInfo::Runtime::IThreadInfoService>(MakeThreadInfo);
    scope.Share<PlayRules>(MakeRules);
    scope.Bind<RulesTicks>();
    scope.Register<StopMeta>(MakeStop);
    scope.Share<MetaModel>(MakeModel);
    scope.Register<Mvvm::IVersioned>([](IScope& services) { return services.Resolve<MetaModel>(); });
    scope.Register<ServerNotifications::Model::IsGameplayStartedAndNotPaused>(MakeMatchTest);
    MetaModelScopeConfigurator::Configure(scope);
    HeartBeatService::Register(scope);

    using namespace Ibo::UI::Root;
    scope.Bind<IPersistentSettings, PersistentSettings>();
    scope.Share<MetaServices>([](IScope& services) { return std::make_shared<MetaServices>(services); });
    GenericWindow::RegisterGenericWindows(scope);
    scope.Share<ILocalClientPrefs>([](IScope& services) {
        return std::make_shared<Ibo::LocalClientPrefs>(
            services.Resolve<Preferences>(), *services.Resolve<String>("playerId"));
    });
    scope.Bind<Ibo::LocalClientPersistentSettings>();
    scope.Bind<Fyr::Meta::MainMenuSuspendResumeHandler>();
    scope.Share<CompositeDisposable>([](IScope&) { return std::make_shared<CompositeDisposable>(); });
    MetaScopeEntry::RegisterAll(scope);
}

void MetaRegistrator::StartWatchers(IScope& scope) {
    scope.Resolve<ILocalNotificationController>();
    scope.Resolve<Ibo::Game::Audio::IAudioMixersController>();
    const auto heartBeat = scope.Resolve<HeartBeatService>();
    const auto& isInFront = scope.Resolve<Fyr::Meta::MainMenuSuspendResumeHandler>()->isInFront();
    const auto analyticsHeartBeat = scope.Resolve<AnalyticsHeartBeatService>();
    scope.Resolve<CompositeDisposable>()->Add(isInFront.Skip(1).Subscribe([heartBeat, analyticsHeartBeat](bool is) {
        is ? heartBeat->Start() : heartBeat->Stop();
        is ? analyticsHeartBeat->Start() : analyticsHeartBeat->Stop();
    }));
    const auto notifyOfDownloads = scope.Resolve<Features::DLC::DlcConnectionProblemNotifierFactory>();
    scope.Resolve<CompositeDisposable>()->Add((*notifyOfDownloads)(*scope.Resolve<ShowLocalizedTextHint>()));
}

} // namespace Kvd::Meta
