#include "Core/Views/LaserMagnitude.h"

#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(LaserMagnitude,
    BASE(Component) FIELDS(curve, periodCountHor, periodCountVer, maxAngleHor, maxAngleVer, randomRollAngle))

void LaserMagnitude::Awake() {
    periodCountHor = std::max(periodCountHor, 0);
    periodCountVer = std::max(periodCountVer, 0);
    maxAngleHor = std::max(maxAngleHor, 0.0f);
    maxAngleVer = std::max(maxAngleVer, 0.0f);
    randomRollAngle = std::clamp(randomRollAngle, 0.0f, 45.0f);
}

} // namespace Gameplay
