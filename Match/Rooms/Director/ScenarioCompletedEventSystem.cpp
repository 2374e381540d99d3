#include "Core/Components/ActionEvents.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/HUD.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/Events/RoomEvents.h"
#include "Core/IGameplayWindowProvider.h"
#include "Core/MatchSystem.h"
#include "Core/PlayTime.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Diagnostics/Log.h"
#include "Rooms/Director/ScenarioRefExtensions.h"
#include "Rooms/Level/LevelExit.h"
#include "Scene/Application.h"

namespace Gameplay::ECS::Systems {
namespace {

// Closes a won room: mastery, the stage-cleared caption or an ability choice, the last drops, and then the exits. It
// goes by play time, so a hero who falls meanwhile misses nothing. Every wait ends when the room is unloaded.
class ScenarioCompletedEventSystem final : public ReactiveSystem<EventsContext> {
public:
    explicit ScenarioCompletedEventSystem(Contexts& contexts)
        : ReactiveSystem({contexts.events.GetGroup<AllOf<ScenarioCompletedEventComponent>>().Added()}),
          _contexts(contexts) {}

private:
    static constexpr float WaitForWeaponUnlocksWatchdogDuration = 5; // seconds

    void React(const std::vector<EventsEntity>& events) override {
        const CancellationToken token = _contexts.singleton.services().cts.Token();
        const bool isHordeEvent = _contexts.singleton.options().gameplayType == GameplayType::HordeEvent;
        for (const EventsEntity event : events) {
            const Ref<BaseScenarioRef> scenario = event.Get<ScenarioCompletedEventComponent>().scenarioRef;
            _contexts.singleton.uniqueEntity().Set<ScenarioReadyToCompleteComponent>(true);
            if (isHordeEvent && !GetWaves(scenario).IsEmpty())
                HordeEventCompletedRoutine(scenario, token).Detach();
            else
                ScenarioCompletedCoroutine(scenario, token).Detach();
        }
    }

    Async<> ScenarioCompletedCoroutine(Ref<BaseScenarioRef> scenario, CancellationToken token) {
        const int32_t mastery = _contexts.singleton.runData().CalculateMasteryForRoomCompletion();
        if (!GetWaves(scenario).IsEmpty()) {
            _contexts.singleton.runData().AddCompletedScenario(scenario);
            co_await ShowStageClearedIfNeeded(mastery, token);
            co_await WaitForAllWeaponUnlocksToComplete(token);
        }
        while (!_deadBosses.IsEmpty()) co_await Application::Get().NextFrame(token);
        co_await WaitForPlayTime(&_contexts, Common().scenarioCompleteOffset, token);

        _contexts.singleton.uniqueEntity().Set<ScenarioCompletedComponent>(true);
        CreateEvent<GiveMasterToPlayerEventComponent>(_contexts.events, mastery);
        if (_contexts.singleton.runData().WillGetNewLevelFor(mastery)) co_await WaitForAbilityChoice(token);
        while (!_mandatoryObjects.IsEmpty()) co_await Application::Get().NextFrame(token);
        co_await WaitForPlayTime(&_contexts, 0, token);

        CreateDelayedEvent<AutoCollectDropEventComponent>(
            _contexts.events, _contexts.game.Get<TimeComponent>().time + Common().autoDropDelay);
        _contexts.game.Set<LevelCompletedComponent>(true);
    }

    // Nothing can take this victory back, so it doesn't wait for the hero.
    Async<> HordeEventCompletedRoutine(Ref<BaseScenarioRef> scenario, CancellationToken token) {
        _contexts.singleton.runData().AddCompletedScenario(scenario);
        CreateEvent<StageClearedEventComponent>(_contexts.events);
        co_await Application::Get().DelayUnscaled(Common().hordeEventCompletionDelay, token);
        _contexts.singleton.uniqueEntity().Set<ScenarioCompletedComponent>(true);
        CreateEvent<GiveMasterToPlayerEventComponent>(_contexts.events, 0);
        CreateRequestMatchEndEventEntity(_contexts.events, RoomEndReasonTypes::Passed);
    }

    // The ability choice of a new mastery level takes the caption's place.
    Async<> ShowStageClearedIfNeeded(int32_t mastery, CancellationToken token) {
        if (_contexts.singleton.runData().WillGetNewLevelFor(mastery)) co_return;
        co_await WaitForPlayTime(&_contexts, Common().delayBeforeStageClearAppears, token);
        CreateEvent<StageClearedEventComponent>(_contexts.events);
    }

    Async<> WaitForAllWeaponUnlocksToComplete(CancellationToken token) {
        const auto windows = _contexts.singleton.services().windowProvider;
        const auto now = [this] { return _contexts.game.Get<TimeComponent>().realtimeSinceStartup; };
        for (const float start = now(); windows && windows->GetDialogsCount() > 0;) {
            if (now() - start > WaitForWeaponUnlocksWatchdogDuration) {
                LOG(Warn, "Watchdog duration expired when waiting for weapon unlocks");
                co_return;
            }
            co_await Application::Get().NextFrame(token);
        }
    }

    // A match without windows offers no choice. One that fails to show it must not lock the hero in.
    Async<> WaitForAbilityChoice(CancellationToken token) {
        constexpr double longestDelay = 3; // seconds of play time until the dialog opens
        if (!_contexts.singleton.services().windowProvider) co_return;
        const HUDEntity hud = _contexts.hUD.GetUniqueEntity<HUDComponent>();
        hud.Set<SelectAbilityDialogFinished>(false);
        for (double timeLeft = longestDelay; !hud.Has<SelectAbilityDialogFinished>() && timeLeft > 0;) {
            co_await Application::Get().NextFrame(token);
            if (IsBeingPlayed(_contexts)) timeLeft -= Application::Get().GetTime().unscaledDelta;
        }
    }

    const GameplayCommonRef& Common() const { return *_contexts.singleton.services().gameplayCommonRef; }

    Contexts& _contexts;
    const GameGroup _deadBosses =
        _contexts.game.GetGroup<AllOf<CharacterComponent, BossCharacterComponent, DeadComponent>>();
    const GameGroup _mandatoryObjects = _contexts.game.GetGroup<AllOf<MandatoryInteractiveObjectComponent>>();
};
const MatchSystem<ScenarioCompletedEventSystem> scenarioCompletedEventSystem;

// Opens the exits once the level is completed.
struct BindLevelCompletedViewSystem final : ReactiveSystem<GameContext> {
    explicit BindLevelCompletedViewSystem(Contexts& contexts)
        : ReactiveSystem({contexts.game.GetGroup<AllOf<LevelCompletedComponent>>().Added()}) {}

    void React(const std::vector<GameEntity>&) override { LevelExitBase::ActivateAll(); }
};
const MatchSystem<BindLevelCompletedViewSystem> bindLevelCompletedViewSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
