#include "Bots/Pursuits/PursuitStrategyMelee.h"

#include "Combat/Characters/BotExplosion.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Events/DamageEvents.h"
#include "Records/GameplayConfig.h"
#include "Records/Presentation.h"

namespace Gameplay::AI {

void PursuitStrategyMelee::LimitToOneStrike(float maxPursuitDuration, bool dontInterruptAttackReady) {
    SetMaxPursuitDuration(maxPursuitDuration);
    _launchCount = 1;
    _dontInterruptAttackReady = dontInterruptAttackReady;
}

bool PursuitStrategyMelee::hasPrepare() const {
    return !Approximately(_mc.attacks().prepareStart() + _mc.attacks().prepareDelay(), 0);
}

void PursuitStrategyMelee::OnTargetReached() {
    StartAttackReady();
    if (!hasPrepare()) return;
    _state = State::Prepare;
    _prepareTime = 0;
    if (auto* animation = _mc.Find(&MeleeExtendedAnimationComponent::meleeExtendedAnimation))
        animation->PlayMeleeStart();
}

void PursuitStrategyMelee::StartAttackReady() {
    Engage();
    _state = State::AttackReady;
}

void PursuitStrategyMelee::UpdateAttack() {
    switch (_state) {
    case State::Prepare:
        if ((_prepareTime += _mc.deltaTime()) <= _mc.attacks().prepareStart()) return;
        _state = State::PrepareDelay;
        _prepareTime -= _mc.attacks().prepareStart();
        if (warnsWhilePreparing()) TryPlayTelegraph();
        return;
    case State::PrepareDelay:
        if (_mc.UpdateAttackIndicator(_prepareTime += _mc.deltaTime())) StartAttackReady();
        return;
    case State::AttackReady: return UpdateAttackReady();
    case State::Attack:
        if (_mc.Has<BotAttackTimer>()) return;
        _state = State::PostAttack;
        CountStrike();
        return DamageTarget();
    case State::PostAttack:
        if (!_mc.Has<BotShootDelayTimer>() && !FinishIfOutOfStrikes()) _state = State::AttackReady;
    }
}

void PursuitStrategyMelee::UpdateAttackReady() {
    if (_mc.Has<BotShootDelayTimer>() || _mc.isRotating()) return;
    if (!_dontInterruptAttackReady && !IsTargetInRangeAndSight()) return MoveToTarget();
    if (!_mc.Has<BotCooldownTimer>()) TryPerformAttack();
    if (_state != State::Attack) _mc.RotateTowardsTarget();
}

void PursuitStrategyMelee::TryPerformAttack() {
    if (!IsFacingTarget()) return;
    _mc.StartAttackTimers();
    _state = State::Attack;
    if (auto* animation = _mc.Find(&MeleeAnimationComponent::meleeAnimation)) animation->PlayMeleeAttack();
    if (!warnsWhilePreparing()) TryPlayTelegraph();
}

void PursuitStrategyMelee::TryPlayTelegraph() const {
    const BotAttacks& attacks = _mc.attacks();
    const Ref<TelegraphZoneRef> zone = attacks.telegraph();
    if (!zone) return;
    const float duration = attacks.prepareDelay() + attacks.delayBeforeAttack() + 0.1f;
    if (zone->type == TelegraphZoneType::Sector) return ShowTelegraphSector(duration);
    if (zone->type != TelegraphZoneType::Circle) throw ArgumentOutOfRangeException("type");
    CreateEvent<CreateTelegraphZoneCircleEventComponent>(
        _mc.contexts.events, CreateTelegraphZoneCircleEventComponent{.zoneRef = zone,
                                 .characterId = _mc.id(),
                                 .radius = attacks.meleeAttackRangeMax(),
                                 .duration = duration,
                                 .position = _mc.position(),
                                 .updateByOwnerTransform = true,
                                 .isOwnBlow = true});
}

void PursuitStrategyStomp::DamageTarget() {
    if (const auto* brute = _mc.Find(&BruteSniperAnimationComponent::bruteSniperAnimation))
        _mc.TryHitTargetMelee(brute->legPosition());
}

void PursuitStrategyExploder::TryPerformAttack() {
    StartBotDeathExploding(_mc.contexts, _mc.botEntity, true, _mc.attacks().delayBeforeAttack());
    _state = State::Attack;
}

void PursuitStrategyExploder::DamageTarget() { AutoSuicideCharacter(_mc.contexts, _mc.botEntity); }

} // namespace Gameplay::AI
