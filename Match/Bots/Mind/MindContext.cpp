#include "Bots/Mind/MindContext.h"

#include "Bots/Mind/AIConsts.h"
#include "Combat/Characters/AttackCooldown.h"
#include "Combat/Characters/BotTimers.h"
#include "Combat/Weapons/BotHits.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/Skills.h"
#include "Core/ServiceLocator.h"

namespace Gameplay::AI {

float MindContext::GetHealthPrc() const {
    const auto& health = botEntity.Get<HealthComponent>();
    return health.maxHealth > 0 ? std::min(health.health / health.maxHealth, 1.0f) : 0;
}

float MindContext::time() const { return contexts.game.Get<TimeComponent>().time; }
IRandomHelper& MindContext::random() const { return *contexts.singleton.services().random; }
const GameplayCommonRef& MindContext::common() const { return *contexts.singleton.services().gameplayCommonRef; }

bool MindContext::isPreWanderingState() const {
    return contexts.singleton.uniqueEntity().Has<PreWanderingStateComponent>();
}

BotFiringControlComponent& MindContext::firing() const {
    if (!Has<BotFiringControlComponent>()) botEntity.Add<BotFiringControlComponent>().timestampLastShot = -1;
    return botEntity.Get<BotFiringControlComponent>();
}

void MindContext::isFiring(bool value) const {
    if (value || Has<BotFiringControlComponent>()) firing().isFiring = value;
}

void MindContext::UpdateLaunchDirection(Vector3 point, float attackAngle) {
    const Quaternion rotation = ownTran().rotation();
    const Vector3 local = Flattened(rotation.Inverse() * Normalize(point - position()));
    spitLaunchDirection = rotation * local;
    firing().visibilityAngle = AngleBetween(local, {0, 0, 1});
    firing().visibilityAngleCheckPassed = attackAngle >= firing().visibilityAngle;
}

void MindContext::RotateTowardsTarget() const {
    if (!hasBotTarget()) return;
    const GameEntity hero = targetEntity();
    if (hero.Has<InvisibleComponent>() || !hero.Has<TransformComponent>() || !hero.Has<CharacterVelocityComponent>())
        return;
    const Vector3 real = GetTransform(hero).position(), sensed = target().moveSensorPosition;
    SetDesiredBotRotation(contexts.game, botEntity, SqrDistance(real, sensed) > AIConsts::EPS_SQR ? sensed : real,
        hero.Get<CharacterVelocityComponent>().linearVelocityReal);
}

bool MindContext::UpdateAttackIndicator(float prepareTime) const {
    const bool isOver = prepareTime > attacks().prepareDelay();
    if (auto* indicator = Find(&CharacterWithAttackIndicatorComponent::characterWithAttackIndicator)) {
        if (isOver)
            indicator->StopAttackIndicator();
        else if (prepareTime > attacks().prepareDelay() - attacks().attackIndicationDuration())
            indicator->PlayAttackIndicator(attacks().attackType());
    }
    return isOver;
}

float MindContext::GetAttackCooldown() const { return GetBotAttackCooldown(contexts, botEntity); }

void MindContext::StartAttackTimers(float delayAfterAttack) const {
    const float windUp = attacks().delayBeforeAttack();
    AddBotShootDelayTimer(contexts.game, botEntity, windUp + delayAfterAttack);
    AddBotAttackTimer(contexts.game, botEntity, windUp);
    AddBotCooldownTimer(contexts.game, botEntity, GetAttackCooldown() + windUp + delayAfterAttack);
}

void MindContext::TryHitTargetMelee(Vector3 origin) const {
    if (!hasBotTarget() || !targetEntity()) return;
    const Vector3 toTarget = target().realPosition - origin;
    if (IsVisibilityOK(position(), target().realPosition) && Length(toTarget) <= attacks().meleeAttackRangeMax() &&
        AngleBetween(Flattened(toTarget), Flattened(forward())) <= attacks().attackAngle())
        HitCharacterEntityMelee(contexts, botEntity, targetEntity(), attacks().currentAttackDamageRef());
}

} // namespace Gameplay::AI
