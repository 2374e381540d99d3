#include "SoundManager/SampleEffectConfigurationData.h"

#include "Scene/Assets.h"
#include "Types/Describe.h"

namespace Kvd::SoundManager {

DESCRIBE(RandomType, VALUES(None, Regular, Sequentially, TryNotPlaySameInRow))
DESCRIBE(RandomFloatValue, FIELDS(isRandom, minValue, maxValue))
DESCRIBE(SampleEffectConfigurationData,
    FIELDS(clips, random, hasMultipleClips, output, volume, pitch, stereoPan, ignoreFilters, loop, spatialBlend,
        volumeRolloff, minDistance, maxDistance, voices, isInterruptable))
static const AssetKind sampleEffectConfigurationDataKind{Tag<SampleEffectConfigurationData>()};

SampleEffectConfigurationData::SampleEffectConfigurationData(const String& path) {
    const AuthoredFile file = ReadContent(path);
    AssetReader(file).ReadInto(file.Root(), TypeOf<SampleEffectConfigurationData>(), this);
    constexpr int32_t mostVoices = 64;
    if (voices < 1 || voices > mostVoices) file.Fail(file.Root(), "A sound has 1 to 64 voices.");
}

} // namespace Kvd::SoundManager
