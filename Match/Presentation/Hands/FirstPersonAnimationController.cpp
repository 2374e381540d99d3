#include "Presentation/Hands/FirstPersonAnimationController.h"

#include "Diagnostics/Log.h"
#include "Types/Describe.h"

namespace Gameplay::Animation {

DESCRIBE(FirstPersonAnimationController, BASE(Component) FIELDS(animator))

void FirstPersonAnimationController::SwitchLogic(AnimationLogicState state) const {
    animator->Set(AnimationControllerConsts::LogicStateName, static_cast<int32_t>(state));
}

void FirstPersonAnimationController::TriggerEvent(AnimationTriggers trigger) const {
    using namespace AnimationControllerConsts;
    const AnimatorName names[] = {HideWeaponName, ThrowGrenadeName, HidePistolName, MeleeAttackName, UseConsumable1Name,
        UseConsumable2Name, BombInteraction, DefibrillatorInteraction};
    if (const auto index = static_cast<size_t>(trigger); index < std::size(names))
        animator->Set(names[index], true);
    else
        LOG(Warn, "Unknown trigger {0}", static_cast<int32_t>(trigger));
}

void FirstPersonAnimationController::PlayReloadIdle() {
    _playerWaitReload = !_waitReloadEnabled;
    if (_waitReloadEnabled) animator->Play(AnimationControllerConsts::ReloadIdleName);
}

void FirstPersonAnimationController::WaitReload(bool enabled) {
    _waitReloadEnabled = enabled;
    if (_playerWaitReload) PlayReloadIdle();
}

void FirstPersonAnimationController::Reset() const {
    using namespace AnimationControllerConsts;
    if (!animator) return;
    PlayHidden();
    for (const AnimatorName name : {LogicStateName, AimStateName, HideWeaponName, ThrowGrenadeName, HidePistolName,
             MeleeAttackName, UseConsumable1Name, UseConsumable2Name, PlaybackQuickReload, BoltActionInScope})
        animator->Set(name, 0);
}

} // namespace Gameplay::Animation
