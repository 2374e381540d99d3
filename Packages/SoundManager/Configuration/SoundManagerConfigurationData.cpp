#include "SoundManager/Configuration/SoundManagerConfigurationData.h"

#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "Scene/BlockLibrary.h"
#include "Types/Describe.h"

namespace Kvd::SoundManager {

DESCRIBE(GlobalDuckingSettings, FIELDS(enabled, volumeRatio, fadeInTime, fadeOutTime, fadeOutDelay))
DESCRIBE(SoundManagerConfigurationData::PoolSettings, FIELDS(ID, Size))
DESCRIBE(SoundManagerConfigurationData, FIELDS(Tags, SharedPoolSettings, globalDuckingSettings))
DESCRIBE(SoundManagerAssetsData::AssetPath, FIELDS(id, assetPath))
DESCRIBE(SoundManagerAssetsData, FIELDS(items, includesRecipes, exceptRecipes))
static const AssetKind soundManagerConfigurationDataKind{Tag<SoundManagerConfigurationData>()};
static const AssetKind soundManagerAssetsDataKind{Tag<SoundManagerAssetsData>()};

SoundManagerConfigurationData::SoundManagerConfigurationData(const String& path) {
    const AuthoredFile file = ReadContent(path);
    AssetReader(file).ReadInto(file.Root(), TypeOf<SoundManagerConfigurationData>(), this);
}

SoundManagerAssetsData::SoundManagerAssetsData(const String& path) {
    const AuthoredFile file = ReadContent(path);
    AssetReader(file).ReadInto(file.Root(), TypeOf<SoundManagerAssetsData>(), this);
    if (includesRecipes)
        for (const String& id : BlockLibrary::Sounds().Names("sound"))
            if (!exceptRecipes.Contains(id)) items.Add({id, "Sounds/" + id});
}

Map<String, String> SoundManagerAssetsData::ToMap() const {
    Map<String, String> paths;
    for (const auto& [id, assetPath] : items) paths.Add(id, assetPath);
    return paths;
}

} // namespace Kvd::SoundManager
