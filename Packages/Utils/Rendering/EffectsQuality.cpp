#include "Utils/Rendering/EffectsQuality.h"

#include "Types/Describe.h"

namespace Kvd::Qel::Graphics {

DESCRIBE(EffectsQualityType, VALUES(Poor, Good, Fantastic))

} // namespace Kvd::Qel::Graphics
