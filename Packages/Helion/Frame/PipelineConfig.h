#pragma once
#include "Helion/Frame/RenderContext.h"
#include "Helion/PostProcess/PostProcessConfiguration.h"

namespace Kvd::Helion {

struct CascadeSettings {
    Vector3 borderNormalized = {
        0.1f, 0.2f, 0.5f}; // where the first three cascades end, as parts of the shadow distance
};
DESCRIBED(CascadeSettings)

// Sizes are in pixels, distances in metres.
struct ShadowConfig {
    struct LightSourceData {
        float directDynamic = 0.005f, spotDynamic = 0.001f, pointDynamic = 0.001f;
    };
    struct StaticShadowSettings {
        float depthBias = 0.001f, normalBias = 0.001f;
    };

    int32_t shadowMapAtlasSize = 1024, cascadesCount = 4, staticShadowMapSize = 1024;
    int32_t casterLayers = -1; // a bit for each layer whose objects cast shadows
    float shadowStrength = 1, pcfCoreDynamic = 2, pcfCoreStatic = 2, maxShadowDistance = 30;
    LightSourceData depthBias;
    StaticShadowSettings staticShadowSettings;
    bool useShadowFiltering = false, useStaticShadow = false, useAllGeometryForDynamicShadow = false;
};
DESCRIBED(ShadowConfig)
DESCRIBED(ShadowConfig::LightSourceData)
DESCRIBED(ShadowConfig::StaticShadowSettings)

// The passes in drawing order. Each is drawn by the camera whose CameraInfo has its `cameraPassId`.
struct RenderPassesConfiguration {
    // The `cameraPassId` of passes that draw each camera that no other pass names.
    static constexpr int32_t AllOtherCameras = -1;

    struct Pass {
        String name;
        bool isEnabled = false;
        int32_t cameraPassId = 0, layerMask = -1;
        ClearMode clearFlags = ClearMode::Nothing;
        RenderQueueType queueType = RenderQueueType::Opaque;
        bool copyDepthAfter = false, renderPostProcess = false;
        List<PostProcessConfiguration::Step::Type> steps =
            nullptr;                   // of the post-processing that it runs; absent for all
        float floorMirrorStrength = 0; // from 0 to 1: how much of the scene polished floors reflect
        bool runsFeatures = false;     // those of the forward renderer: outlines, hands
        Handle<Material> overrideMaterial;
        bool useStencil = false; // for its volumes
        StencilState stencilSettings;
        bool renderVolumetric = false, useDifferentProjection = false;
        float differentFarClipPlane = 0, differentNearClipPlane = 0, differentFOV = 0;
    };

    List<Pass> passes;
};
DESCRIBED(RenderPassesConfiguration)
DESCRIBED(RenderPassesConfiguration::Pass)

// What surrounds the scene.
struct SceneEnvironment {
    Color ambientColor{0.2f, 0.2f, 0.25f};
    float reflectionIntensity = 1;
    Handle<Texture> customReflection;
    Handle<Material> skybox; // drawn on a screen triangle; without one, the camera's background colour
};
DESCRIBED(SceneEnvironment)

struct PipelineConfig {
    float backBufferScaleX = 1, backBufferScaleY = 1; // of the screen's size
    int32_t cookieTextureAtlasSize = 1024;
    bool useShadows = true, useUniformLights = true;
    // The ambient occlusion step also lights the opaque picture, for a quarter of the pixels. Otherwise materials do.
    bool lightsWithOcclusion = false;
    Handle<Shader> postProcessShader, postProcessComposerShader;
    Handle<Texture> blueNoiseTexture;
    CascadeSettings defaultCascadeSettings;
    ShadowConfig shadowConfig;
    std::optional<PostProcessConfiguration> postProcessAsset;
    RenderPassesConfiguration renderPassesAsset;
    SceneEnvironment environment;

    // Reads a content file of these members, and validates it.
    static std::shared_ptr<PipelineConfig> Load(const String& path);
    // Clamps every value to its range.
    void Validate();
};
DESCRIBED(PipelineConfig)

// How the pipeline treats the camera on its object.
class CameraInfo final : public Component {
public:
    int32_t renderPassId = -1;
    std::optional<CascadeSettings> cascadeSettings;
    Handle<Camera> cameraWithShadows;
    bool useShadowFromOtherCamera = false, cameraUI = false, renderPostProcess = false, copyDepthAfter = false;
    bool useStencil = false;
    StencilState stencilSettings;
};
DESCRIBED(CameraInfo)

// Marks a box of the scene with post-processing steps of its own. The frame does not read it. Not used by the game.
class LocalRenderSettings final : public Component {
public:
    Color color{0, 1, 1, 1};
    Vector3 extent = {1, 1, 1};
    PostProcessConfiguration postProcessConfigAsset;

private:
    void OnDestroy() override { postProcessConfigAsset.Clear(); }
};
DESCRIBED(LocalRenderSettings)

} // namespace Kvd::Helion
