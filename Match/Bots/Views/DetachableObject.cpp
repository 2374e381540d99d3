#include "Bots/Views/DetachableObject.h"

#include "Physics/Collider.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {

DESCRIBE(DetachableObject, BASE(Component) FIELDS(_maxImpactWaitTime, _dissolveDelayDuration, _dissolveDuration))

void DetachableObject::Awake() {
    _rigidbody = Object().GetComponent<Rigidbody>();
    _figure = Object().GetComponent<Figure>();
    if (!_rigidbody || !_figure)
        throw InvalidDataException("The piece " + Object().name + " needs a Rigidbody and a Figure.");
    _parent = Object().Parent();
    _defaultPosition = Object().transform.localPosition();
    _defaultRotation = Object().transform.localRotation();
    _defaultScale = Object().transform.localScale();
}

void DetachableObject::SetLayer(int32_t layer) const {
    for (const Collider* collider : Object().GetComponentsInChildren<Collider>(true)) collider->Object().layer(layer);
}

void DetachableObject::ResetObject() {
    _time.reset();
    _rigidbody->isKinematic = true;
    _rigidbody->ResetInertia();
    _figure->dissolve = 0;
    SetLayer(Common::LayerConsts::BodyPartsLayer);
    if (Object().Parent() != _parent.Get()) Object().SetParent(_parent.Get(), false);
    Object().transform.localPosition(_defaultPosition);
    Object().transform.localRotation(_defaultRotation);
    Object().transform.localScale(_defaultScale);
    Object().activeSelf(true);
}

void DetachableObject::StartDetach() {
    if (_time) return;
    _time = 0;
    SetLayer(Common::LayerConsts::RagdollLayer);
}

void DetachableObject::Detach(float step) {
    const Transform& pose = Object().transform;
    const Quaternion turn = pose.rotation() * _lastRotation.Inverse();
    _rigidbody->isKinematic = false;
    _rigidbody->velocity = (pose.position() - _lastPosition) / step;
    // Of a small turn, the vector part is half the angle along the axis.
    _rigidbody->angularVelocity = Vector3{turn.x, turn.y, turn.z} * (std::copysign(2.f, turn.w) / step);
    Object().SetParent(nullptr);
}

void DetachableObject::FixedUpdate() {
    const float step = Application::Get().GetTime().fixedStep;
    if (_time && (*_time += step) >= _maxImpactWaitTime && !isLoose()) Detach(step);
    _lastPosition = Object().transform.position();
    _lastRotation = Object().transform.rotation();
    if (!_time) return;
    const float dissolving = *_time - _maxImpactWaitTime - _dissolveDelayDuration;
    if (dissolving >= _dissolveDuration) return Object().activeSelf(false);
    if (dissolving > 0) _figure->dissolve = dissolving / _dissolveDuration;
}

} // namespace Gameplay
