#include "Bots/Views/DetachableObject.h"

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
    _defaultPosition = Object().transform.localPosition();
    _defaultRotation = Object().transform.localRotation();
}

void DetachableObject::ResetObject() {
    _time.reset();
    _rigidbody->isKinematic = true;
    _figure->dissolve = 0;
    Object().layer(Common::LayerConsts::BodyPartsLayer);
    Object().transform.localPosition(_defaultPosition);
    Object().transform.localRotation(_defaultRotation);
    Object().activeSelf(true);
}

void DetachableObject::FixedUpdate() {
    const float step = Application::Get().GetTime().fixedStep;
    const Vector3 position = Object().transform.position(), before = std::exchange(_lastPosition, position);
    if (!_time || (*_time += step) < _maxImpactWaitTime) return;
    if (_rigidbody->isKinematic) {
        Object().layer(Common::LayerConsts::RagdollLayer);
        _rigidbody->isKinematic = false;
        _rigidbody->velocity = (position - before) / step;
    }
    const float dissolving = *_time - _maxImpactWaitTime - _dissolveDelayDuration;
    if (dissolving >= _dissolveDuration) return Object().activeSelf(false);
    if (dissolving > 0) _figure->dissolve = dissolving / _dissolveDuration;
}

} // namespace Gameplay
