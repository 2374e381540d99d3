#pragma once
#include "Scene/Component.h"
#include "Types/Vector.h"

namespace Engine {

// Keeps a virtual camera on a circle around its target, looking at that target.
class OrbitalTransposer final : public Component, public ILateUpdate {
public:
    Handle<SceneObject> follow;
    Vector3 followOffset{0, 0, -5}; // from the target to the camera at heading 0, in metres
    Vector3 lookAtOffset;           // from the target to the point in the middle of the picture
    float headingBias = 0;          // in degrees around the vertical

private:
    void LateUpdate() override;
};
DESCRIBED(OrbitalTransposer)

// Moves a virtual camera, without turning it, so that its target is seen at a given place of the screen.
class FramingTransposer final : public Component, public ILateUpdate {
public:
    Handle<SceneObject> follow;
    float cameraDistance = 5; // along the camera's axis, in metres
    // The place, from 0, 0 at the lower left corner to 1, 1.
    float screenX = 0.5f, screenY = 0.5f;

private:
    void LateUpdate() override;
};
DESCRIBED(FramingTransposer)

} // namespace Engine
