#pragma once
#include "Physics/CharacterController.h"
#include "Streams/CompositeDisposable.h"
#include "Types/Curve.h"
#include "Types/Disposable.h"

namespace Gameplay {

// Collects the wall contacts of a character's moves, and computes a small horizontal step away from those walls.
struct CharacterControllerFixer final : Component, IControllerHit, IFixedUpdate, ILateUpdate {
    // Returns the step in metres, and clears it.
    Vector3 TakeFinalBackStep() { return std::exchange(_finalStepBack, {}); }

    float maxCoef = 0.1f;                 // the step's length at a curve value of 1
    float sameContactAngleThreshold = 15; // degrees; contacts with nearer normals count once
    Curve angleCoefCurve;                 // by the y of the mean normal
    float stepBackSlerpCoef = 0.4f;       // smoothing in each physics step

private:
    void Start() override;
    void OnControllerHit(const ControllerHit& hit) override;
    void FixedUpdate() override;
    void LateUpdate() override;

    Handle<CharacterController> _controller;
    std::vector<Vector3> _normals; // accepted in this frame
    Vector3 _currentStepBack, _stepBack, _finalStepBack;
    bool _isPaused = false;
    Disposable _pausing;
};
DESCRIBED(CharacterControllerFixer)

} // namespace Gameplay
