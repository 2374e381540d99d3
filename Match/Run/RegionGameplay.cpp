#include "Run/RegionGameplay.h"

#include "Run/GameplayResultCalc.h"
#include "Scene/Application.h"

namespace Gameplay {

RegionGameplay::RegionGameplay(Jub::DI::IScope& scope)
    : _scope(scope.weak_from_this()), _runData(scope.Resolve<RunDataManager>()),
      _config(*scope.Resolve<Ref<GameConfigRef>>()) {}

Async<> RegionGameplay::LoadGameplay(CancellationToken token) {
    CloseGameplay();
    _match = std::make_unique<EcsGameplay>(*Jub::DI::Lock(_scope), EcsEvents());
    co_await _match->LoadGameplay(token);
}

Async<RegionGameplayOutcome> RegionGameplay::StartGameplay(CancellationToken token) {
    while (true) {
        _match->StartGameplay();
        while (!_match->GetEndReason()) co_await Application::Get().NextFrame(token);
        const RoomEndReasonTypes reason = *_match->GetEndReason();
        _match->FinishGameplay();
        GameplayResultCalc::BookRoom(*_runData, reason);
        if (!ChooseNextRoom(reason)) {
            _runData->lastRoomEndReason = reason;
            _runData->isGameplayFinished = true;
            const bool isTutorialOver =
                _runData->part == GameplayState::Part::Tutorial && reason == RoomEndReasonTypes::Passed;
            co_return RegionGameplayOutcome{
                GameplayResultCalc::GetGameplayResult(*_runData, _config, reason), isTutorialOver, reason};
        }
        co_await LoadGameplay(token);
    }
}

bool RegionGameplay::ChooseNextRoom(RoomEndReasonTypes reason) {
    if (reason != RoomEndReasonTypes::Passed && reason != RoomEndReasonTypes::Restart) return false;
    const bool repeats = reason == RoomEndReasonTypes::Restart || _runData->part == GameplayState::Part::Test;
    const int32_t next = _runData->roomIndex + !repeats;
    if (next >= _runData->roomRefs.Count()) return false;
    _runData->SetRoomIndex(next);
    return true;
}

void RegionGameplay::CloseGameplay() {
    if (const auto match = std::exchange(_match, nullptr)) match->UnloadGameplay();
}

void RegionGameplay::Dispose() {
    _tasks.End();
    CloseGameplay();
}

void RegionGameplay::OnFocus(bool hasFocus) {
    if (_match) _match->OnFocus(hasFocus);
}

} // namespace Gameplay
