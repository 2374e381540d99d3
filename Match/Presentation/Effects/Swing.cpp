#include "Audio/AudioSource.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Types/Random.h"
#include "Types/Rotations.h"

namespace Kvd::Hux::Gameplay::Map {

// The base of animated props of a level.
struct AnimatedGeometry : Component {};
DESCRIBED(AnimatedGeometry)
DESCRIBE(AnimatedGeometry, BASE(Component))

// Swings a prop to and fro. The audio source of its object, if any, plays once in each pass through the middle.
class Swing final : public AnimatedGeometry, public IUpdate {
public:
    float minAngle = 5, maxAngle = 30;   // degrees to either side
    float minSpeed = 0.5f, maxSpeed = 2; // radians of phase per second
    Vector3 axis = {1, 0, 0};

private:
    void OnEnable() override {
        _rotation = Object().transform.localRotation();
        _angle = Random::Range(minAngle, maxAngle);
        _speed = Random::Range(minSpeed, maxSpeed);
    }
    void OnDisable() override {
        Object().transform.localRotation(_rotation);
        if (auto* source = Object().GetComponent<AudioSource>()) source->Stop();
    }
    void Update() override {
        const float t = std::sin(Application::Get().GetTime().scaled * _speed) * 0.5f + 0.5f;
        Object().transform.localRotation(
            _rotation * Nlerp(Quaternion::AngleAxis(-_angle, axis), Quaternion::AngleAxis(_angle, axis), t));
        const bool isInMiddle = std::abs(t - 0.5f) < 0.1f;
        if (std::exchange(_soundPlayed, isInMiddle) || !isInMiddle) return;
        if (auto* source = Object().GetComponent<AudioSource>()) source->Play();
    }

    Quaternion _rotation; // at rest
    float _angle = 0, _speed = 0;
    bool _soundPlayed = false;
};
DESCRIBED(Swing)
DESCRIBE(Swing, BASE(AnimatedGeometry) FIELDS(minAngle, maxAngle, minSpeed, maxSpeed, axis))

} // namespace Kvd::Hux::Gameplay::Map
