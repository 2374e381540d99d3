#include "Bots/Movement/BufferWanderStrategy.h"

#include "Bots/Mind/Mind.h"
#include "Core/Characters.h"
#include "Mathematics/RandomHelper.h"
#include "Records/Bots.h"

namespace Gameplay::AI {

BufferWanderStrategy::BufferWanderStrategy(Mind& mind)
    : WanderCycle(mind), _otherBotsGroup(_mc.contexts.game.GetGroup<AllOf<BotComponent>, NoneOf<DeadComponent>>()) {}

void BufferWanderStrategy::Reset() {
    WanderCycle::Reset();
    _usedTargetSlots = 0;
    _buffTimer = 0;
    Init(_mc.attacks().GetAdditionalRef<BotWanderRef>());
}

void BufferWanderStrategy::Execute() {
    if (_state != State::ApplyBuff && !_mind.IsJumping()) FindBuffTarget();
    UpdateBuffTargets();
    WanderCycle::Execute();
}

void BufferWanderStrategy::OnChildCompleted(ExecutorResult result) {
    if (_state != State::ApplyBuff) return WanderCycle::OnChildCompleted(result);
    _buffTimer = 0;
    _state = State::Select;
}

bool BufferWanderStrategy::TryMove(float radius) { return TryWalk(_mc.random().GetOnSphere(radius), radius); }

void BufferWanderStrategy::FindBuffTarget() {
    const BotAttacks& attacks = _mc.attacks();
    if (_usedTargetSlots >= attacks.buffTargetLimit() || (_buffTimer += _mc.deltaTime()) < attacks.buffApplyInterval())
        return;
    GameEntity nearest;
    float nearestSqr = attacks.buffInitialRange() * attacks.buffInitialRange();
    for (const GameEntity bot : _otherBotsGroup) {
        if (bot == _mc.botEntity || bot.Has<BuffedBotComponent>() || bot.Has<ToBeBuffedBotComponent>() ||
            !IsBotTypeAllowed(bot))
            continue;
        if (const float distanceSqr = GetSqrDistance(bot, _mc.botEntity); distanceSqr <= nearestSqr) {
            nearest = bot;
            nearestSqr = distanceSqr;
        }
    }
    if (!nearest) return;
    _state = State::ApplyBuff;
    _mind.ApplyBuffs(*this, nearest.Get<EntityIdComponent>().id);
}

bool BufferWanderStrategy::IsBotTypeAllowed(GameEntity bot) const {
    if (!bot.Has<PveBotCharacterComponent>()) return false;
    const BotType type = bot.Get<PveBotCharacterComponent>().pveBotType;
    if (type == BotType::Buffer) return false;
    const Ref<AttackIgnoreBotsListRef> ignored = _mc.attacks().currentAttackRef->attackIgnoreBotsListRef;
    return !ignored || (!ignored->ignoreBotTypes.Contains(type) &&
                           !ignored->ignoreBotAssemblyRefs.Contains(bot.Get<BotComponent>().config->botAssemblyRef));
}

void BufferWanderStrategy::UpdateBuffTargets() {
    const float range = _mc.attacks().buffMaxRange();
    _usedTargetSlots = 0;
    for (const GameEntity bot : _otherBotsGroup) {
        auto* buffed = FindComponent<BuffedBotComponent>(bot);
        if (!buffed || buffed->bufferCharacterId != _mc.id()) continue;
        if (GetSqrDistance(bot, _mc.botEntity) <= range * range)
            _usedTargetSlots++;
        else
            buffed->toBeRemoved = true;
    }
    if (_usedTargetSlots == 0)
        RemoveIfPresent<BufferBotTargetingComponent>(_mc.botEntity);
    else if (!_mc.Has<BufferBotTargetingComponent>())
        _mc.botEntity.Add<BufferBotTargetingComponent>(_mc.attacks().currentAttackRef->shotFX);
}

} // namespace Gameplay::AI
