#include "Core/Animators/StateRelays.h"

#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(StateRelay, BASE(StateBehaviour))
DESCRIBE(AnimationEventsType, VALUES(Hide, Show, ShowAbility, ShowFast, ZoomIn, ZoomOut, Shot, ReloadFull, ReloadPart,
                                  ReloadEnd, ReloadStart, Throw, ShotEnd, Idle, ShotIdle, Switch, IdleExtra,
                                  PistolEnter, PistolExit, ThrowGrenade, ThirdHandHidden, ReloadWait))
DESCRIBE(SMBHands, BASE(StateRelay) FIELDS(type))
DESCRIBE(SMBUniversal, BASE(StateRelay) FIELDS(type))
DESCRIBE(CameraStateBehaviour, BASE(StateRelay))
DESCRIBE(AnimState, VALUES(LeftHand, LeftHandIdle, Pistol, PistolIdle, ThrowingGrenade, Melee, PistolHidden, Draw,
                        UseConsumable, Reload, PlantBomb, Revive, Emerge))
DESCRIBE(StateHelper, BASE(StateBehaviour) FIELDS(states))

void StateRelay::StateEntered(Animator& animator, const AnimatorStateInfo& state, int32_t layer) {
    _subjects.enter.OnNext({&animator, state, layer});
}

void StateRelay::StateUpdated(Animator& animator, const AnimatorStateInfo& state, int32_t layer) {
    _subjects.update.OnNext({&animator, state, layer});
}

void StateRelay::StateLeft(Animator& animator, const AnimatorStateInfo& state, int32_t layer) {
    _subjects.exit.OnNext({&animator, state, layer});
}

} // namespace Gameplay
