#include "Run/RegionGameplay.h"

#include "Core/Characters.h"
#include "Core/PlayTime.h"
#include "Core/RunData/GameplayOptions.h"
#include "Hero/Player.h"
#include "Records/GameConfig.h"
#include "Records/Rooms.h"
#include "Records/Tutorials.h"
#include "Run/GameplayResultCalc.h"
#include "Scene/Application.h"
#include "Streams/FirstError.h"
#include "Types/Random.h"

namespace Gameplay {

using Part = GameplayState::Part;

RegionGameplay::RegionGameplay(Jub::DI::IScope& scope)
    : _scope(scope.weak_from_this()), _runData(scope.Resolve<RunDataManager>()),
      _config(*scope.Resolve<Ref<GameConfigRef>>()), _screen(scope.TryResolve<IRegionGameplayScreen>()) {}

Disposable RegionGameplay::RegisterEventListener(RegionGameplayEvents events) {
    _listeners.push_back(std::make_shared<RegionGameplayEvents>(std::move(events)));
    return Disposable([weak = weak_from_this(), listener = _listeners.back()] {
        if (const auto self = weak.lock()) std::erase(self->_listeners, listener);
    });
}

// Walks a copy, since a callback may register or dispose listeners.
template<class Callback, class... A> void RegionGameplay::Raise(Callback callback, const A&... arguments) const {
    for (const auto& listener : Listeners(_listeners))
        if (const auto& call = (*listener).*callback) call(arguments...);
}

EcsEvents RegionGameplay::MakeRoomEvents() const {
    EcsEvents events;
    const auto forward = [&](auto... callbacks) {
        ((events.*callbacks = [this, callback = callbacks](
                                  const auto&... arguments) { this->Raise(callback, arguments...); }),
            ...);
    };
    forward(&EcsEvents::onLevelCleared, &EcsEvents::onCharacterLocationHeartbeat,
        &EcsEvents::onTutorialCommonStepStarted, &EcsEvents::onGameplayTutorialElementalStepStarted,
        &EcsEvents::onAbilityLevelSelected, &EcsEvents::onReportDamageStatistics, &EcsEvents::onReviveUsed);
    return events;
}

Async<> RegionGameplay::LoadGameplay(CancellationToken token) {
    UnloadRoom();
    _stateAtRoomStart = GetGameplayState();
    Raise(&RegionGameplayEvents::onLevelLoadingStarted);
    _match = std::make_unique<EcsGameplay>(*Jub::DI::Lock(_scope), MakeRoomEvents());
    co_await _match->LoadGameplay(token);
}

Async<RegionGameplayOutcome> RegionGameplay::StartGameplay(CancellationToken token) {
    if (!_match) throw InvalidOperationException("No room is loaded.");
    if (_screen) _screen->BeginPlay();
    Raise(&RegionGameplayEvents::onGameStarted);
    while (true) {
        if (_screen) _screen->CloseLoading();
        const RoomEndReasonTypes reason = co_await PlayRoom(token);
        if (!HasNextRoom(reason)) co_return Finish(reason);
        if (_screen) co_await _screen->ShowLoading(token);
        UnloadRoom();
        if (reason == RoomEndReasonTypes::Passed)
            AdvanceRoom();
        else
            _runData->SetRoomIndex(_runData->roomIndex);
        co_await LoadGameplay(token);
    }
}

Async<RoomEndReasonTypes> RegionGameplay::PlayRoom(CancellationToken token) {
    _match->StartGameplay();
    Raise(&RegionGameplayEvents::onLevelEntered);
    while (!_match->GetEndReason()) co_await Application::Get().NextFrame(token);
    const RoomEndReasonTypes reason = *_match->GetEndReason();
    _match->FinishGameplay();
    GameplayResultCalc::BookRoom(*_runData, reason);
    co_return reason;
}

bool RegionGameplay::HasNextRoom(RoomEndReasonTypes reason) const {
    if (reason != RoomEndReasonTypes::Passed) return reason == RoomEndReasonTypes::Restart;
    switch (_runData->part) {
    case Part::Tutorial:
        return !_config->tutorialConfigRef->gotoMetaAfterTutorial &&
               !_config->gameplayCommonRef->afterTutorialRooms.IsEmpty();
    case Part::Common:
    case Part::Challenge: return !_runData->isLastRoom();
    case Part::Test: return true;
    default: throw ArgumentOutOfRangeException("part");
    }
}

void RegionGameplay::AdvanceRoom() {
    if (_runData->part == Part::Tutorial) return ContinueAfterTutorial();
    _runData->SetRoomIndex(_runData->roomIndex + (_runData->part != Part::Test));
}

// The run goes on as a common one, in rooms whose maps and scenarios are not drawn yet.
void RegionGameplay::ContinueAfterTutorial() {
    const auto draw = [](const auto& choices) { return choices[Random::Range(0, choices.Count())]; };
    GameplayOptions& options = *Jub::DI::Lock(_scope)->Resolve<GameplayOptions>();
    options.part = _runData->part = Part::Common;
    options.scenarioRefs = {};
    _runData->mapRefs = {};
    _runData->roomRefs = _config->gameplayCommonRef->afterTutorialRooms.Clone();
    for (const Ref<RoomRef> room : _runData->roomRefs) {
        _runData->mapRefs.Add(draw(room->mapRefs));
        options.scenarioRefs.Add(draw(room->scenarioIds));
    }
    _runData->roomCompletionTimes = {};
    _runData->SetRoomIndex(0);
    _runData->regionRef = _runData->room()->region;
    Raise(&RegionGameplayEvents::onAfterTutorialRoomChanged);
}

RegionGameplayOutcome RegionGameplay::Finish(RoomEndReasonTypes reason) {
    _match->HideHudElements();
    _stateAtRoomStart.reset();
    _runData->lastRoomEndReason = reason;
    _runData->isGameplayFinished = true;
    RegionGameplayOutcome outcome = {GameplayResultCalc::GetGameplayResult(*_runData, _config, reason),
        _runData->part == Part::Tutorial && reason == RoomEndReasonTypes::Passed, reason};
    Raise(&RegionGameplayEvents::onGameFinished, reason, outcome.result);
    return outcome;
}

void RegionGameplay::UnloadRoom() {
    _stateAtRoomStart.reset();
    if (const auto match = std::exchange(_match, nullptr)) match->UnloadGameplay();
}

void RegionGameplay::CloseGameplay() {
    FirstError error;
    error.Guard([this] { UnloadRoom(); });
    if (_screen) error.Guard([this] { _screen->EndPlay(); });
    error.Raise();
}

void RegionGameplay::Dispose() {
    _tasks.End();
    CloseGameplay();
}

void RegionGameplay::OnFocus(bool hasFocus) {
    if (_match) _match->OnFocus(hasFocus);
}

GameplayState RegionGameplay::GetGameplayState() const {
    GameplayState state = _stateAtRoomStart ? _stateAtRoomStart->Clone() : _runData->Clone();
    state.revivesUsed = _runData->revivesUsed.Clone();
    if (!_stateAtRoomStart) state.dropCounters = _runData->gameplayDrop->GetCounters().Clone();
    return state;
}

std::optional<RealtimeGameplayData> RegionGameplay::GetRealtimeGameplayDataForGameState() const {
    const GameEntity hero = _match ? GetActiveCharacter(_match->contexts.game) : nullptr;
    if (!hero || IsHeroDown(_match->contexts.game)) return std::nullopt;
    return RealtimeGameplayData{GetHealthWithoutBuffs(hero), _runData->modifiersUsage.Clone()};
}

std::optional<RoomType> RegionGameplay::CurrentRoomType() const {
    return _runData->room() ? std::optional(_runData->room()->roomType) : std::nullopt;
}

} // namespace Gameplay
