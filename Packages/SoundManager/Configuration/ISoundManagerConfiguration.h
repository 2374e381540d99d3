#pragma once
#include "SoundManager/Configuration/TagSet.h"
#include "Types/Map.h"
#include "Types/Type.h"

namespace Kvd::SoundManager {

// How other sounds are lowered while an important one plays. Times are in seconds.
struct GlobalDuckingSettings {
    bool enabled = false;
    float volumeRatio = 0.5f;
    float fadeInTime = 0, fadeOutTime = 0, fadeOutDelay = 0;
};
DESCRIBED(GlobalDuckingSettings)

struct ISoundManagerDuckingSettings {
    virtual ~ISoundManagerDuckingSettings() = default;
    virtual const GlobalDuckingSettings& GetGlobalDuckingSettings() const = 0;
};

// The sound manager's global settings, and the asset path of each sound id.
struct ISoundManagerConfiguration : ISoundManagerDuckingSettings {
    // Returns an absent string for an unknown id.
    virtual String GetConfigurationAssetPath(const String& id) const = 0;
    // Returns 0 for an unknown pool.
    virtual int32_t GetSharedPoolSize(const String& sharedPoolID) const = 0;
    virtual List<String> GetSharedPoolsList() const = 0;
    virtual TagSet GetAvailableTags() const = 0;

    // Adds a group of asset paths by sound id. Throws, and changes nothing, if the group or an id is already there.
    virtual void AddAssetSource(const String& id, Map<String, String> assets) = 0;
    virtual void RemoveAssetSource(const String& id) = 0;
};

} // namespace Kvd::SoundManager
