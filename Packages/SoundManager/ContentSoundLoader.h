#pragma once
#include "SoundManager/ISoundManagerLoader.h"

namespace Kvd::SoundManager::Internals {

// Loads from the content folder, and reports what can't be read. "Assets/Resources/A/B.asset" is the asset "A/B".
// A missing one is replaced as the content file "SoundManagerFallback" says, if there is one: it maps the last segment
// of a path to another path.
class ContentSoundLoader final : public ISoundManagerLoader {
public:
    void* Load(const Type& type, const String& path) override;
    Async<void*> LoadAsync(const Type& type, String path, CancellationToken token) override;
};

} // namespace Kvd::SoundManager::Internals
