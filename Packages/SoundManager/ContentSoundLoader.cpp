#include "SoundManager/ContentSoundLoader.h"

#include "Files/ContentFile.h"
#include "Files/Files.h"
#include "Scene/Application.h"
#include "Scene/AssetReader.h"
#include "Types/DescribeValues.h"

namespace Kvd::SoundManager::Internals {

// Returns the path of what replaces a missing asset; absent if nothing does.
static String ReplacementOf(const String& path) {
    if (!Files::Exists(ContentFile("SoundManagerFallback.json"))) return nullptr;
    const AuthoredFile file = ReadContent("SoundManagerFallback");
    const auto replacements = AuthoredReader(file).Read<Map<String, String>>(file.Root());
    const String* const found = replacements.Find(path.Substring(path.LastIndexOf("/") + 1));
    return found ? *found : nullptr;
}

void* ContentSoundLoader::Load(const Type& type, const String& path) {
    Assets& assets = Application::Get().GetAssets();
    const String name = path.Replace("Assets/Resources/", "").Replace("Assets/Content/", "").Replace(".asset", "");
    void* asset = nullptr;
    Guard([&] {
        try {
            asset = assets.Load(type, name);
        } catch (const Exception&) {
            const String replacement = ReplacementOf(name);
            if (replacement.IsNull()) throw;
            asset = assets.Load(type, replacement);
        }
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
