#include "Combat/Movement/CharacterControllerFixer.h"

#include "Core/GameplayGeometry.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(CharacterControllerFixer,
    BASE(Component) FIELDS(maxCoef, sameContactAngleThreshold, angleCoefCurve, stepBackSlerpCoef))

void CharacterControllerFixer::Start() {
    _controller = Object().GetComponent<CharacterController>();
    _pausing = Application::Get().paused.Subscribe([self = Handle(this)](bool isPaused) {
        if (!self) return;
        self->_isPaused = isPaused;
        self->_normals.clear();
        self->_currentStepBack = self->_stepBack = {};
    });
}

void CharacterControllerFixer::OnControllerHit(const ControllerHit& hit) {
    if (_isPaused || !_controller || hit.normal.y < 0) return;
    if (hit.point.y > Object().transform.position().y + _controller->height() / 2) return;
    const float sameDot = std::cos(sameContactAngleThreshold * RadiansPerDegree);
    if (std::ranges::none_of(_normals, [&](Vector3 normal) { return Dot(normal, hit.normal) >= sameDot; }))
        _normals.push_back(hit.normal);
}

void CharacterControllerFixer::FixedUpdate() {
    if (!_isPaused) _stepBack = SlerpVector(_stepBack, _currentStepBack, stepBackSlerpCoef);
}

void CharacterControllerFixer::LateUpdate() {
    if (_normals.empty()) return;
    Vector3 sum;
    for (const Vector3 normal : _normals) sum += normal;
    _normals.clear();
    _currentStepBack = Normalize(sum);
    _stepBack = Normalize(_stepBack);
    _finalStepBack = Vector3{_stepBack.x, 0, _stepBack.z} * (maxCoef * angleCoefCurve.Evaluate(_stepBack.y));
}

} // namespace Gameplay
