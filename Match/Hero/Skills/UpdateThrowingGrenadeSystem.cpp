#include "Combat/Projectiles/Ballistics.h"
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Configurations/ProjectileConfiguration.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/IFirstPersonView.h"
#include "Mathematics/MathUtil.h"
#include "Physics/Casts.h"
#include "Records/Bots.h"
#include "Records/Damage.h"
#include "Records/Projectiles.h"
#include "Scene/SceneObject.h"
#include "Types/Numbers.h"
#include "Utils/Scene/LayerConsts.h"

#include <numbers>

namespace Gameplay::ECS::Systems {

namespace {

// Plays the player's throw, and aims the grenade at an enemy near the crosshair.
class UpdateThrowingGrenadeSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity thrower : _throwers)
            if (!Advance(thrower)) thrower.Remove<ProjectileClient1PThrowingComponent>();
    }

private:
    using Layers = Common::LayerConsts;
    static constexpr Vector3 throwStartCameraOffset = {-0.1f, 0.15f, 0.5f};
    static constexpr float Degrees = 180 / std::numbers::pi_v<float>;

    // Returns false when the throw is over.
    bool Advance(GameEntity thrower) {
        auto& state = thrower.Get<ProjectileClient1PThrowingComponent>();
        if (thrower.Has<DeadComponent>() || thrower.Has<StunnedComponent>() ||
            thrower.Has<PlayerDeathReviveProcessComponent>() || !state.projectileConfig->projectileRef)
            return false;
        const ProjectilePropertiesRef& record = *state.projectileConfig->projectileRef;
        IFirstPersonView& view = *thrower.Get<FirstPersonViewComponent>().firstPersonView;
        const float now = _contexts.game.Get<TimeComponent>().time;
        const float total = 2 * (record.startThrow1PAnimationTime + record.startThrowTime);
        if (!std::exchange(state.animStartDone, true)) {
            view.StartThrowGrenade(total);
            if (state.localTimeStart < 0) state.localTimeStart = now;
        }
        if (now >= state.localTimeStart + record.startThrowTime && !std::exchange(state.throwDone, true))
            Release(thrower, view, state.projectileConfig);
        return !state.throwDone || now < state.localTimeStart + total;
    }

    void Release(
        GameEntity thrower, const IFirstPersonView& view, const std::shared_ptr<ProjectileConfiguration>& config) {
        const ProjectilePropertiesRef& record = *config->projectileRef;
        const Quaternion heading = thrower.Get<TransformComponent>().transform->transform.rotation();
        const Vector3 forward = view.viewRotation() * Vector3{0, 0, 1}, origin = FindOrigin(view);
        const GameEntity target = SmartAim(record, origin, view);

        std::optional<Vector3> velocity;
        if (target.Has<ApproximatedCharacterVelocityComponent>()) {
            const float speed = thrower.Get<CharacterVelocityComponent>().localLinearVelocity.z;
            const Vector3 run = heading * Vector3{0, 0, speed < 0 ? speed / 2 : speed};
            velocity = GetAimVelocity(record, origin, run.x * forward.x + run.z * forward.z, target);
        }
        CreateEvent<CreateGrenadeEventComponent>(_contexts.events,
            CreateGrenadeEventComponent{.entityCharacterId = thrower.Get<EntityIdComponent>().id,
                .origin = origin,
                .throwVector = velocity ? *velocity : GetPlainVelocity(record, heading, MathUtil::Pitch(forward)),
                .startTime = _contexts.game.Get<TimeComponent>().time,
                .targetEntityCharacterId = target ? target.Get<EntityIdComponent>().id : EntityId::None,
                .projectileConfig = config,
                .projectileData = MakeProjectileData(_contexts.singleton, record.damageRef, thrower)});
    }

    // In front of the eyes, but never in or behind a wall.
    static Vector3 FindOrigin(const IFirstPersonView& view) {
        constexpr float clearance = 0.2f;
        const Vector3 offset = view.viewRotation() * throwStartCameraOffset;
        const RaycastHit wall =
            Physics::SphereCast({view.viewPosition(), offset}, clearance, Length(offset), Layers::ShootMask);
        return view.viewPosition() + (wall.collider ? Normalize(offset) * wall.distance : offset);
    }

    static Vector3 TargetPointOf(GameEntity enemy) {
        if (enemy.Has<GrenadeTargetComponent>())
            if (const auto& point = enemy.Get<GrenadeTargetComponent>().grenadeTarget)
                return point->transform.position();
        return GetPosition(enemy);
    }

    // Returns the visible enemy that is nearest to the view's direction, or none.
    GameEntity SmartAim(const ProjectilePropertiesRef& record, Vector3 origin, const IFirstPersonView& view) const {
        GameEntity best;
        float bestAngle = std::numeric_limits<float>::max();
        for (const GameEntity enemy : _enemies) {
            if (enemy.Has<BotComponent>() && !enemy.Get<BotComponent>().config->botPrototypeRef->projectileAutoTarget)
                continue;
            const Vector3 point = TargetPointOf(enemy),
                          seen = view.viewRotation().Inverse() * (point - view.viewPosition());
            const float ahead = Dot(Normalize(point - origin), view.viewRotation() * Vector3{0, 0, 1});
            const float angle = std::acos(std::min(ahead, 1.f)) * Degrees;
            const auto isInWindow = [&](float side, float halfSize, float limit) {
                return std::atan2(std::abs(side) - std::abs(halfSize), seen.z) * Degrees <= limit;
            };
            if (Distance(point, origin) > record.throwSmartAimRange2 || ahead < 0 ||
                angle > record.throwSmartAimLimitAngle || angle >= bestAngle ||
                !isInWindow(seen.y, record.throwSmartAimOffsetY, record.throwSmartAimLimitAngleY) ||
                !isInWindow(seen.x, record.throwSmartAimOffsetX, record.throwSmartAimLimitAngleX) ||
                Physics::Linecast(origin, point, Layers::DefaultMask | Layers::ShootMask).collider)
                continue;
            best = enemy;
            bestAngle = angle;
        }
        return best;
    }

    std::optional<Vector3> GetAimVelocity(
        const ProjectilePropertiesRef& record, Vector3 origin, float startVelocity, GameEntity target) const {
        const Vector3 toTarget = TargetPointOf(target) - origin;
        const float fraction = Clamp01((Length(toTarget) - record.throwSmartAimRange1) /
                                       (record.throwSmartAimRange2 - record.throwSmartAimRange1));
        return SolveBallisticLaunch(toTarget,
            target.Get<ApproximatedCharacterVelocityComponent>().smoothedVelocity *
                common().grenadePredictionVelocityCoef,
            std::lerp(record.throwSmartAimVelocity1, record.throwSmartAimVelocity2, fraction) + startVelocity);
    }

    // Looking up takes the extra loft away, and looking down the speed. The pitch is in degrees, positive upwards.
    Vector3 GetPlainVelocity(const ProjectilePropertiesRef& record, const Quaternion& heading, float pitch) const {
        const float up = pitch > 0 ? Clamp01(pitch / -common().camera_MinimumX) : 0;
        const float down = pitch < 0 ? Clamp01(-pitch / common().camera_MaximumX) : 0;
        const Quaternion loft = Quaternion::Euler({-(pitch + record.defaultThrowAngle * (1 - up)), 0, 0});
        return heading * loft * Vector3{0, 0, std::lerp(record.throwVelocityMax, record.throwVelocityMin, down)} -
               Vector3{0, record.throwTimeOffset * Physics::Gravity, 0};
    }

    const GameplayCommonRef& common() const { return *_contexts.singleton.services().gameplayCommonRef; }

    const GameGroup _throwers = _contexts.game.GetGroup<AllOf<ProjectileClient1PThrowingComponent, TransformComponent,
        FirstPersonViewComponent, CharacterVelocityComponent>>();
    const GameGroup _enemies =
        _contexts.game.GetGroup<AllOf<CharacterComponent, EnemyComponent, TransformComponent>, NoneOf<DeadComponent>>();
};
const MatchSystem<UpdateThrowingGrenadeSystem> updateThrowingGrenadeSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
