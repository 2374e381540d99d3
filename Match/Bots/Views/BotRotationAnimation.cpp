#include "Core/Animators/AnimationControllerConsts.h"
#include "Core/Animators/StateRelays.h"
#include "Core/Views/BotAnimations.h"
#include "Mathematics/MathUtil.h"
#include "Scene/Application.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"
#include "Types/Smooth.h"

namespace Gameplay {

using namespace AnimationControllerConsts;

// One turn clip. Angles are in degrees, and positive to the left.
struct RotationParams {
    float animAngle = 0;          // by which the clip turns
    int32_t turnState = 0;        // the "TurnStatus" that starts it
    float angle1 = 0, angle2 = 0; // it serves the angles between these
    float turnSpeed = 0;          // of the clip, per second
};
DESCRIBE(RotationParams, FIELDS(animAngle, turnState, angle1, angle2, turnSpeed))

// Turns a bot in place by turn clips, whose root rotation is scaled to the wanted angle. The turn states of the
// animator carry an SMBUniversal.
class BotRotationAnimation final : public Component, public IUpdate, public ICharacterRotateAnimation {
public:
    List<RotationParams> _rotationParams;
    float _minRotationAngle = 10;
    bool _canRotateWithoutAnimation = false, _useConfigTurnSpeed = true;
    float _turnLayerWeightChangeDuration = 0.05f; // seconds

    float animRotationAngle() const override { return _animRotationAngle; }
    bool isPlayingRotation() const override { return _isPlayingRotation; }
    bool CanRotateWithoutAnimation(float angle) const override {
        return _canRotateWithoutAnimation && std::abs(angle) < _minRotationAngle;
    }

    void SetRotationAllowed(bool value) override {
        _isRotationAllowed = value;
        if (!value) _animator->Set(TurnStatusName, 0);
    }

    void SetDesiredRotation(float angle, float turnSpeed) override {
        if (_isPlayingRotation) return;
        const RotationParams* clip =
            _isRotationAllowed && std::abs(angle) >= _minRotationAngle ? FindClip(angle) : nullptr;
        _animator->Set(TurnStatusName, clip ? clip->turnState : 0);
        if (!clip) return;
        _angleFactor = clip->animAngle != 0 ? std::abs(angle / clip->animAngle) : 0;
        _animator->Set(
            TurnSpeedName, _useConfigTurnSpeed && clip->turnSpeed != 0 ? std::abs(turnSpeed / clip->turnSpeed) : 1);
    }

private:
    const RotationParams* FindClip(float angle) const {
        for (const RotationParams& clip : _rotationParams)
            if ((clip.angle1 < angle && angle <= clip.angle2) || (clip.angle1 > angle && angle >= clip.angle2))
                return &clip;
        for (const RotationParams& clip : _rotationParams)
            if ((clip.angle2 >= 0) == (angle >= 0) && std::abs(clip.angle1) > std::abs(angle)) return &clip;
        return nullptr;
    }

    void Awake() override { _animator = Object().GetComponent<Animator>(); }

    void OnDisable() override {
        _subscriptions.reset();
        _isPlayingRotation = false;
        _animRotationAngle = 0;
    }

    // The animator has its behaviours only when it has been enabled itself.
    void Subscribe() {
        _subscriptions.emplace();
        _subscriptions->Add(_animator->moved.Subscribe([this](const RootMotion& motion) {
            _animRotationAngle = MathUtil::WrapDegrees(motion.rotation.EulerAngles().y) * _angleFactor;
        }));
        for (const SMBUniversal* state : _animator->FindBehaviours<SMBUniversal>()) {
            _subscriptions->Add(state->onStateEnter().Subscribe([this](const AnimatorStateEvent&) {
                _isPlayingRotation = true;
                _animator->Set(TurnStatusName, 0);
            }));
            _subscriptions->Add(
                state->onStateExit().Subscribe([this](const AnimatorStateEvent&) { _isPlayingRotation = false; }));
        }
    }

    void Update() override {
        if (!_subscriptions) Subscribe();
        const int32_t layer = _animator->LayerIndex(TurnLayerName);
        if (layer < 0) return;
        const float before = _animator->LayerWeight(layer);
        const float weight = SmoothDamp(before, _isRotationAllowed ? 1.0f : 0.0f, _weightVelocity,
            _turnLayerWeightChangeDuration, Application::Get().GetTime().delta);
        _animator->LayerWeight(layer, weight);
        if (weight <= 0.01f && weight < before) _animator->Play(EmptyName, layer);
    }

    Handle<Animator> _animator;
    bool _isRotationAllowed = false, _isPlayingRotation = false;
    float _angleFactor = 0, _animRotationAngle = 0, _weightVelocity = 0;
    std::optional<CompositeDisposable> _subscriptions;
};
DESCRIBE(BotRotationAnimation, BASE(Component) FIELDS(_rotationParams, _minRotationAngle, _canRotateWithoutAnimation,
                                   _useConfigTurnSpeed, _turnLayerWeightChangeDuration))

} // namespace Gameplay
