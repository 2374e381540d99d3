#pragma once
#include "Scene/Component.h"

namespace Engine {

// A point of view that draws nothing by itself: a CameraBrain copies its pose and lens to a real camera.
class VirtualCamera final : public Component {
public:
    int32_t priority = 10;
    float fieldOfView = 60; // vertical, in degrees
    float nearClipPlane = 0.1f, farClipPlane = 200;
    float focusDistance = 0; // in metres; 0 has no focus

    // Returns the active one with the highest priority, of equals the one enabled last; nullptr when none is active.
    static VirtualCamera* Highest();

private:
    void OnEnable() override;
    void OnDisable() override;
};
DESCRIBED(VirtualCamera)

} // namespace Engine
