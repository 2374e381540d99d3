#include "Core/Characters.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/RoomEvents.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/CheatConfig.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/IFirstPersonView.h"
#include "Mathematics/MathUtil.h"

namespace Gameplay::ECS::Systems {

namespace {

// Starts a shake for each request and explosion, and moves the player's camera by the sum of all shakes.
class CameraShakeSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const GameEntity player = _players.Count() == 1 ? _players.Single() : nullptr;
        if (player) StartShakes(GetPosition(player));
        if (_shakes.IsEmpty()) return;

        Vector3 sum;
        for (const GameEntity entity : _shakes) {
            const auto& [strength, startTime, duration, info] = entity.Get<CameraShakeComponent>();
            const float t = Now() - startTime;
            if (t > duration)
                entity.Set<ToDeleteComponent>(true);
            else
                sum += Vector3{info->xShake.Evaluate(t), info->yShake.Evaluate(t), info->zShake.Evaluate(t)} * strength;
        }
        if (!player) return;
        player.Get<FirstPersonViewComponent>().firstPersonView->viewPositionOffset(
            MathUtil::Clamp(sum, Config().minShakeLimits, Config().maxShakeLimits));
    }

private:
    const CameraShakeConfig& Config() const { return _contexts.singleton.services().config.cameraShakeConfig; }
    float Now() const { return _contexts.game.Get<TimeComponent>().time; }

    void StartShakes(Vector3 listener) const {
        for (const EventsEntity event : _requests) {
            const auto& [id, position] = event.Get<CameraShakeEventComponent>();
            PlayCameraShake(id, Distance(listener, position));
            event.Set<ToDeleteComponent>(true);
        }
        for (const EventsEntity event : _explosions) {
            const auto& explosion = event.Get<SphereDamageInvokeEventComponent>();
            PlayCameraShake(explosion.shotHitCameraShakeFX, Distance(listener, explosion.position));
        }
    }

    // An unknown id starts nothing.
    void PlayCameraShake(const String& id, float distance) const {
        const auto found = std::ranges::find(Config().shakes, id, &CameraShakeInfo::id);
        if (found == Config().shakes.end() || GetCheats(_contexts.singleton).disableCameraHitShake) return;
        float duration = 0;
        for (const Curve* curve : {&(*found)->xShake, &(*found)->yShake, &(*found)->zShake})
            if (!curve->keys.IsEmpty()) duration = std::max(duration, curve->keys.Last().time);
        _contexts.game.CreateEntity().Add<CameraShakeComponent>(
            Config().shakeStrengthByDistance.Evaluate(distance), Now(), duration, *found);
    }

    const GameGroup _players = _contexts.game.GetGroup<AllOf<FirstPersonViewComponent>>();
    const GameGroup _shakes = _contexts.game.GetGroup<AllOf<CameraShakeComponent>>();
    const EventsGroup _requests = _contexts.events.GetGroup<AllOf<CameraShakeEventComponent>>();
    const EventsGroup _explosions =
        _contexts.events.GetGroup<AllOf<SphereDamageInvokeEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<CameraShakeSystem> cameraShakeSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
