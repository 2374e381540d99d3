#pragma once
#include "Types/Vector.h"

namespace Utils {

// The chance that combat goes by; tests have their own.
class IRandomHelper {
public:
    virtual ~IRandomHelper() = default;

    // Returns a random number from minValue to maxValue, both included.
    virtual float GetRange(float minValue, float maxValue) = 0;
    // The upper end never comes.
    virtual int32_t GetRange(int32_t minValue, int32_t maxValue) = 0;
    // Points on the ground.
    virtual Vector3 GetOnUnitCircle(float radius) = 0;
    virtual Vector3 GetInsideUnitCircle(float radius) = 0;
    virtual Vector3 GetOnSphere(float radius) = 0;
    // Returns a random number from 0 to 1.
    virtual float Value() = 0;
};

class RandomHelper : public IRandomHelper {
public:
    float GetRange(float minValue, float maxValue) override;
    int32_t GetRange(int32_t minValue, int32_t maxValue) override;
    Vector3 GetOnUnitCircle(float radius) override;
    Vector3 GetInsideUnitCircle(float radius) override;
    Vector3 GetOnSphere(float radius) override;
    float Value() override;

    // Returns a direction around "forward", turned about "up" and about the right by angles between these, in degrees.
    Vector3 GetOnSphereSector(
        Vector3 up, Vector3 forward, float radius, float upStart, float upEnd, float rightStart, float rightEnd);
};

} // namespace Utils

using Utils::IRandomHelper;
using Utils::RandomHelper;
