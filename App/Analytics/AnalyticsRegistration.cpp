#include "Analytics/AnalyticsHeartBeatService.h"
#include "Analytics/GameAnalytics.h"
#include "Rules/MetaScopeEntry.h"
#include "Settings/PersistentSettings.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Analytics {
namespace {

using Jub::DI::IScope;

// Reports once when the total time in the game passes each milestone, at most one a frame.
class PlayTimeMilestoneService final : public IExecuteMetaService {
public:
    PlayTimeMilestoneService(std::shared_ptr<IClientGameAnalytics> analytics,
        std::shared_ptr<GameAnalyticsParams> parameters, std::shared_ptr<Ibo::UI::Root::IPersistentSettings> settings)
        : _analytics(std::move(analytics)), _parameters(std::move(parameters)), _settings(std::move(settings)) {}

    void Execute() override {
        const auto& lastSent = _settings->lastSavedPlaytimeMilestoneIndex();
        if (lastSent.value() >= std::ssize(MilestoneMinutes) - 1 || !_parameters->isReady()) return;
        const int32_t next = std::max(lastSent.value() + 1, 0);
        if (_parameters->totalTimeInGame() < MilestoneMinutes[next] * TimeSpan::Minute) return;
        _analytics->LogMilestoneEvent("tig_" + ToText(MilestoneMinutes[next]));
        lastSent.value(next);
    }

private:
    static constexpr int32_t MilestoneMinutes[] = {30, 60, 90, 120};

    const std::shared_ptr<IClientGameAnalytics> _analytics;
    const std::shared_ptr<GameAnalyticsParams> _parameters;
    const std::shared_ptr<Ibo::UI::Root::IPersistentSettings> _settings;
};

String CurrentWindow(OwnScope scope) {
    using Ibo::UI::DialogsStack;
    if (scope->Resolve<MetaNavigator>()->isGameplayStarted()) return "gameplay";
    const Type* const window =
        Ibo::UI::Root::RootViewModelExtensions::GetTopMostDialogType(*scope->Resolve<Ibo::UI::Root::IRootViewModel>(),
            {DialogsStack::topbar, DialogsStack::bottomBar, DialogsStack::screenLocker});
    return window ? window->name : "";
}

const MetaScopeEntry analyticsRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<GameAnalyticsParams>();
    scope.Bind<EventLog>();
    scope.Bind<IClientGameAnalytics, GameAnalytics>();
    scope.Register<IGameAnalytics>([](IScope& services) { return services.Resolve<IClientGameAnalytics>(); });
    scope.Register<Meta::Protocol::IOperationLogger>(
        [](IScope& services) { return services.Resolve<IClientGameAnalytics>(); });
    scope.Register<GetCurrentWindow>(
        [](IScope& services) { return GetCurrentWindow(std::bind_front(CurrentWindow, OwnScope(services))); });
    BindMetaService<PlayTimeMilestoneService>(scope);
    scope.Bind<AnalyticsHeartBeatService>();
    scope.Register<Meta::IMetaService>(
        "AnalyticsHeartBeatService", [](IScope& services) { return services.Resolve<AnalyticsHeartBeatService>(); });
});

} // namespace
} // namespace Kvd::Analytics
