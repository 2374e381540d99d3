#include "Bots/Mind/BotHelpers.h"

#include "Bots/Mind/AIConsts.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/Weapons.h"
#include "Core/NavMeshInfo.h"
#include "Core/RunData/CheatConfig.h"
#include "Diagnostics/Log.h"
#include "Mathematics/MathUtil.h"
#include "Physics/Casts.h"
#include "Records/Bots.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {

bool Approximately(float a, float b) {
    return std::abs(b - a) <
           std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
}

float GetBotDeltaTime(GameContext& game, GameEntity bot) {
    const auto* slowdown = FindComponent<SlowdownComponent>(bot);
    return game.Get<TimeComponent>().deltaTime * (slowdown ? slowdown->slowdownCoef : 1);
}

bool IsPlayingRotation(GameEntity bot) {
    const auto* animation = FindHeld(bot, &RotateAnimationComponent::rotateAnimation);
    return animation && animation->isPlayingRotation();
}

bool AreBotMindsOff(SingletonContext& singleton) { return GetCheats(singleton).turnOffBotsMind; }

bool IsVisibilityOK(Vector3 botPosition, Vector3 targetPosition) {
    constexpr Vector3 up = AI::AIConsts::BODY_OFFSET_UP;
    return !Physics::Linecast(botPosition + up, targetPosition + up, Common::LayerConsts::ShootMask).collider;
}

void SetDesiredBotRotation(
    GameContext& game, GameEntity bot, Vector3 targetPosition, std::optional<Vector3> targetVelocity) {
    constexpr float longTurnSeconds = 0.1f;
    const Transform& transform = GetTransform(bot);
    const float turnSpeed = bot.Get<BotComponent>().config->turnSpeed(),
                heading = MathUtil::Heading(transform.rotation());
    const auto turnTowards = [&](Vector3 point) {
        const VectorXZ toPoint = point - transform.position();
        return toPoint == VectorXZ::zero ? 0 : MathUtil::RotationDir(heading, MathUtil::Heading(toPoint));
    };
    float turn = turnTowards(targetPosition);
    if (targetVelocity && turnSpeed > 0 && std::abs(turn) > turnSpeed * longTurnSeconds)
        turn = turnTowards(targetPosition + *targetVelocity * (std::abs(turn) / turnSpeed));

    // For turn animations a positive angle is a turn to the left.
    const auto* animation = FindHeld(bot, &RotateAnimationComponent::rotateAnimation);
    if (animation && !animation->CanRotateWithoutAnimation(-turn)) {
        bot.Replace<DesiredBotRotationComponent>(-turn, turnSpeed);
        return;
    }
    const float step = std::max(turnSpeed * GetBotDeltaTime(game, bot), 0.0f);
    bot.Replace<BotCachedMoveLookParametersComponent>(
        MathUtil::HeadingToVector3(heading + std::clamp(turn, -step, step)));
}

void SetAimingStatus(GameEntity bot, bool isAiming) {
    bot.Set<AimingComponent>(isAiming);
    if (auto* shooter = FindHeld(bot, &ShooterAnimationComponent::shooterAnimation)) {
        shooter->SetAimingControllerEnabled(isAiming);
        // A brute keeps its aiming pose from shot to shot.
        if (bot.Get<PveBotCharacterComponent>().pveBotType != BotType::Brute)
            shooter->SetAimingAnimationEnabled(isAiming);
    } else if (auto* puker = FindHeld(bot, &PukerAnimationComponent::pukerAnimation)) {
        puker->SetAimingControllerEnabled(isAiming);
        puker->SetAimingAnimationEnabled(isAiming);
    }
}

BotNavMeshAreaProperties GetBotNavMeshAreaProperties(const BotPrototypeRef& prototype) {
    using Common::NavMeshInfo;
    std::optional<int32_t> index = NavMeshInfo::DefaultAgentID;
    if (!prototype.navMeshAgentName.IsNullOrEmpty())
        index = NavMeshInfo::GetNavMeshAgentIndex(prototype.navMeshAgentName.View());
    if (!index) LOG_AS(BotNavMeshAreaProperties, Error, "wrong navmesh agent name {0}", prototype.navMeshAgentName);
    const int32_t type = index.value_or(NavMeshInfo::DefaultAgentID);
    return {prototype.radiusOverride > 0 ? prototype.radiusOverride : NavMeshInfo::DefaultAgentRadius,
        NavMeshInfo::AreaMasks[type], type};
}

} // namespace Gameplay
