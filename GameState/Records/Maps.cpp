/*
 * Describes maps, their sets of ambient sounds, and the assets to be copied ahead of a match.
 */
#include "Records/Maps.h"

#include "Types/Describe.h"

namespace Portable::Reference {

// The place in this list is not the value: the enum sets Tutorial to 2, which makes Test 3 and
// leaves 1 without a name.
DESCRIBE(MapOptions, VALUES(None, Tutorial, Test))

DESCRIBE(MapRef, BASE(EntityRef) FIELDS(ambientSfxSetRef, backgroundEveningScene, backgroundFogScene,
                     backgroundMorningScene, backgroundNightScene, backgroundRainScene, backgroundScene, botSkinTags,
                     displayName, flashlightDisabled, levelGeneratorConfigName, mapOptions, sceneName, snapshot))
DESCRIBE(AmbientSfxSetRef, BASE(EntityRef) FIELDS(ambientSfx, dayAmbientSfx, eveningAmbientSfx, fogAmbientSfx,
                               morningAmbientSfx, nightAmbientSfx, rainAmbientSfx))

} // namespace Portable::Reference

namespace Portable::Reference::Gameplay {

DESCRIBE(PrewarmAssetRef, BASE(EntityRef) FIELDS(assetPath, instancesAmount))

} // namespace Portable::Reference::Gameplay
