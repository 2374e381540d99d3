#pragma once
#include "Models/Figure.h"
#include "Physics/Rigidbody.h"

namespace Gameplay {

// A piece that a bot carries, such as a shield: it comes loose with the speed and spin that the animation gave it, and
// dissolves. Its object has a Figure with a collider, and a kinematic Rigidbody. Times are in seconds.
class DetachableObject final : public Component, public IFixedUpdate {
public:
    float _maxImpactWaitTime = 0.1f; // for which the animation still carries it
    float _dissolveDelayDuration = 1, _dissolveDuration = 1;

    void StartDetach();
    // Attaches it again.
    void ResetObject();
    bool isLoose() const { return _rigidbody && !_rigidbody->isKinematic; }

private:
    void Awake() override;
    void FixedUpdate() override;
    void Detach(float step);
    void SetLayer(int32_t layer) const;

    Handle<Rigidbody> _rigidbody;
    Handle<Figure> _figure;
    Handle<SceneObject> _parent;
    Vector3 _defaultPosition, _defaultScale, _lastPosition;
    Quaternion _defaultRotation, _lastRotation;
    std::optional<float> _time; // since StartDetach
};
DESCRIBED(DetachableObject)

} // namespace Gameplay
