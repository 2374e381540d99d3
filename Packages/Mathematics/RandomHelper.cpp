#include "Mathematics/RandomHelper.h"

#include "Types/Quaternion.h"
#include "Types/Random.h"

namespace Utils {

float RandomHelper::GetRange(float minValue, float maxValue) { return Random::Range(minValue, maxValue); }
int32_t RandomHelper::GetRange(int32_t minValue, int32_t maxValue) { return Random::Range(minValue, maxValue); }
float RandomHelper::Value() { return Random::Value(); }

Vector3 RandomHelper::GetInsideUnitCircle(float radius) {
    const Vector2 point = Random::InsideUnitCircle();
    return {point.x * radius, 0, point.y * radius};
}
Vector3 RandomHelper::GetOnUnitCircle(float radius) { return Normalize(GetInsideUnitCircle(1)) * radius; }
Vector3 RandomHelper::GetOnSphere(float radius) { return Random::OnUnitSphere() * radius; }

Vector3 RandomHelper::GetOnSphereSector(
    Vector3 up, Vector3 forward, float radius, float upStart, float upEnd, float rightStart, float rightEnd) {
    const Vector3 right = Normalize(Cross(up, forward)), level = Normalize(Cross(right, up));
    const Quaternion yaw = Quaternion::AngleAxis(GetRange(upStart, upEnd), up);
    const Quaternion pitch = Quaternion::AngleAxis(GetRange(rightStart, rightEnd), right);
    return yaw * pitch * level * radius;
}

} // namespace Utils
