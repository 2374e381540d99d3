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

static Async<void*> LoadNow(ContentSoundLoader& loader, const Type* type, String path, CancellationToken token) {
    token.ThrowIfCancellationRequested();
    co_return loader.Load(*type, path);
}

Async<void*> ContentSoundLoader::LoadAsync(const Type& type, String path, CancellationToken token) {
    return LoadNow(*this, &type, std::move(path), token);
}

} // namespace Kvd::SoundManager::Internals
