#include "SoundManager/ContentSoundLoader.h"

#include "Scene/Application.h"

namespace Kvd::SoundManager::Internals {

void* ContentSoundLoader::Load(const Type& type, const String& path) {
    void* asset = nullptr;
    Guard([&] {
        asset = Application::Get().GetAssets().Load(
            type, path.Replace("Assets/Resources/", "").Replace("Assets/Content/", "").Replace(".asset", ""));
    });
    return asset;
}

Async<void*> ContentSoundLoader::LoadAsync(const Type& type, String path, CancellationToken token) {
    token.ThrowIfCancellationRequested();
    co_return Load(type, path);
}

} // namespace Kvd::SoundManager::Internals
