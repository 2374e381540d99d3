#include "Helion/Frame/PipelineConfig.h"

#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "Types/Describe.h"

namespace Kvd::Helion {

DESCRIBE(CascadeSettings, FIELDS(borderNormalized))
DESCRIBE(ShadowConfig::LightSourceData, FIELDS(directDynamic, spotDynamic, pointDynamic))
DESCRIBE(ShadowConfig::StaticShadowSettings, FIELDS(depthBias, normalBias))
DESCRIBE(ShadowConfig, FIELDS(shadowMapAtlasSize, cascadesCount, staticShadowMapSize, casterLayers, shadowStrength)
                           FIELDS(pcfCoreDynamic, pcfCoreStatic, maxShadowDistance, depthBias, staticShadowSettings,
                               useShadowFiltering, useStaticShadow) FIELDS(useAllGeometryForDynamicShadow))
DESCRIBE(RenderPassesConfiguration::Pass,
    FIELDS(name, isEnabled, cameraPassId, layerMask, clearFlags, queueType) FIELDS(copyDepthAfter, renderPostProcess,
        steps, floorMirrorStrength, runsFeatures, overrideMaterial, useStencil, stencilSettings, renderVolumetric)
        FIELDS(useDifferentProjection, differentFarClipPlane, differentNearClipPlane, differentFOV))
DESCRIBE(RenderPassesConfiguration, FIELDS(passes))
DESCRIBE(SceneEnvironment, FIELDS(ambientColor, reflectionIntensity, customReflection, skybox))
DESCRIBE(
    PipelineConfig, FIELDS(backBufferScaleX, backBufferScaleY, cookieTextureAtlasSize, useShadows, useUniformLights,
                        lightsWithOcclusion) FIELDS(postProcessShader, postProcessComposerShader, blueNoiseTexture,
                        defaultCascadeSettings, shadowConfig) FIELDS(postProcessAsset, renderPassesAsset, environment))
DESCRIBE(CameraInfo, BASE(Component) FIELDS(renderPassId, cascadeSettings, cameraWithShadows, useShadowFromOtherCamera)
                         FIELDS(cameraUI, renderPostProcess, copyDepthAfter, useStencil, stencilSettings))
DESCRIBE(LocalRenderSettings, BASE(Component) FIELDS(color, extent, postProcessConfigAsset))

std::shared_ptr<PipelineConfig> PipelineConfig::Load(const String& path) {
    const AuthoredFile file = ReadContent(path);
    const auto config = std::make_shared<PipelineConfig>();
    AssetReader(file).ReadInto(file.Root(), TypeOf<PipelineConfig>(), config.get());
    config->Validate();
    return config;
}

void PipelineConfig::Validate() {
    ShadowConfig& shadows = shadowConfig;
    for (float* scale : {&backBufferScaleX, &backBufferScaleY}) *scale = std::max(*scale, 0.1f);
    for (int32_t* size : {&cookieTextureAtlasSize, &shadows.shadowMapAtlasSize, &shadows.staticShadowMapSize})
        *size = std::max(*size, 1);
    shadows.cascadesCount = std::clamp(shadows.cascadesCount, 1, 4);
    shadows.shadowStrength = std::clamp(shadows.shadowStrength, 0.0f, 1.0f);
    for (float* core : {&shadows.pcfCoreDynamic, &shadows.pcfCoreStatic}) *core = std::clamp(*core, 0.0f, 10.0f);
    shadows.maxShadowDistance = std::max(shadows.maxShadowDistance, 0.0f);
    auto& [direct, spot, point] = shadows.depthBias;
    for (float* bias : {&direct, &spot, &point}) *bias = std::clamp(*bias, 0.001f, 0.1f);
}

} // namespace Kvd::Helion
