#pragma once
#include "Streams/ReactiveProperty.h"
#include "Types/List.h"
#include "Types/Type.h"

namespace Engine {

// How much work the renderer may spend on polish. The game's quality presets write it; it applies from the next frame.
struct RenderQuality {
    static constexpr int32_t MostLights = 8;

    String name;
    String pipeline; // the path of its RenderPipelineAsset; without one, the forward renderer draws

    int32_t lightCount = 2; // lights that are computed in every frame, the most important ones first
    bool hasPixelLights = false;
    bool hasShadowMap = false; // for figures, beside their blobs
    bool isGraded = false;     // one full-screen pass smooths edges and darkens the corners
    bool hasBloom = false;     // that pass also adds bloom and grades colours

    // Figures are ranked by their size on screen: so many have near detail, at least middle detail, and ink.
    int32_t nearFigures = 6, middleFigures = 20, inkedFigures = 20;
    float nearSceneryDistance = 18; // in metres; scenery beyond it has less detail

    static RenderQuality& Current();
};
DESCRIBED(RenderQuality)

// The engine's quality levels, from the content file Rendering/QualityLevels: a list of RenderQuality.
namespace QualityLevels {

List<RenderQuality> All();
// Makes a level the current quality. The index is clamped to those that exist.
void SetLevel(int32_t index);
// Like SetLevel, but the current level stays until a software renderer has compiled the shaders of the other.
void ChangeLevel(int32_t index);
// The index of the level that was set last; -1 before any.
const ReadOnlyReactiveProperty<int32_t>& Level();

// Pipelines leave out what is too costly for this level of detail.
inline int32_t maximumShaderLod = 800;
// How many of the largest mipmaps of each texture are skipped.
inline int32_t masterTextureLimit = 0;
inline bool isAnisotropic = false;
// Cameras that draw to the screen use this fraction of its width and height, from 0.25 to 1. The UI keeps full size.
inline float resolutionScalingFixedDPIFactor = 1;

} // namespace QualityLevels

} // namespace Engine
