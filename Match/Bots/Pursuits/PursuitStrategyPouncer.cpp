#include "Bots/Pursuits/PursuitStrategyPouncer.h"

#include "Bots/Mind/AIConsts.h"
#include "Bots/Mind/Mind.h"
#include "Bots/Movement/BoidsAgent.h"
#include "Mathematics/RandomHelper.h"
#include "Physics/Casts.h"
#include "Physics/CharacterController.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::AI {

bool PursuitStrategyPouncer::TryAttackFromAfar() {
    const Ref<JumpAttackParamsRef> leap = _mc.attacks().GetAdditionalRef<JumpAttackParamsRef>();
    if (!leap || !_mc.agent() || _mc.Has<BotJumpCooldownTimer>() || _mc.Has<BotAttackTimer>()) return false;
    const float distance = _mc.DistanceToMoveSensor();
    if (distance < leap->attackRangeMin || distance > leap->attackRangeMax) return false;
    const std::optional<Vector3> landing = FindLandingPoint(*leap);
    if (!landing) return false;

    BallisticLaunchData arc(
        _mc.position(), *landing, leap->minArcHeight, leap->maxArcHeight, leap->distanceToHeightCoef, leap->speed);
    arc.arrivalTime = std::max(leap->desiredJumpDuration, arc.arrivalTime);
    if (!CapsulecastTrajectory(arc)) return false;
    _phase = Phase::Attack;
    _state = State::JumpAttack;
    _mind.JumpAttack(*this, arc);
    return true;
}

// Returns where the target will be at the landing, unless a wall is in its way there.
std::optional<Vector3> PursuitStrategyPouncer::PredictTarget(const JumpAttackParamsRef& leap) const {
    constexpr float lead = 0.7f;
    const Vector3 real = _mc.target().realPosition;
    const auto* velocity = FindComponent<CharacterVelocityComponent>(_mc.targetEntity());
    if (!velocity) return real;
    const Vector3 inWorld = GetTransform(_mc.targetEntity()).rotation() * velocity->localLinearVelocity;
    const Vector3 predicted = real + Flattened(inWorld) * ((leap.desiredJumpDuration + leap.startDuration) * lead);
    if (Navigation::Raycast(predicted, real, _mc.agent()->areaMask)) return std::nullopt;
    return predicted;
}

// Tries one random place around the target: on the bot's side, free, and with no wall between it and the target.
std::optional<Vector3> PursuitStrategyPouncer::FindLandingPoint(const JumpAttackParamsRef& leap) const {
    constexpr Vector3 lift = AIConsts::NAVMESH_HEAVEN_OFFSET;
    const BoidsAgent& agent = *_mc.agent();
    const std::optional<Vector3> target = PredictTarget(leap);
    if (!target) return std::nullopt;
    const Vector3 offset = _mc.random().GetOnUnitCircle(leap.desiredAttackDistance);
    if (AngleBetween(_mc.position() - *target, offset) > leap.maxDeviationAngle) return std::nullopt;
    const std::optional<Vector3> sampled =
        Navigation::Sample(*target + offset + lift, AIConsts::SAMPLE_DIST, agent.areaMask);
    if (!sampled || Navigation::Raycast(*target + lift, *sampled, agent.areaMask)) return std::nullopt;

    const Vector3 landing = *sampled - lift + agent.baseOffset();
    for (const GameEntity other : _mc.contexts.game.GetGroup<AllOf<BoidsAgentComponent>, NoneOf<DeadComponent>>())
        if (other != _mc.botEntity && Distance(GetTransform(other).position(), landing) <= agent.radius())
            return std::nullopt;
    return landing;
}

bool PursuitStrategyPouncer::CapsulecastTrajectory(const BallisticLaunchData& arc) const {
    constexpr int32_t segments = 5;
    const CharacterController* controller = _mc.Find(&CharacterControllerComponent::controller);
    if (!controller) return false;
    const float radius = controller->radius();
    const Physics::Capsule body = {{0, radius, 0}, {0, controller->height() - radius, 0}, 0.8f * radius};
    Vector3 from = arc.launchPos;
    for (int32_t i = 1; i <= segments; i++) {
        const Vector3 to = arc.PositionAt(arc.arrivalTime * i / segments);
        if (Physics::CapsuleCast(
                body.Moved(from), Normalize(to - from), Distance(from, to), Common::LayerConsts::MoveMask)
                .collider)
            return false;
        from = to;
    }
    return true;
}

void PursuitStrategyPouncer::StartAttackReady() {
    Engage();
    _state = State::MeleeAttackReady;
}

void PursuitStrategyPouncer::UpdateAttack() {
    switch (_state) {
    case State::JumpAttack: return;
    case State::MeleeAttackReady:
        _mc.RotateTowardsTarget();
        if (!_mc.Has<BotShootDelayTimer>()) TryAttack();
        return;
    case State::MeleeAttack:
        if (_mc.Has<BotAttackTimer>()) return;
        _state = State::MeleePostAttack;
        CountStrike();
        return _mc.TryHitTargetMelee(_mc.position());
    case State::MeleePostAttack:
        if (!_mc.Has<BotShootDelayTimer>()) _state = State::MeleeAttackReady;
    }
}

void PursuitStrategyPouncer::TryAttack() {
    if (!IsTargetInRangeAndSight()) return MoveToTarget();
    if (_mc.Has<BotCooldownTimer>() || !IsFacingTarget()) return;
    _mc.StartAttackTimers();
    _state = State::MeleeAttack;
    if (auto* animation = _mc.Find(&MeleeAnimationComponent::meleeAnimation)) animation->PlayMeleeAttack();
    const BotAttacks& attacks = _mc.attacks();
    if (attacks.telegraph()) ShowTelegraphSector(attacks.delayBeforeAttack() + 0.1f);
}

} // namespace Gameplay::AI
