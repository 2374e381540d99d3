// Shots kick the player's view up ("recoil") and sideways ("pitch"); it returns when the firing stops.
#include "Combat/Characters/CharacterEntityController.h"
#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Mathematics/MathUtil.h"
#include "Scene/SceneObject.h"
#include "Types/Numbers.h"
#include "Types/Rotations.h"

namespace Gameplay::ECS::Systems {

namespace {

constexpr Vector3 RecoilAxis = {1, 0, 0}, PitchAxis = {0, 1, 0};
constexpr float SlowestReturn = 1; // degrees per second

// In a long frame the view would only rise, and not return before the next shot. So it passes in several steps.
int32_t CountSteps(float frameSeconds) {
    constexpr float longestStep = 0.035f, usualStep = 1.0f / 60;
    return frameSeconds <= longestStep ? 1 : static_cast<int32_t>(std::ceil(frameSeconds / usualStep));
}

// One frame of one character's recoil.
class RecoilStep {
public:
    static bool Applies(Contexts& contexts, GameEntity character) {
        const GameEntity weapon = GetCurrentWeapon(contexts.game, character);
        return character.Has<FirstPersonViewComponent>() && character.Has<WeaponRecoilComponent>() &&
               character.Has<CharacterControllerComponent>() && weapon.Has<WeaponConfigComponent>() &&
               weapon.Get<WeaponConfigComponent>().weaponConfig->weaponRecoilStats;
    }

    RecoilStep(Contexts& contexts, GameEntity character)
        : _contexts(contexts), _character(character), _state(character.Get<WeaponRecoilComponent>()),
          _config(*GetCurrentWeapon(contexts.game, character).Get<WeaponConfigComponent>().weaponConfig),
          _stats(*_config.weaponRecoilStats), _clock(contexts.game.Get<TimeComponent>()),
          _steps(CountSteps(_clock.deltaTime)), _stepSeconds(_clock.deltaTime / _steps),
          _camera(character.Get<CharacterControllerComponent>().entityController->cameraRoot->transform),
          _cameraBefore(_camera.rotation()) {}

    void Kick() {
        const float delay = _steps > 1 ? _clock.deltaTime : 0; // a long frame holds back shots of the same burst
        if (_state.startTime + _config.recoilBoostDuration() + delay < _clock.time ||
            _state.weaponId != _config.weaponId) {
            _state.recoilCount = 0;
            _state.weaponId = _config.weaponId;
            _state.recoilAdditiveRotX = _state.recoilAdditiveRotY = {};
        } else {
            _state.recoilCount++;
        }
        _state.startTime = _clock.time;
        _state.state = RecoilState::RECOIL;
        _state.recoilLimitReached = _stats.maxRecoilCount != 0 && _state.recoilCount >= _stats.maxRecoilCount;
        _state.pitchLimitReached = _state.recoilCount >= _stats.pitchStartCount;
        _state.recoilShootDuration = _stepSeconds;
        _state.recoilDecayAngle = _state.currentRecoilAngle = _state.currentPitchAngle = 0;
        DrawTargets();
        _state.recoilSpeed = std::abs(_state.recoilTargetAngle) / RiseSeconds();
        _state.pitchSpeed = std::abs(_state.pitchTargetAngle) / RiseSeconds();
        Rise();
        for (int32_t i = 1; i < _steps; i++) Advance();
        TurnAimPoint();
    }

    void Update() {
        for (int32_t i = 0; i < _steps; i++) Advance();
        TurnAimPoint();
    }

private:
    void Advance() {
        if (_state.state == RecoilState::RECOIL) {
            _state.recoilShootDuration += _stepSeconds;
            Rise();
            if (_state.recoilShootDuration > RiseSeconds()) StartDecay();
        } else if (_state.state == RecoilState::DECAY && !Decay()) {
            _state.state = RecoilState::NONE;
            _state.recoilDecayAngle = 0;
            _state.recoilAdditiveRotX = _state.recoilAdditiveRotY = {};
        }
    }

    float RiseSeconds() const { return std::max(1e-4f, _config.recoilUpDuration()); }

    void DrawTargets() {
        IRandomHelper& random = *_contexts.singleton.services().random;
        const float up = random.Value(), side = random.Value();
        const auto shake = [&](float draw) { return (2 * draw - 1) * _stats.recoilAngleOnLimit; };
        const auto boost = [&](float factor) {
            const float multiplier = _contexts.singleton.uniqueEntity().Get<MiscParamsComponent>().recoilMultiplier;
            return std::max(multiplier, 0.f) * std::min(std::pow(factor, static_cast<float>(_state.recoilCount)), 1e3f);
        };
        _state.recoilTargetAngle =
            _state.recoilLimitReached
                ? shake(up)
                : boost(_stats.recoilBoostMultiplier) * std::lerp(_stats.recoilUpMin, _stats.recoilUpMax, up);
        _state.pitchTargetAngle = _state.recoilLimitReached || !_state.pitchLimitReached
                                      ? shake(side)
                                      : boost(_stats.pitchBoostMultiplier) *
                                            (_stats.pitchModifier + std::lerp(_stats.pitchMin, _stats.pitchtMax, side));
    }

