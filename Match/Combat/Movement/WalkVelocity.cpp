#include "Combat/Movement/WalkVelocity.h"

#include "Core/Components/Characters.h"
#include "Core/Components/Skills.h"
#include "Core/RunData/GameConfig.h"
#include "Physics/Casts.h"
#include "Physics/CharacterController.h"
#include "Records/GameplayConfig.h"
#include "Scene/SceneObject.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {

namespace {

// Returns the factor on the speed: that of the dash curve, of a sprint, or of the slowing down after a sprint.
float UpdateSprint(const GameConfig& config, GameEntity character, float forwardInput, float speed, float dt) {
    const GameplayCommonRef& common = *config.reference;
    if (!character.Has<CharacterInputComponent>()) character.Add<CharacterInputComponent>();
    auto& input = character.Get<CharacterInputComponent>();
    const bool isDashing = character.Has<DashComponent>();
    const bool wasSprinting = input.sprintTime > common.sprintIntervalStart;
    input.shouldDecel = forwardInput < common.sprintInputThreshold && !isDashing;
    input.sprintTime = input.shouldDecel ? 0 : input.sprintTime + dt;
    if (input.decelerationTime) *input.decelerationTime += dt;
    if (wasSprinting && input.shouldDecel) input.decelerationTime = 0;

    const float slowingDuration = common.sprintDecelerationDuration;
    float factor = input.sprintTime > common.sprintIntervalStart ? common.sprintMultiplier : 1;
    if (isDashing) {
        const auto& dash = character.Get<DashComponent>();
        factor = config.curveConfig.slideSpeedMultiplierCurve.Evaluate(1 - dash.timeLeft / dash.dashDuration);
    } else if (input.decelerationTime) {
        const float progress = slowingDuration > 0 ? Clamp01(*input.decelerationTime / slowingDuration) : 1;
        factor = std::lerp(common.sprintMultiplier, 1.f, progress);
    }
    const float forwardSpeed = character.Get<CharacterVelocityComponent>().localLinearVelocity.z;
    if (input.decelerationTime && (forwardSpeed < factor * speed || *input.decelerationTime >= slowingDuration))
        input.decelerationTime.reset();
    return factor;
}

// How much a speed along one axis may change in this step; all are positive.
struct SpeedSteps {
    float towardsPositive, towardsNegative; // with input
    float brakePositive, brakeNegative;     // without
};

// A lower target in the same direction is taken at once; a higher one is approached.
float Accelerate(float speed, float target, const SpeedSteps& steps) {
    constexpr float noInput = 1e-4f; // what rounding leaves of an input along the other axis
    if (target > noInput) return std::min(speed + steps.towardsPositive, target);
    if (target < -noInput) return std::max(speed - steps.towardsNegative, target);
    return speed >= 0 ? std::max(speed - steps.brakePositive, 0.f) : std::min(speed + steps.brakeNegative, 0.f);
}

} // namespace

Vector3 UpdateWalkVelocity(
    const GameConfig& config, GameEntity character, const SceneObject& body, Vector3 direction, float dt) {
    const GameplayCommonRef& common = *config.reference;
    const Quaternion rotation = body.transform.rotation();
    const float speed = character.Has<CharacterMoveSpeedComponent>()
                            ? character.Get<CharacterMoveSpeedComponent>().currentMoveSpeed
                            : 0;
    Vector3 desired = direction * UpdateSprint(config, character, (rotation.Inverse() * direction).z, speed, dt);
    character.Get<CharacterInputComponent>().moveMagnitude = Length(desired);
    desired = CorrectForSlope(config, character, body, desired);
    character.Replace<LastCharacterMovementComponent>(desired);

    const Vector3 target = rotation.Inverse() * desired * speed;
    Vector3& local = character.Get<CharacterVelocityComponent>().localLinearVelocity;
    constexpr float restSpeed = 0.1f;
    const bool comesToRest = desired == Vector3() && std::abs(local.x) < restSpeed && std::abs(local.z) < restSpeed;
    if (comesToRest || character.Has<DashComponent>()) {
        local = target;
    } else {
        // Static data may give the decelerations with either sign.
        const float forward = common.forwardAccel * dt, back = std::abs(common.forwardDeccel) * dt;
        const float strafe = common.strafeAccel * dt, strafeBrake = std::abs(common.strafeDeccel) * dt;
        local.z = Accelerate(local.z, target.z, {forward, back, back, forward});
        local.x = Accelerate(local.x, target.x, {strafe, strafe, strafeBrake, strafeBrake});
    }
    local.y = -common.stickToGroundForce;
    return rotation * Vector3{local.x, 0, local.z};
}

Vector3 CorrectForSlope(const GameConfig& config, GameEntity character, const SceneObject& body, Vector3 move) {
    if (!config.reference->useSlopeSpeedCorrection || move == Vector3()) return move;
    const float radius = character.Get<CharacterControllerComponent>().controller->radius();
    const Ray down{body.transform.position() + Vector3{0, radius, 0}, {0, -1, 0}};
    const RaycastHit ground = Physics::SphereCast(down, radius, radius, Common::LayerConsts::MoveMask);
    const float along = ground.collider ? Dot(Normalize(move), ground.normal) : 0;
    return move * std::sqrt(std::max(1 - along * along, 0.f));
}

} // namespace Gameplay
