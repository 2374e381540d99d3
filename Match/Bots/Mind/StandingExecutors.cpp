#include "Bots/Mind/StandingExecutors.h"

namespace Gameplay::AI {

void WaitExecutor::Execute() {
    _mc.botEntity.Replace<BotCachedMoveLookParametersComponent>(_mc.forward());
    if (_duration && (*_duration -= _mc.deltaTime()) < 0) Finish(ExecutorResult::TaskComplete);
}

void DirectionExecutor::Execute() {
    if (FinishIfTargetIsLost()) return;
    _mc.UpdateLaunchDirection(_mc.aimPoint(), _mc.attacks().attackAngle());
    _mc.shouldRotatePostAttack = false;
}

void IgnoreIdleExecutor::Show(bool isIdle) {
    if (auto* animation = _mc.Find(&TheThingAnimationComponent::theThingAnimation)) animation->PlayIgnoreIdle(isIdle);
}

} // namespace Gameplay::AI
