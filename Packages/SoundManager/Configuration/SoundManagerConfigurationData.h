#pragma once
#include "SoundManager/Configuration/ISoundManagerConfiguration.h"
#include "Types/Handle.h"

namespace Kvd::SoundManager {

struct SoundManagerConst {
    static constexpr const char* CONFIG_DATA_PATH = "Assets/Resources/Conf/SoundManager/Config.asset";
};

// The global settings. From the content folder: a file of these members.
struct SoundManagerConfigurationData final : EngineObject {
    struct PoolSettings {
        String ID = "Default";
        int32_t Size = 1; // how many audio sources it has
    };

    explicit SoundManagerConfigurationData(const String& path);
    SoundManagerConfigurationData() = default;

    List<String> Tags = {"sound", "music"};
    List<PoolSettings> SharedPoolSettings;
    GlobalDuckingSettings globalDuckingSettings;
};
DESCRIBED(SoundManagerConfigurationData)
DESCRIBED(SoundManagerConfigurationData::PoolSettings)

// Sound ids with the paths of their configurations. From the content folder: a file of these members.
struct SoundManagerAssetsData final : EngineObject {
    struct AssetPath {
        String id, assetPath;
    };

    explicit SoundManagerAssetsData(const String& path);
    SoundManagerAssetsData() = default;

    List<AssetPath> items;
    bool includesRecipes = false; // adds an item for each recipe in Content/Sounds when it is read
    List<String> exceptRecipes;   // which another list has

    // Throws if an id repeats.
    Map<String, String> ToMap() const;
};
DESCRIBED(SoundManagerAssetsData)
DESCRIBED(SoundManagerAssetsData::AssetPath)

} // namespace Kvd::SoundManager
