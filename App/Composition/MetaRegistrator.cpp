#include "Composition/MetaRegistrator.h"

#include "Platform/ThreadInfoService.h"
#include "Rules/ClientGameAnalytics.h"
#include "Rules/MetaFeature.h"
#include "Rules/MetaRegistration.h"
#include "Rules/MetaServices.h"
#include "Scene/Application.h"
#include "Server/ServerNotifications/ServerNotifications.h"
#include "Services/GameStateProvider.h"
#include "Settings/PersistentSettings.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"

namespace Kvd::Meta {

using namespace Jub::DI;

static std::shared_ptr<PlayRules> MakeRules(IScope& scope) {
    return std::make_shared<PlayRules>(scope.Resolve<IGameStateProvider>()->gameState, scope.Resolve<IReference>(),
        scope.Resolve<ITimeContext>(), scope.Resolve<IGameAnalytics>());
}

namespace {

// Ends with the scope: whoever still holds the model then must not keep it going.
class EveryFrame final : public IDisposable {
public:
    void Dispose() override { _frames.Dispose(); }

    const Subject<> stream;

private:
    Disposable _frames = Application::Get().Frames().Subscribe([this] { stream.OnNext(); });
};

} // namespace

static std::shared_ptr<MetaModel> MakeModel(IScope& scope) {
    return std::make_shared<MetaModel>(
        *scope.Resolve<PlayRules>(), scope.Resolve<IServerProtocolTransport>(), scope.Resolve<EveryFrame>()->stream);
}

static ServerNotifications::Model::IsGameplayStartedAndNotPaused MakeMatchTest(IScope& scope) {
    return [navigator = scope.Resolve<MetaNavigator>()] { return navigator->isGameplayStartedAndNotPaused(); };
}

static std::shared_ptr<Features::ThreadInfo::Runtime::IThreadInfoService> MakeThreadInfo(IScope& scope) {
    const Ref<GameConfigRef> config = *scope.Resolve<Ref<GameConfigRef>>();
    return std::make_shared<Features::ThreadInfo::Runtime::ThreadInfoService>(
        *scope.Resolve<String>("playerId"), config->threadInfoServiceMaxQueueSize);
}

void MetaRegistrator::RegisterMeta(IScopeConfiguration& scope) {
    scope.Register<Ref<GameConfigRef>>(
        [](IScope& own) { return own.Resolve<IReference>()->GetAll<GameConfigRef>()[0]; });
    scope.Register<Features::ThreadInfo::Runtime::IThreadInfoService>(MakeThreadInfo).ReuseScope();
    scope.Bind<IClientGameAnalytics>();
    scope.Register<IGameAnalytics>([](IScope& own) { return own.Resolve<IClientGameAnalytics>(); });
    scope.Register<PlayRules>(MakeRules).ReuseScope();
    scope.Bind<EveryFrame>();
    scope.Register<MetaModel>(MakeModel).ReuseScope();
    scope.Register<Mvvm::IVersioned>([](IScope& own) { return own.Resolve<MetaModel>(); });
    scope.Register<ServerNotifications::Model::IsGameplayStartedAndNotPaused>(MakeMatchTest);
    MetaModelScopeConfigurator::Configure(scope);

    using namespace Ibo::UI::Root;
    scope.Bind<IPersistentSettings, PersistentSettings>();
    scope.Register<MetaServices>([](IScope& own) { return std::make_shared<MetaServices>(own); }).ReuseScope();
    GenericWindow::RegisterGenericWindows(scope);
    MetaRegistration::RegisterAll(scope);
}

} // namespace Kvd::Meta
