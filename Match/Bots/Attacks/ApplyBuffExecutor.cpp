#include "Bots/Attacks/ApplyBuffExecutor.h"

#include "Bots/Mind/Mind.h"
#include "Combat/Characters/BotTimers.h"
#include "Records/Modifiers.h"

namespace Gameplay::AI {

GameEntity ApplyBuffExecutor::FindTarget() const {
    const GameEntity target = _mc.contexts.game.Find<EntityIdComponent>(_targetCharacterId);
    return target.Has<DeadComponent>() ? nullptr : target;
}

void ApplyBuffExecutor::OnStarted() {
    const BotAttacks& attacks = _mc.attacks();
    _state = State::Before;
    _mind.SetAnchorMode(true);
    AddBotShootDelayTimer(_mc.contexts.game, _mc.botEntity, attacks.delayBeforeAttack() + attacks.delayAfterAttack());
    AddBotAttackTimer(_mc.contexts.game, _mc.botEntity, attacks.delayBeforeAttack());
    if (auto* animation = _mc.Find(&BufferAnimationComponent::bufferAnimation)) animation->PlayApplyBuff();
    if (const GameEntity target = FindTarget()) target.Replace<ToBeBuffedBotComponent>(_mc.id());
}

void ApplyBuffExecutor::Execute() {
    if (_state == State::After && !_mc.Has<BotShootDelayTimer>()) return Finish(ExecutorResult::TaskComplete);
    if (_state == State::After || _mc.Has<BotAttackTimer>()) return;
    _state = State::After;
    const GameEntity target = FindTarget();
    if (target && !target.Has<BuffedBotComponent>())
        target.Add<BuffedBotComponent>(BuffedBotComponent{.bufferCharacterId = _mc.id(),
            .modifiers = _mc.attacks().GetAdditionalRefs<ModifierRef>(),
            .fxName = _mc.attacks().currentAttackRef->shotHitFX});
}

// Also after an interruption: no buffer would choose a bot that kept the mark.
void ApplyBuffExecutor::OnStopped() { RemoveIfPresent<ToBeBuffedBotComponent>(FindTarget()); }

} // namespace Gameplay::AI