    void Rise() {
        const float recoil = _stats.recoilUpCurve.Evaluate(std::min(1.f, _state.recoilShootDuration / RiseSeconds())) *
                             _state.recoilTargetAngle;
        const float maxStep = _stepSeconds * _state.pitchSpeed;
        const float pitchStep =
            std::clamp(MathUtil::RotationDir(_state.currentPitchAngle, _state.pitchTargetAngle), -maxStep, maxStep);
        _state.currentPitchAngle += pitchStep;
        Turn(std::exchange(_state.currentRecoilAngle, recoil) - recoil, -pitchStep);
    }

    float RemainingAngle() const { return AngleBetween(_state.recoilAdditiveRotX * _state.recoilAdditiveRotY, {}); }

    void StartDecay() {
        _state.currentRecoilAngle = _state.currentPitchAngle = 0;
        _state.state = RecoilState::DECAY;
        _state.recoilDecayAngle = RemainingAngle();
    }

    // Returns false when the view is back where it was before the first kick that has not been returned.
    bool Decay() {
        const float down = MathUtil::WrapDegrees(_state.recoilAdditiveRotX.EulerAngles().x);
        const float right = MathUtil::WrapDegrees(_state.recoilAdditiveRotY.EulerAngles().y);
        const float angle = std::max(std::abs(down), std::abs(right));
        if (angle == 0) return false;
        float fraction = 1; // at once, when the angle is too small to be measured
        if (_state.recoilDecayAngle > 0) {
            const float progress = Clamp01(1 - RemainingAngle() / _state.recoilDecayAngle);
            const float speed = _stats.recoilBackAngularSpeed * _stats.recoilDownCurve.Evaluate(progress);
            fraction = Clamp01(_stepSeconds * std::max(speed, SlowestReturn) / angle);
        }
        Turn(-down * fraction, -right * fraction);
        return fraction < 1;
    }

    // In degrees.
    void Turn(float down, float right) {
        const Quaternion tilt = Quaternion::AngleAxis(down, RecoilAxis), turn = Quaternion::AngleAxis(right, PitchAxis);
        _state.recoilAdditiveRotX = _state.recoilAdditiveRotX * tilt;
        _state.recoilAdditiveRotY = _state.recoilAdditiveRotY * turn;
        _camera.localRotation(_camera.localRotation() * tilt);
        Transform& body = _character.Get<TransformComponent>().transform->transform;
        body.localRotation(body.localRotation() * turn);
    }

    // Keeps the point on a locked target under the crosshair, so that the aim assist does not undo the recoil.
    void TurnAimPoint() const {
        if (!_character.Has<AimPointComponent>()) return;
        auto& aim = _character.Get<AimPointComponent>();
        if (!_contexts.game.Find<EntityIdComponent>(aim.currentTarget) || !aim.targetPartTransform ||
            !aim.targetPartTransformLocalPosition)
            return;
        const Transform& part = aim.targetPartTransform->transform;
        const Vector3 toTarget =
            part.LocalToWorld().TransformPoint(*aim.targetPartTransformLocalPosition) - _camera.position();
        aim.worldPosition = _camera.position() + _camera.rotation() * _cameraBefore.Inverse() * toTarget;
        aim.targetPartTransformLocalPosition = part.WorldToLocal().TransformPoint(aim.worldPosition);
    }

    Contexts& _contexts;
    const GameEntity _character;
    WeaponRecoilComponent& _state;
    const WeaponConfiguration& _config;
    const Weapon::WeaponRecoilStats& _stats;
    const TimeComponent& _clock;
    const int32_t _steps;
    const float _stepSeconds;
    Transform& _camera;
    const Quaternion _cameraBefore;
};

template<class Event, void (RecoilStep::*Step)()> class RecoilEventSystem : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() final {
        for (const EventsEntity event : _events) {
            const GameEntity shooter = _contexts.game.Find<EntityIdComponent>(event.Get<Event>().shooterId);
            if (RecoilStep::Applies(_contexts, shooter)) (RecoilStep(_contexts, shooter).*Step)();
        }
    }

private:
    const EventsGroup _events = _contexts.events.template GetGroup<AllOf<Event>>();
};

struct WeaponRecoilSystem final : RecoilEventSystem<WeaponPrepareShotEventComponent, &RecoilStep::Kick> {
    using RecoilEventSystem::RecoilEventSystem;
};
const MatchSystem<WeaponRecoilSystem> weaponRecoilSystem;

struct WeaponUpdateRecoilSystem final : RecoilEventSystem<UpdateWeaponRecoilEventComponent, &RecoilStep::Update> {
    using RecoilEventSystem::RecoilEventSystem;
};
const MatchSystem<WeaponUpdateRecoilSystem> weaponUpdateRecoilSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
