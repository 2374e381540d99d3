#pragma once
#include "Core/Vfx/IVfxAssetProvider.h"
#include "Types/Set.h"
#include "Utils/Rendering/EffectsQuality.h"

namespace Kvd::Gameplay::VFXs {

// Loads the templates of effects. Below the highest effects quality it prefers a cheaper variant, whose name ends in
// "_Low". A missing effect is reported once.
class VfxAssetProvider final : public IVfxAssetProvider {
public:
    explicit VfxAssetProvider(std::shared_ptr<Features::DLC::Providers::IAssetProvider> assetProvider)
        : _assetProvider(std::move(assetProvider)) {}

    using IVfxAssetProvider::LoadAsset;
    void* LoadAsset(const Type& type, const String& path) override;

private:
    const std::shared_ptr<IAssetProvider> _assetProvider;
    const EffectsQualityType _qualityType = Qel::Graphics::currentEffectsQuality;
    Set<String> _lowQualityNotExist, _missing;
};

} // namespace Kvd::Gameplay::VFXs
