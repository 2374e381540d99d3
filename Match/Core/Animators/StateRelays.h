#pragma once
#include "Animation/Animator.h"

// State behaviours that report the states of an animator to code.
namespace Gameplay {

struct AnimatorStateEvent {
    Animator* animator = nullptr;
    AnimatorStateInfo stateInfo;
    int32_t layerIndex = 0;
};

// Forwards the callbacks of its state to subscribers.
class StateRelay : public StateBehaviour {
public:
    const Subject<AnimatorStateEvent>& onStateEnter() const { return _subjects.enter; }
    const Subject<AnimatorStateEvent>& onStateExit() const { return _subjects.exit; }
    const Subject<AnimatorStateEvent>& onStateUpdate() const { return _subjects.update; }

    void StateEntered(Animator& animator, const AnimatorStateInfo& state, int32_t layer) override;
    void StateUpdated(Animator& animator, const AnimatorStateInfo& state, int32_t layer) override;
    void StateLeft(Animator& animator, const AnimatorStateInfo& state, int32_t layer) override;

private:
    // Each animator gets a copy of the controller's behaviours, and no copy may share its subscribers.
    struct Subjects {
        Subjects() = default;
        Subjects(const Subjects&) : Subjects() {}
        Subjects& operator=(const Subjects&) { return *this; }

        Subject<AnimatorStateEvent> enter, exit, update;
    } _subjects;
};
DESCRIBED(StateRelay)

enum class AnimationEventsType : int32_t {
    Hide,
    Show,
    ShowAbility,
    ShowFast,
    ZoomIn,
    ZoomOut,
    Shot,
    ReloadFull,
    ReloadPart,
    ReloadEnd,
    ReloadStart,
    Throw,
    ShotEnd,
    Idle,
    ShotIdle,
    Switch,
    IdleExtra,
    PistolEnter,
    PistolExit,
    ThrowGrenade,
    ThirdHandHidden,
    ReloadWait,
};
DESCRIBED(AnimationEventsType)

// Stands on a state of the first-person hands. Not used by the game.
struct SMBHands final : StateRelay {
    AnimationEventsType type{};
};
DESCRIBED(SMBHands)

// Stands on the turn states of a bot.
struct SMBUniversal final : StateRelay {
    int32_t type = 0;
};
DESCRIBED(SMBUniversal)

// Stands on a state that has a camera pose. Not used by the game.
struct CameraStateBehaviour final : StateRelay {};
DESCRIBED(CameraStateBehaviour)

enum class AnimState : int32_t {
    LeftHand,
    LeftHandIdle,
    Pistol,
    PistolIdle,
    ThrowingGrenade,
    Melee,
    PistolHidden,
    Draw,
    UseConsumable,
    Reload,
    PlantBomb,
    Revive,
    Emerge,
};
DESCRIBED(AnimState)

// Tags a state or a machine, so that an AnimationStatesManager can tell whether it is playing.
class StateHelper final : public StateBehaviour {
public:
    List<AnimState> states;

    bool isActive() const { return _stateActive || _stateMachineActive; }

    void StateEntered(Animator&, const AnimatorStateInfo&, int32_t) override { _stateActive = true; }
    void StateLeft(Animator&, const AnimatorStateInfo&, int32_t) override { _stateActive = false; }
    void MachineEntered(Animator&) override { _stateMachineActive = true; }
    void MachineLeft(Animator&) override { _stateMachineActive = false; }

private:
    bool _stateActive = false, _stateMachineActive = false;
};
DESCRIBED(StateHelper)

} // namespace Gameplay
