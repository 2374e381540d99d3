#include "Navigation/NavTypes.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(NavAgent, FIELDS(radius, height, highestStep, steepestSlope))

float PathLength(std::span<const Vector3> corners) {
    float length = 0;
    for (size_t i = 1; i < corners.size(); i++) length += Distance(corners[i - 1], corners[i]);
    return length;
}

} // namespace Engine
