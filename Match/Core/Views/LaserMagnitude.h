#pragma once
#include "Scene/Component.h"
#include "Types/Curve.h"

namespace Gameplay {

// How the laser sight of an aiming bot wobbles before the shot. Stands on the bot's view. Angles are in degrees.
struct LaserMagnitude final : Component {
    Curve curve; // factor on the angles by the progress of aiming, 0 to 1
    int32_t periodCountHor = 0, periodCountVer = 0;
    float maxAngleHor = 0, maxAngleVer = 0, randomRollAngle = 0;

    float GetValue(float progress) const { return curve.Evaluate(std::clamp(progress, 0.0f, 1.0f)); }

private:
    void Awake() override;
};
DESCRIBED(LaserMagnitude)

} // namespace Gameplay
