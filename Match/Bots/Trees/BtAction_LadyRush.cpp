#include "Bots/Mind/AIConsts.h"
#include "Bots/Movement/BoidsAgent.h"
#include "Bots/Trees/BotTasks.h"
#include "Combat/Weapons/BotHits.h"
#include "Physics/Casts.h"
#include "Records/Bots.h"
#include "Types/Rotations.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::AI::BehaviorTreeScripts {

// Winds up, dashes in a straight line to just short of where the target stood, and strikes in a cone. It fails at once
// when the target is too near or the way is not clear.
class BtAction_LadyRush final : public BtAttackTask {
public:
    String specialActionRefId; // shown during the dash
    float rushTravelTime = 0, rushDestinationOffset = 0;

private:
    enum class State { Prepare, Moving, Attack, PostAttack };

    ICharacterLadyAnimation* lady() const { return mc().Find(&LadyAnimationComponent::ladyAnimation); }

    void StartTask() override {
        agent().StopTasks();
        With(attackId);
        RemoveIfPresent<BotSpecialActionComponent>(mc().botEntity); // left by a rush that a stun has cut short
        if (!mc().hasBotTarget() || mc().DistanceToAttackSensor() < mc().attacks().attackRangeMin() || !IsPathClear())
            return EndAction(false);
        if (lady()) lady()->PlayRushStart();
        _state = State::Prepare;
        _time = 0;
        _isRushing = true;
        mind().SetAnchorMode(true);
    }

    bool IsPathClear() const {
        constexpr Vector3 up = AIConsts::OFFSET_UP;
        const Vector3 from = mc().position(), to = mc().target().attackSensorPosition;
        return !Physics::Linecast(from + up, to + up, Common::LayerConsts::MoveMask).collider &&
               !(mc().agent() && Navigation::Raycast(from, to, mc().agent()->areaMask));
    }

    void OnUpdate() override {
        if (agent().isDead() || !mc().hasBotTarget()) return EndAction(false);
        const float before = std::exchange(_time, _time + mc().deltaTime());
        if (_state > State::Moving && before < rushTravelTime) MoveOn();
        if (_state == State::Prepare)
            UpdatePrepare();
        else if (_state == State::Moving)
            UpdateMoving();
        else if (_state == State::Attack && !mc().Has<BotAttackTimer>())
            Strike();
        else if (_state == State::PostAttack && !mc().Has<BotShootDelayTimer>())
            EndAction(true);
    }

    void UpdatePrepare() {
        const BotAttacks& attacks = mc().attacks();
        const float windUp = attacks.prepareStart() + attacks.prepareDelay();
        const Vector3 target = mc().target().attackSensorPosition;
        SetDesiredBotRotation(mc().contexts.game, mc().botEntity, target);
        if (lady() && _time > std::max(attacks.prepareStart(), windUp - attacks.attackIndicationDuration()))
            lady()->PlayAttackIndicator(attacks.attackType());
        if (_time <= windUp) return;

        _state = State::Moving;
        _time -= windUp;
        _startPos = mc().position();
        _lookDirection = Normalize(Flattened(target - _startPos));
        _endPos = target - _lookDirection * rushDestinationOffset;
        if (const BoidsAgent* walker = mc().agent())
            if (const auto edge = Navigation::Raycast(_startPos, _endPos, walker->areaMask)) _endPos = StopAt(*edge);
        if (lady()) lady()->StopAttackIndicator();
        mc().botEntity.Replace<BotSpecialActionComponent>(GetEntityRef<BotSpecialActionRef>(specialActionRefId));
        UpdateMoving();
    }

    // The target may have gone behind a wall during the wind-up. A target before a wall leaves no room for a dash past
    // it: the dash ends as far before the target, and not on top of it. A target that has come nearer than that is
    // struck on the spot.
    Vector3 StopAt(Vector3 edge) const {
        const float past = -rushDestinationOffset, length = Dot(_endPos - _startPos, _lookDirection);
        const Vector3 before = _endPos - _lookDirection * std::min(2 * past, length);
        return past > 0 && Dot(edge - before, _lookDirection) > 0 ? before : edge;
    }

    void MoveOn() {
        mc().botEntity.Replace<BotCachedMoveLookParametersComponent>(_lookDirection);
        mc().botEntity.Replace<BotCachedSetPositionParametersComponent>(
            _startPos + (_endPos - _startPos) * Clamp01(_time / rushTravelTime));
    }

    // The strike comes early when the bot passes the target. The dash goes on to its end meanwhile.
    void UpdateMoving() {
        const Vector3 toTarget = mc().target().attackSensorPosition - mc().position();
        const bool isOver =
            _time >= rushTravelTime || (Length(toTarget) <= mc().attacks().attackRangeMax() &&
                                           AngleBetween(toTarget, mc().forward()) >= mc().attacks().attackConeAngle());
        MoveOn();
        if (!isOver) return;
        if (lady()) lady()->PlayRushAttack();
        RemoveIfPresent<BotSpecialActionComponent>(mc().botEntity);
        mc().StartAttackTimers();
        _state = State::Attack;
    }

    void Strike() {
        _state = State::PostAttack;
        const BotAttacks& attacks = mc().attacks();
        const Vector3 target = mc().target().realPosition, toTarget = target - mc().position();
        if (Length(toTarget) <= attacks.meleeAttackRangeMax() && IsVisibilityOK(mc().position(), target) &&
            AngleBetween(toTarget, mc().forward()) <= attacks.attackConeAngle())
            HitCharacterEntityMelee(
                mc().contexts, mc().botEntity, mc().targetEntity(), attacks.currentAttackDamageRef());
    }

    void OnStop(bool interrupted) override {
        BtAttackTask::OnStop(interrupted);
        if (!std::exchange(_isRushing, false) || !HasBot()) return;
        mind().SetAnchorMode(false);
        RemoveIfPresent<BotSpecialActionComponent>(mc().botEntity);
        if (lady()) lady()->StopAttackIndicator();
    }

    State _state{};
    float _time = 0;
    Vector3 _startPos, _endPos, _lookDirection;
    bool _isRushing = false;
};
DESCRIBE(BtAction_LadyRush, BASE(BtAttackTask) FIELDS(specialActionRefId, rushTravelTime, rushDestinationOffset))

} // namespace Gameplay::AI::BehaviorTreeScripts
