#pragma once
#include "Core/Animators/AnimationControllerConsts.h"

namespace Gameplay::Animation {

enum class AnimationLogicState : int32_t { Idle, Move, Fire, Sprint, Reload, FreeHand, PistolIdle, PistolFire, Dash };

enum class AnimationTriggers : int32_t {
    HideWeapon,
    ThrowGrenade,
    HidePistol,
    MeleeAttack,
    UseConsumable1,
    UseConsumable2,
    BombInteraction,
    DefibrillatorInteraction
};

// Commands for a hands animator that has the capitalized parameters of AnimationControllerConsts. FirstPersonView2
// drives its own hands by the lower-case ones instead. Not used by the game.
class FirstPersonAnimationController final : public Component {
public:
    Handle<Animator> animator;

    void SwitchLogic(AnimationLogicState state) const;
    void TriggerEvent(AnimationTriggers trigger) const;
    void SetLayerWeight(int32_t layer, float weight) const { animator->LayerWeight(layer, weight); }
    // Sets a parameter of the animator: a Playback… one, BoltActionInScope or an integer. One that the animator lacks
    // is ignored.
    void SetParameter(AnimatorName parameter, double value) const { animator->Set(parameter, value); }

    void PlayHidden() const { animator->Play(AnimationControllerConsts::HiddenName); }
    // Plays "ReloadIdle" as soon as WaitReload allows it.
    void PlayReloadIdle();
    void WaitReload(bool enabled);
    // Hides the hands and takes back all requests.
    void Reset() const;

private:
    bool _playerWaitReload = false, _waitReloadEnabled = false;
};
DESCRIBED(FirstPersonAnimationController)

} // namespace Gameplay::Animation
