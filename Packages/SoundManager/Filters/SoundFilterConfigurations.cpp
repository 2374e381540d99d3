#include "SoundManager/Filters/SoundFilterConfigurations.h"

#include "Types/Describe.h"

namespace Kvd::SoundManager {

DESCRIBE(AnimatedFloat, FIELDS(valueConstant, isConstant, valueCurve))
DESCRIBE(ISoundFilterConfiguration)
DESCRIBE(LowPassFilterConfiguration, BASE(ISoundFilterConfiguration) FIELDS(freq, lowpassResonaceQ))
DESCRIBE(HighPassFilterConfiguration, BASE(ISoundFilterConfiguration) FIELDS(cutoffFrequency, highpassResonanceQ))

std::unique_ptr<ISoundFilter> LowPassFilterConfiguration::GetFilter() const {
    if (!freq.isConstant) return std::make_unique<DynamicLowPassFilter>(freq.valueCurve, lowpassResonaceQ);
    return std::make_unique<FixedFilter>(AudioFilterKind::LowPass, freq.valueConstant, lowpassResonaceQ);
}

std::unique_ptr<ISoundFilter> HighPassFilterConfiguration::GetFilter() const {
    return std::make_unique<FixedFilter>(AudioFilterKind::HighPass, cutoffFrequency, highpassResonanceQ);
}

} // namespace Kvd::SoundManager
