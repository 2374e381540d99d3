#include "Presentation/Vfx/VfxAssetProvider.h"

#include "Core/GameplayScopeEntry.h"
#include "Diagnostics/Log.h"
#include "Files/ContentFile.h"
#include "Files/Files.h"

namespace Kvd::Gameplay::VFXs {

void* VfxAssetProvider::LoadAsset(const Type& type, const String& path) {
    if (_missing.Contains(path)) return nullptr;
    if (_qualityType != EffectsQualityType::Fantastic && !_lowQualityNotExist.Contains(path)) {
        const String low = path + "_Low";
        // Asking the provider for a template that doesn't exist would log an error.
        if (Files::Exists(ContentFile(low + ".json")))
            if (void* asset = _assetProvider->LoadAsset(type, low)) return asset;
        _lowQualityNotExist.Add(path);
    }
    _missing.Add(path); // also when the load throws
    try {
        void* asset = _assetProvider->LoadAsset(type, path);
        if (asset) _missing.Remove(path);
        return asset;
    } catch (const IOException& error) {
        LOG(Error, "The effect {0} is missing: {1}", path, error.what());
        return nullptr;
    }
}

static const ::Gameplay::GameplayScopeEntry vfxAssetProviderRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<IVfxAssetProvider, VfxAssetProvider>(); });

} // namespace Kvd::Gameplay::VFXs
