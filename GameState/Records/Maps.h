#pragma once
#include "Records/Forward/Rooms.h"

namespace Portable::Reference {

enum class MapOptions : int32_t { None, Tutorial = 2, Test };

// Where rooms are played.
struct MapRef : EntityRef {
    Ref<AmbientSfxSetRef> ambientSfxSetRef;
    String backgroundEveningScene;
    String backgroundFogScene;
    String backgroundMorningScene;
    String backgroundNightScene;
    String backgroundRainScene;
    String backgroundScene;   // by day
    List<String> botSkinTags; // bots come in skins with these tags only, if there are any
    String displayName;
    bool flashlightDisabled = false;
    String levelGeneratorConfigName;
    MapOptions mapOptions{};
    String sceneName; // empty: the background for the weather and time of day
    String snapshot;  // names what the level is built from
};

// The sounds of a map.
struct AmbientSfxSetRef : EntityRef {
    SoundAssetId ambientSfx; // always heard; the others come on top by weather and time of day
    SoundAssetId dayAmbientSfx;
    SoundAssetId eveningAmbientSfx;
    SoundAssetId fogAmbientSfx;
    SoundAssetId morningAmbientSfx;
    SoundAssetId nightAmbientSfx;
    SoundAssetId rainAmbientSfx;
};

} // namespace Portable::Reference

namespace Portable::Reference::Gameplay {

// Copies that are made before a match begins.
struct PrewarmAssetRef : EntityRef {
    String assetPath;
    int32_t instancesAmount = 0;
};

} // namespace Portable::Reference::Gameplay
