#pragma once
#include "SoundManager/Configuration/SoundManagerConfigurationData.h"
#include "SoundManager/ISoundManagerLoader.h"

namespace Kvd::SoundManager {

class SoundManagerConfiguration final : public ISoundManagerConfiguration {
public:
    // Copies the settings. Without shared pools they get the default one.
    explicit SoundManagerConfiguration(const SoundManagerConfigurationData& settings);

    String GetConfigurationAssetPath(const String& id) const override;
    int32_t GetSharedPoolSize(const String& sharedPoolID) const override;
    List<String> GetSharedPoolsList() const override;
    TagSet GetAvailableTags() const override { return _tags; }
    void AddAssetSource(const String& id, Map<String, String> assets) override;
    void RemoveAssetSource(const String& id) override;
    const GlobalDuckingSettings& GetGlobalDuckingSettings() const override { return _ducking; }

private:
    const TagSet _tags;
    List<SoundManagerConfigurationData::PoolSettings> _pools;
    const GlobalDuckingSettings _ducking;
    Map<String, Map<String, String>> _groups;
    Map<String, String> _assets; // of all groups
};

struct ISoundManagerConfigurationFactory {
    virtual ~ISoundManagerConfigurationFactory() = default;
    virtual std::shared_ptr<ISoundManagerConfiguration> Create() = 0;
};

// Loads the global settings, and an asset list as the group "root".
class SoundManagerConfigurationFactory final : public ISoundManagerConfigurationFactory {
public:
    SoundManagerConfigurationFactory(
        std::shared_ptr<Internals::ISoundManagerLoader> assetLoader, String resourceAssetsDataPath)
        : _assetLoader(std::move(assetLoader)), _resourceAssetsDataPath(std::move(resourceAssetsDataPath)) {}

    // Throws an IOException if either asset is missing.
    std::shared_ptr<ISoundManagerConfiguration> Create() override;

private:
    const std::shared_ptr<Internals::ISoundManagerLoader> _assetLoader;
    const String _resourceAssetsDataPath;
};

} // namespace Kvd::SoundManager
