#pragma once
#include "SoundManager/ISoundManagerLoader.h"

namespace Kvd::SoundManager::Internals {

// Loads from the content folder, and reports what can't be read. "Assets/Resources/A/B.asset" is the asset "A/B".
class ContentSoundLoader final : public ISoundManagerLoader {
public:
    void* Load(const Type& type, const String& path) override;
    Async<void*> LoadAsync(const Type& type, String path, CancellationToken token) override;
};

} // namespace Kvd::SoundManager::Internals
