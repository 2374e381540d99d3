#include "SoundManager/Configuration/SoundManagerConfiguration.h"

namespace Kvd::SoundManager {

SoundManagerConfiguration::SoundManagerConfiguration(const SoundManagerConfigurationData& settings)
    : _tags(settings.Tags), _pools(settings.SharedPoolSettings.Clone()), _ducking(settings.globalDuckingSettings) {
    if (_pools.IsEmpty()) _pools.Add({});
}

String SoundManagerConfiguration::GetConfigurationAssetPath(const String& id) const {
    const String* path = _assets.Find(id);
    return path ? *path : nullptr;
}

int32_t SoundManagerConfiguration::GetSharedPoolSize(const String& sharedPoolID) const {
    const auto* pool = std::ranges::find(_pools, sharedPoolID, &SoundManagerConfigurationData::PoolSettings::ID);
    return pool == _pools.end() ? 0 : pool->Size;
}

List<String> SoundManagerConfiguration::GetSharedPoolsList() const {
    List<String> ids;
    for (const auto& pool : _pools) ids.Add(pool.ID);
    return ids;
}

void SoundManagerConfiguration::AddAssetSource(const String& id, Map<String, String> assets) {
    Map<String, String> merged = _assets.Clone();
    for (const auto& [sound, path] : assets) merged.Add(sound, path);
    _groups.Add(id, std::move(assets));
    _assets = std::move(merged);
}

void SoundManagerConfiguration::RemoveAssetSource(const String& id) {
    if (const auto* group = _groups.Find(id))
        for (const auto& [sound, path] : *group) _assets.Remove(sound);
    _groups.Remove(id);
}

std::shared_ptr<ISoundManagerConfiguration> SoundManagerConfigurationFactory::Create() {
    const auto* settings = _assetLoader->Load<SoundManagerConfigurationData>(SoundManagerConst::CONFIG_DATA_PATH);
    const auto* assets = _assetLoader->Load<SoundManagerAssetsData>(_resourceAssetsDataPath);
    if (!assets) throw IOException("SoundManagerAssets not found: " + _resourceAssetsDataPath);
    if (!settings) throw IOException(String("The sound settings are missing: ") + SoundManagerConst::CONFIG_DATA_PATH);
    auto configuration = std::make_shared<SoundManagerConfiguration>(*settings);
    configuration->AddAssetSource("root", assets->ToMap());
    return configuration;
}

} // namespace Kvd::SoundManager
