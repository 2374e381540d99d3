#pragma once
#include "Records/Forward.h"

namespace Portable::Reference {

enum class MapOptions : int32_t { None, Tutorial = 2, Test };

struct MapRef : EntityRef {
    Ref<AmbientSfxSetRef> ambientSfxSetRef;
    String backgroundEveningScene;
    String backgroundFogScene;
    String backgroundMorningScene;
    String backgroundNightScene;
    String backgroundRainScene;
    String backgroundScene;
    List<String> botSkinTags;
    String displayName;
    bool flashlightDisabled = false;
    String levelGeneratorConfigName;
    MapOptions mapOptions{};
    String sceneName;
    String snapshot;
};

struct AmbientSfxSetRef : EntityRef {
    SoundAssetId ambientSfx;
    SoundAssetId dayAmbientSfx;
    SoundAssetId eveningAmbientSfx;
    SoundAssetId fogAmbientSfx;
    SoundAssetId morningAmbientSfx;
    SoundAssetId nightAmbientSfx;
    SoundAssetId rainAmbientSfx;
};

} // namespace Portable::Reference

namespace Portable::Reference::Gameplay {

struct PrewarmAssetRef : EntityRef {
    String assetPath;
    int32_t instancesAmount = 0;
};

} // namespace Portable::Reference::Gameplay
