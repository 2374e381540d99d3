#pragma once
#include "SoundManager/Filters/SoundFilters.h"

namespace Kvd::SoundManager {

// A constant, or a curve.
struct AnimatedFloat {
    float valueConstant = 0;
    bool isConstant = true;
    Curve valueCurve;

    float GetValue(float position) const { return isConstant ? valueConstant : valueCurve.Evaluate(position); }
};
DESCRIBED(AnimatedFloat)

struct ISoundFilterConfiguration {
    virtual ~ISoundFilterConfiguration() = default;
    virtual std::unique_ptr<ISoundFilter> GetFilter() const = 0;
};
DESCRIBED(ISoundFilterConfiguration)

struct LowPassFilterConfiguration final : ISoundFilterConfiguration {
    AnimatedFloat freq{5000}; // in hertz; a curve is one of the distance to the listener
    float lowpassResonaceQ = 1;

    std::unique_ptr<ISoundFilter> GetFilter() const override;
};
DESCRIBED(LowPassFilterConfiguration)

// Not used by the game.
struct HighPassFilterConfiguration final : ISoundFilterConfiguration {
    float cutoffFrequency = 5000; // in hertz
    float highpassResonanceQ = 1;

    std::unique_ptr<ISoundFilter> GetFilter() const override;
};
DESCRIBED(HighPassFilterConfiguration)

} // namespace Kvd::SoundManager
