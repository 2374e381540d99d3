#include "GameFlow/GameFlowModel.h"
#include "PlayerAnalytics/PlayerAnalyticsRules.h"
#include "Rules/MetaRegistration.h"
#include "Run/GameplayResultCalc.h"
#include "Screens/Campaign/LandingCampaignViewModel.h"
#include "Screens/LandingScreen/MainMenuLoader.h"
#include "Session/CommonGameplayStarter.h"
#include "Session/GameplaySave.h"
#include "Session/OfflineGameplayStarter.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"
#include "Types/Random.h"

namespace Kvd::Meta {
namespace {

using ::Gameplay::GameplayState;
using ::Gameplay::RoomEndReasonTypes;

// Deals with the run that was going on when the program last ended: it is resumed, or else paid as it stood.
class GameplaySessionRestorer final : public IDisposable {
public:
    explicit GameplaySessionRestorer(OwnScope scope) : _scope(scope) {}
    void Dispose() override { _tasks.Cancel(); }

    // Finishes when the landing screen is shown.
    Async<> Restore(std::shared_ptr<GameplayState> state, CancellationToken token) const {
        const auto save = _scope->Resolve<GameplaySave>();
        const Ref<GameConfigRef> config = _scope->Resolve<IReference>()->GetAll<GameConfigRef>()[0];
        // The program may have ended between the payment and the deletion of the save.
        if (state->id != _scope->Resolve<PlayRules>()->Get<PlayerAnalyticsRules>().GetLastRunId()) {
            auto reason = state->isGameplayFinished ? state->lastRoomEndReason : RoomEndReasonTypes::Lose;
            if (IsRestorable(*state, config)) {
                const auto answer = co_await (*_scope->Resolve<ShowGenericWindow>())(
                    config->resumeUnfinishedGameWindowRef, Ibo::UI::DialogsStack::dialogs, {}, token);
                token.ThrowIfCancellationRequested();
                if (answer == config->resumeUnfinishedGameWindowResultRef) {
                    state->gameplayRestoreCount++;
                    save->Save(*state);
                    co_return co_await _scope->Resolve<CommonGameplayStarter>()->Start(
                        state->part, state->regionRef, state->gameplaySeed, state);
                }
                reason = RoomEndReasonTypes::UserExit;
            }
            auto result = ::Gameplay::GameplayResultCalc::GetGameplayResult(*state, config, reason);
            co_await _scope->Resolve<GameFlowModel>()->ApplyGameplayResults(
                state->id, std::move(result.resultRecords[0]));
        }
        save->Clear();
        co_await _scope->Resolve<UI::Meta::MainMenuLoader>()->Load(token);
    }

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    static bool IsRestorable(const GameplayState& state, Ref<GameConfigRef> config) {
        const int32_t limit = config->gameplayCommonRef->gameplayRestoreLimit;
        return !state.isGameplayFinished && state.gameplayType == GameplayType::Campaign &&
               (limit < 0 || state.gameplayRestoreCount < limit);
    }

    const OwnScope _scope;
    mutable TaskScope _tasks;
};

Async<> ShowFirstScreen(OwnScope scope, CancellationToken token) {
    const auto savedRun = scope->Resolve<GameplaySave>()->Load();
    if (!savedRun) co_return co_await scope->Resolve<UI::Meta::MainMenuLoader>()->Load(token);
    // Not awaited: the start-up screen would stay for the whole run.
    scope->Resolve<GameplaySessionRestorer>()->Restore(savedRun, token).Detach();
}

const MetaRegistration sessionRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<GameplaySave>();
    scope.Bind<OfflineGameplayStarter>();
    scope.Bind<CommonGameplayStarter>();
    scope.Bind<GameplaySessionRestorer>();
    scope.Register<StartMeta>(
        [](Jub::DI::IScope& own) { return StartMeta(std::bind_front(ShowFirstScreen, OwnScope(own))); });
    scope.Register<StartCampaignRun>([](Jub::DI::IScope& own) {
        return StartCampaignRun([starter = own.Resolve<CommonGameplayStarter>()](Ref<RegionRef> region) {
            return starter->Start(
                GameplayState::Part::Common, region, Random::Range(0, std::numeric_limits<int32_t>::max()), nullptr);
        });
    });
});

} // namespace
} // namespace Kvd::Meta
