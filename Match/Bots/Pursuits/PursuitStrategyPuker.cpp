#include "Bots/Pursuits/PursuitStrategyPuker.h"

#include "Bots/Pursuits/PyramidCollider.h"
#include "Combat/Weapons/BotHits.h"
#include "Core/Characters.h"
#include "Core/Events/DamageEvents.h"
#include "Core/GameplayGeometry.h"
#include "Diagnostics/Log.h"
#include "Physics/Casts.h"
#include "Physics/CharacterController.h"
#include "Records/Projectiles.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::AI {

void PursuitStrategyPuker::Reset() {
    CloseCombatPursuit::Reset();
    _jetSpeed.reset();
    const auto* animation = _mc.Find(&PukerAnimationComponent::pukerAnimation);
    if (PyramidCollider* cone = animation ? animation->pyramidCollider() : nullptr)
        cone->Init(_mc.attacks().attackConeAngle(), _mc.attacks().meleeAttackRangeMax());
    OnDisengaged();
}

void PursuitStrategyPuker::Execute() {
    auto* animation = _mc.Find(&PukerAnimationComponent::pukerAnimation);
    if (animation && _mc.hasBotTarget()) animation->SetAimPoint(_mc.aimPoint());
    CloseCombatPursuit::Execute();
}

// A pursuit that is cut short must not leave a jet behind, which would hide what the bot does next.
void PursuitStrategyPuker::OnDisengaged() {
    SetAimingStatus(_mc.botEntity, false);
    if (auto* animation = _mc.Find(&PukerAnimationComponent::pukerAnimation)) animation->StopConeAttack();
}

void PursuitStrategyPuker::StartAttackReady() {
    Engage();
    _state = State::AttackReady;
    SetAimingStatus(_mc.botEntity, true);
}

void PursuitStrategyPuker::UpdateAttack() {
    _mc.RotateTowardsTarget();
    switch (_state) {
    case State::AttackReady:
        if (!_mc.Has<BotShootDelayTimer>()) TryPerformAttack();
        return;
    case State::AttackStart:
        if (_mc.Has<BotAttackTimer>()) return;
        _state = State::AttackPuke;
        _targetInPyramidTime = 0;
        CountStrike();
        return ImplementDamage();
    case State::AttackPuke:
        if (_mc.Has<BotShootDelayTimer>()) return ImplementDamage();
        _state = State::AttackReady;
    }
}

void PursuitStrategyPuker::TryPerformAttack() {
    if (!IsTargetInRangeAndSight()) return MoveToTarget();
    if (_mc.Has<BotCooldownTimer>() || !IsFacingTarget()) return;
    _mc.StartAttackTimers();
    _state = State::AttackStart;
    const BotAttacks& attacks = _mc.attacks();
    if (auto* animation = _mc.Find(&PukerAnimationComponent::pukerAnimation))
        animation->PlayConeAttack(attacks.delayBeforeAttack(), attacks.delayAfterAttack(), attacks.attackConeAngle());
}

// A target is hit once for as long as the effect lasts, not in every frame.
void PursuitStrategyPuker::ImplementDamage() {
    const BotAttacks& attacks = _mc.attacks();
    const Ref<EffectOverTimeRef> effect = attacks.GetAdditionalRef<EffectOverTimeRef>();
    if (!effect) {
        LOG(Error, "no effectOverTimeRef found for puker!");
        return;
    }
    const GameEntity target = _mc.targetEntity();
    const CharacterController* body = FindHeld(target, &CharacterControllerComponent::controller);
    const auto* animation = _mc.Find(&PukerAnimationComponent::pukerAnimation);
    const PyramidCollider* cone = animation ? animation->pyramidCollider() : nullptr;
    if (!body || !cone || HasEffectOverTimeWithTag(target, effect->tag) || !IsTargetInCone(*cone, *body)) return;

    const Transform& mouth = cone->Object().transform;
    const float distance = std::min(attacks.meleeAttackRangeMax(), Distance(mouth.position(), body->Shape().center));
    if (Physics::Raycast({mouth.position(), ForwardOf(mouth)}, distance, Common::LayerConsts::ShootMask).collider)
        return;
    HitCharacterEntityMelee(_mc.contexts, _mc.botEntity, target, attacks.currentAttackDamageRef());
    CreateEffectOverTimeAddEventEntity(_mc.contexts.events, effect, _mc.id(), _mc.target().targetId);
}

bool PursuitStrategyPuker::IsTargetInCone(const PyramidCollider& cone, const CharacterController& target) {
    const std::optional<float> depth = cone.Penetration(target);
    _targetInPyramidTime = depth ? _targetInPyramidTime + _mc.deltaTime() : 0;
    return depth && (!_jetSpeed || _targetInPyramidTime >= *depth / *_jetSpeed);
}

} // namespace Gameplay::AI
