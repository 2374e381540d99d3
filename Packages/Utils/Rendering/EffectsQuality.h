#pragma once
#include "Types/Type.h"

namespace Kvd::Qel::Graphics {

enum class EffectsQualityType : int32_t { Poor, Good, Fantastic };
DESCRIBED(EffectsQualityType)

// The effects quality of this device. The quality settings write it.
inline EffectsQualityType currentEffectsQuality = EffectsQualityType::Fantastic;

} // namespace Kvd::Qel::Graphics

using Kvd::Qel::Graphics::EffectsQualityType;
