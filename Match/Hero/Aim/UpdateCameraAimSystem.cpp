#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Skills.h"
#include "Core/MatchState.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/IFirstPersonView.h"
#include "Hero/Aim/AimRaycast.h"
#include "Hero/Controls/Controls.h"
#include "Mathematics/MathUtil.h"
#include "Scene/SceneObject.h"
#include "Settings/PersistentSettings.h"

namespace Gameplay::ECS::Systems {

namespace {

// Turns the view by the player's drag, casts the crosshair ray and places the aim point. Aim assistance slows the drag
// on a target, and follows the point of the target on which the crosshair last rested.
class UpdateCameraAimSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity player : _players) {
            if (!_settings) _settings = _contexts.singleton.services().TryResolve<Settings>();
            const bool isAssisted = _settings && _settings->aimAssistance().value();
            IFirstPersonView& view = *player.Get<FirstPersonViewComponent>().firstPersonView;
            const std::optional<Vector2> drag = Controls::GetLook(_contexts);

            if (isAssisted) FollowTarget(player, view);
            const Vector2 magnet = isAssisted ? player.Get<AutoAimComponent>().autoAimMagnetCoef : Vector2{1, 1};
            if (drag) Turn(view, view.viewRotation(), *drag * magnet);

            const Ray ray{view.viewPosition(), view.viewRotation() * Vector3{0, 0, 1}};
            AimRaycast(_contexts.game, player, ray, _hits);
            if (isAssisted) CheckTargetInAim(player, drag);
            PlaceAimPoint(player, ray, drag.has_value());
            if (isAssisted) AttachAimPointToTarget(player);
        }
    }

private:
    using Settings = Kvd::Ibo::UI::Root::IPersistentSettings;

    const GameplayCommonRef& Config() const { return *_contexts.singleton.services().gameplayCommonRef; }

    // Returns none when the target is gone or dead.
    GameEntity LivingTarget(GameEntity player) const {
        const GameEntity target = _contexts.game.Find<EntityIdComponent>(player.Get<AimPointComponent>().currentTarget);
        return target.Has<DeadComponent>() ? nullptr : target;
    }

    // Yaw and pitch change separately, so that the result doesn't depend on how a drag is divided among frames.
    void Turn(IFirstPersonView& view, const Quaternion& from, Vector2 degrees) const {
        const Vector3 angles = from.EulerAngles();
        const float pitch = MathUtil::WrapDegrees(angles.x) - degrees.y;
        view.viewRotation(Quaternion::Euler(
            {std::clamp(pitch, Config().camera_MinimumX, Config().camera_MaximumX), angles.y + degrees.x, 0}));
    }

    void FollowTarget(GameEntity player, IFirstPersonView& view) const {
        const auto& aim = player.Get<AimPointComponent>();
        if (!LivingTarget(player) || player.Has<PlayerDeathReviveProcessComponent>() || !aim.targetPartTransform ||
            !aim.targetPartTransformLocalPosition ||
            player.Get<AutoAimComponent>().autoAimTimeNoInput > Config().noInputAutoAimTime)
            return;
        const Matrix& part = aim.targetPartTransform->transform.LocalToWorld();
        const Vector3 toTarget = part.TransformPoint(*aim.targetPartTransformLocalPosition) - view.viewPosition();
        if (Length(toTarget) > Config().autoAimNear) Turn(view, Quaternion::LookRotation(toTarget), {});
    }

    void CheckTargetInAim(GameEntity player, std::optional<Vector2> drag) const {
        const float dt = GetPassDeltaTime(_contexts.events);
        EntityId& target = player.Get<AimPointComponent>().currentTarget;
        auto& timers = player.Get<AutoAimComponent>();
        const EntityId seen = player.Has<PlayerCameraRaycastHitComponent>()
                                  ? player.Get<PlayerCameraRaycastHitComponent>().targetId
                                  : EntityId::None;
        const float hidden = seen.IsValid() ? 0 : timers.autoAimTimeHidden + dt;
        const bool isLost = !seen.IsValid() && (!LivingTarget(player) || hidden > Config().aimConfig->aimMaxHiddenTime);
        if (isLost || (player.Has<DashComponent>() && target.IsValid())) {
            target = EntityId::None;
        } else if (seen.IsValid() && seen != target) {
            target = seen;
            timers.autoAimTimeNoInput = timers.autoAimTimeHidden = 0;
        } else {
            // A drag along only one axis doesn't count as input.
            timers.autoAimTimeNoInput = drag && drag->x * drag->y != 0 ? 0 : timers.autoAimTimeNoInput + dt;
            timers.autoAimTimeHidden = hidden;
        }
    }

    void PlaceAimPoint(GameEntity player, const Ray& ray, bool isDragging) const {
        auto& aim = player.Get<AimPointComponent>();
        float distance = Config().aimConfig->aimDistance;
        if (_autoAimDisablers.IsEmpty()) {
            if (player.Has<PlayerCameraRaycastHitComponent>()) {
                distance = player.Get<PlayerCameraRaycastHitComponent>().hitDistance;
            } else if (const GameEntity target = _contexts.game.Find<EntityIdComponent>(aim.currentTarget)) {
                if (!isDragging) return;
                distance = Distance(ray.origin, GetPosition(target));
            }
        }
        aim.worldPosition = ray.origin + ray.direction * distance;
    }

    void AttachAimPointToTarget(GameEntity player) const {
        auto& aim = player.Get<AimPointComponent>();
        auto& assistance = player.Get<AutoAimComponent>();
        aim.targetPartTransform = nullptr;
        aim.targetPartTransformLocalPosition.reset();
        assistance.autoAimMagnetCoef = {1, 1};
        if (!_autoAimDisablers.IsEmpty() || !aim.currentTarget.IsValid() ||
            assistance.autoAimTimeNoInput > Config().noInputAutoAimTime ||
            !player.Has<PlayerCameraRaycastHitComponent>())
            return;
        aim.targetPartTransform = player.Get<PlayerCameraRaycastHitComponent>().partTransform;
        if (!aim.targetPartTransform) return;
        assistance.autoAimMagnetCoef = {Config().aimConfig->capsuleMagnetCoefX, Config().aimConfig->capsuleMagnetCoefY};
        aim.targetPartTransformLocalPosition =
            aim.targetPartTransform->transform.WorldToLocal().TransformPoint(aim.worldPosition);
    }

    const GameGroup _players =
        _contexts.game.GetGroup<AllOf<CharacterComponent, CommandInputComponent, FirstPersonViewComponent,
                                    AutoAimComponent, AimPointComponent, CameraComponent>,
            NoneOf<BotComponent>>();
    const GameGroup _autoAimDisablers = _contexts.game.GetGroup<AllOf<AutoAimingDisabledComponent>>();
    std::shared_ptr<Settings> _settings;
    std::vector<RaycastHit> _hits;
};
const MatchSystem<UpdateCameraAimSystem> updateCameraAimSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
