#pragma once
#include "Models/Figure.h"
#include "Physics/Rigidbody.h"
#include "Scene/SceneObject.h"

namespace Gameplay {

// A piece that a bot carries, such as a shield: it comes loose with the speed that the animation gave it, and
// dissolves. Its object has a Figure, a Collider and a kinematic Rigidbody. Times are in seconds.
class DetachableObject final : public Component, public IFixedUpdate {
public:
    float _maxImpactWaitTime = 0.1f; // for which the animation still carries it
    float _dissolveDelayDuration = 1, _dissolveDuration = 1;

    void StartDetach() { _time = 0; }
    // Attaches it again.
    void ResetObject();

private:
    void Awake() override;
    void FixedUpdate() override;

    Handle<Rigidbody> _rigidbody;
    Handle<Figure> _figure;
    Vector3 _defaultPosition, _lastPosition;
    Quaternion _defaultRotation;
    std::optional<float> _time; // since StartDetach
};
DESCRIBED(DetachableObject)

} // namespace Gameplay
