#pragma once
#include "SoundManager/ISoundManager.h"
#include "Types/Map.h"

namespace Kvd::SoundManager::Internals {

class AudioSourcePool;

// Plays the sounds in the lasting scene, so that they outlive the one that they began in.
class SoundManagerImplementation final : public ISoundManager {
public:
    // The paths of the sounds' configurations by their ids.
    explicit SoundManagerImplementation(Map<String, String> assetPaths) : _assetPaths(std::move(assetPaths)) {}

    std::shared_ptr<ISoundEffect> GetEffect(String id) override;
    Async<std::shared_ptr<ISoundEffectInstance>> GetEffectInstanceAsync(String id, CancellationToken token) override;

private:
    std::shared_ptr<AudioSourcePool> FindPool(const String& id);

    const Map<String, String> _assetPaths;
    Map<String, std::shared_ptr<AudioSourcePool>> _pools; // by the sounds' ids
};

} // namespace Kvd::SoundManager::Internals
