#include "Helion/PipelineBase.h"

#include "Helion/Frame/ShaderConstants.h"
#include "Helion/Lights/LightsAndShadows.h"
#include "Helion/Lights/UniformLightsAndShadows.h"
#include "Input/Input.h"
#include "Render/FinishPass.h"
#include "Render/ForwardRenderer.h"
#include "Render/PostProcessVolume.h"
#include "Scene/SceneObject.h"

namespace Kvd::Helion {

namespace {

std::unique_ptr<ILightsAndShadows> MakeLightsStage(const PipelineConfig& config) {
    if (!config.useUniformLights)
        return std::make_unique<LightsAndShadows>(config.shadowConfig, config.cookieTextureAtlasSize);
    return std::make_unique<UniformLightsAndShadows>(config.shadowConfig, config.cookieTextureAtlasSize);
}

Vector2Int ScreenSize() { return {std::max(Input::Get().screen.width, 1), std::max(Input::Get().screen.height, 1)}; }

// A camera that no pass names is drawn like a pass of all queues and layers.
RenderPassesConfiguration::Pass StackingPassOf(const Camera& camera, const CameraInfo& info) {
    return {.name = camera.Object().name,
        .clearFlags = camera.clearMode,
        .queueType = RenderQueueType::All,
        .copyDepthAfter = info.copyDepthAfter,
        .renderPostProcess = info.renderPostProcess,
        .useStencil = info.useStencil,
        .stencilSettings = info.stencilSettings,
        .renderVolumetric = true};
}

} // namespace

PipelineBase::PipelineBase(std::shared_ptr<PipelineConfig> configuration)
    : config(std::move(configuration)), _noise(config->blueNoiseTexture), _lightsAndShadows(MakeLightsStage(*config)),
      _postProcess(_rtCache, _noise, *config), _volumetric(_rtCache, _postProcess), _air(_rtCache, _postProcess),
      _floorMirror(_rtCache, _postProcess),
      _discarding(discardStaticShadowMap().Subscribe([this] { _lightsAndShadows->ResetStaticShadowMap(); })) {}

PipelineBase::~PipelineBase() {
    if (config->postProcessAsset) config->postProcessAsset->Clear();
}

const Subject<>& PipelineBase::discardStaticShadowMap() {
    static const Subject<> event;
    return event;
}

Areas PipelineBase::Render(RenderDevice& device, std::span<Camera* const> cameras) {
    // Pictures within the UI are the same in every quality.
    std::vector<Camera*> toTextures, toScreen;
    for (Camera* camera : cameras) (camera->DrawsOnScreen() ? toScreen : toTextures).push_back(camera);
    if (!toTextures.empty()) ForwardRenderer::Standard().Render(device, toTextures);

    // Also without a camera, while shaders are compiled ahead of time.
    RenderContext context(device);
    SetUpQuality(context.commands);
    _lightsAndShadows->SetupAmbient(context, config->environment);
    context.Submit();
    _postProcess.SetScreenSize(ScreenSize());
    if (!toScreen.empty())
        RenderCameras(context, toScreen);
    else if (!_isWarmedUp)
        WarmUp(context);
    _isWarmedUp = true;
    const Vector2Int size = ScreenSize();
    return toScreen.empty() ? Areas() : Areas({0, 0, float(size.x), float(size.y)}); // the air always moves
}

void PipelineBase::WarmUp(RenderContext& context) {
    SceneObject object("WarmUp");
    Camera* camera = &object.AddComponent<Camera>();
    camera->cullingMask = 0;
    for (const float focusDistance : {0.0f, 1.0f}) { // the composer has a program for each
        camera->focusDistance = focusDistance;
        RenderCameras(context, {&camera, 1});
    }
}

void PipelineBase::RenderCameras(RenderContext& context, std::span<Camera* const> cameras) {
    CollectCameras(cameras);
    DefineVisibility();
    if (config->useShadows) {
        _lightsAndShadows->CalculateShadows();
        _lightsAndShadows->RenderShadowMap(context);
        context.Submit();
    }
    _noise.SetupNoiseTextures(context, NoiseType::Blue);
    RenderGame(context);
    context.Submit();
    _activeCameras.clear();
}

void PipelineBase::SetUpQuality(CommandBuffer& commands) {
    const auto set = [&](const char* keyword, bool isOn) { commands.Add(CommandBuffer::SetKeyword{keyword, isOn}); };
    set(ShaderConstants::UNIFORM_LIGHTS, config->useUniformLights);
    set(ShaderConstants::LIGHTS_WITH_OCCLUSION, config->lightsWithOcclusion);
    set(ShaderConstants::SHADOW_FILTERING_KEYWORD, config->shadowConfig.useShadowFiltering);
    set(ShaderConstants::KEYWORD_RECEIVE_SHADOWS, config->useShadows);
}

std::vector<std::string_view> PipelineBase::PassTags() const {
    return {ShaderConstants::REGULAR_SHADER_TAG_ID, ShaderConstants::AIR_SHADER_TAG_ID, ForwardTag, UnlitTag,
        ShadowCasterTag};
}

void PipelineBase::CollectCameras(std::span<Camera* const> cameras) {
    static const CameraInfo defaults;
    _activeCameras.clear();
    for (Camera* camera : cameras) {
        const CameraInfo* info = camera->Object().GetComponent<CameraInfo>();
        _activeCameras.push_back({camera, info ? info : &defaults});
    }
    std::ranges::stable_sort(_activeCameras, {}, [](const CameraData& data) { return data.camera->depth; });
}

void PipelineBase::DefineVisibility() {
    _lightsAndShadows->Clear();
    for (auto& [camera, info, cullingResults, isRenderPass] : _activeCameras) {
        if (!(camera->farClipPlane > camera->nearClipPlane)) continue; // it has no frustum
        cullingResults = std::make_unique<CullingResults>(*camera,
            ViewOptions{.litTag = ShaderConstants::REGULAR_SHADER_TAG_ID, .hasRoomLights = config->useUniformLights});
        if (config->useShadows && !info->useShadowFromOtherCamera)
            _lightsAndShadows->CollectShadows(
                *camera, info->cascadeSettings.value_or(config->defaultCascadeSettings), *cullingResults);
    }
}

void PipelineBase::RenderGame(RenderContext& context) {
    context.SetGlobal("volumeGrading", PostProcessVolume::Blend());
    // A room sets its own.
    context.SetGlobal("roomGrading", Vector4{1, 1, 1});
    context.SetGlobal("roomFilter", Vector4{1, 1, 1});
    for (const Pass& pass : config->renderPassesAsset.passes) {
        if (!pass.isEnabled || pass.cameraPassId == RenderPassesConfiguration::AllOtherCameras) continue;
        for (CameraData& data : _activeCameras) {
            if (data.info->renderPassId != pass.cameraPassId) continue;
            data.isRenderPass = true;
            RenderPass(context, data, pass);
        }
    }
    auto stackingLeft = std::ranges::count(_activeCameras, false, &CameraData::isRenderPass);
    for (const CameraData& data : _activeCameras) {
        if (data.isRenderPass) continue;
        stackingLeft--;
        if (data.info->cameraUI)
            RenderUICamera(context, data, stackingLeft == 0);
        else
            RenderStackingCamera(context, data);
    }
    _postProcess.Present(context);
}

void PipelineBase::RenderStackingCamera(RenderContext& context, const CameraData& data) {
    bool hasPasses = false;
    for (const Pass& pass : config->renderPassesAsset.passes) {
        if (!pass.isEnabled || pass.cameraPassId != RenderPassesConfiguration::AllOtherCameras) continue;
        hasPasses = true;
        RenderPass(context, data, pass);
    }
    if (!hasPasses) RenderPass(context, data, StackingPassOf(*data.camera, *data.info));
}

void PipelineBase::RenderPass(RenderContext& context, const CameraData& data, const Pass& pass) {
    context.SetGlobal("_floorMirrorStrength", pass.floorMirrorStrength);
    if (pass.floorMirrorStrength > 0 && data.cullingResults)
        _floorMirror.Render(context, *data.camera, *data.cullingResults, pass.layerMask);
    RenderGeometry(context, data, pass);
    Finish(context, data, pass);
    _floorMirror.Release();
}

void PipelineBase::Finish(RenderContext& context, const CameraData& data, const Pass& pass) {
    if (pass.copyDepthAfter) _postProcess.SaveDepth(context, *data.camera);
    if (pass.renderPostProcess && config->postProcessAsset)
        _postProcess.Process(context, config->postProcessAsset->EnabledSteps(pass.steps), *data.camera);
    context.Submit();
}

void PipelineBase::RenderGeometry(RenderContext& context, const CameraData& data, const Pass& pass) {
    const Camera& camera = *data.camera;
    const ProfilingScope scope(context, pass.name);
    const bool isOwn = pass.useDifferentProjection;
    const float near = isOwn ? pass.differentNearClipPlane : camera.nearClipPlane;
    const float far = isOwn ? pass.differentFarClipPlane : camera.farClipPlane;
    if (config->useShadows && config->lightsWithOcclusion && data.cullingResults &&
        pass.queueType != RenderQueueType::Transparent)
        ForwardRenderer::Standard().DrawFigureShadows(context.commands, *data.cullingResults);
    context.commands.Add(CommandBuffer::SetCamera{camera.View(),
        isOwn ? Matrix::Perspective(pass.differentFOV, camera.Aspect(), near, far) : camera.Projection()});
    _postProcess.SetZBufferParams(CalcZBufferParams(near, far));
    _postProcess.SetBackRT(context, false);
    _noise.SetupNoiseParams(context, camera.PixelSize());
    ClearingPhase(context, camera, pass.clearFlags);
    if (!data.cullingResults) return;

    const CullingResults& visible = *data.cullingResults;
    for (const auto& [name, value] : visible.globals) context.SetGlobal(name, value);
    const Camera* cameraWithShadows =
        data.info->useShadowFromOtherCamera ? data.info->cameraWithShadows.Get() : &camera;
    _lightsAndShadows->SetupLights(context, cameraWithShadows, visible);
    const auto runFeatures = [&](RenderPassEvent event) {
        if (pass.runsFeatures) ForwardRenderer::Standard().RunFeatures(context.commands, event, camera, visible);
    };
    for (const auto& [queue, event] : {std::pair(RenderQueueType::Opaque, RenderPassEvent::BeforeOpaques),
             {RenderQueueType::Transparent, RenderPassEvent::BeforeTransparents}}) {
        if (pass.queueType != queue && pass.queueType != RenderQueueType::All) continue;
        runFeatures(event);
        if (queue == RenderQueueType::Transparent) _air.Render(context, camera, visible, pass.layerMask);
        context.DrawAll(visible, queue, pass.overrideMaterial.Get(), pass.layerMask);
    }
    if (pass.queueType == RenderQueueType::Opaque) return;
    if (pass.renderVolumetric)
        _volumetric.Render(context, camera, visible,
            pass.useStencil ? std::optional(pass.stencilSettings) : std::nullopt, pass.layerMask);
    runFeatures(RenderPassEvent::AfterTransparents);
}

void PipelineBase::RenderUICamera(RenderContext& context, const CameraData& data, bool isLast) {
    const Camera& camera = *data.camera;
    const ProfilingScope scope(context, camera.Object().name);
    if (!_postProcess.wasRenderTargetSet())
        _postProcess.SetBackRT(context, camera);
    else if (isLast)
        _postProcess.Present(context);
    else
        _postProcess.SetBackRT(context, true);
    context.commands.Add(CommandBuffer::SetCamera{camera.View(), camera.Projection()});
    ClearingPhase(context, camera, camera.clearMode);
    if (data.cullingResults)
        data.cullingResults->Draw(context.commands, DrawSettings::Transparent(UnlitTag, camera.cullingMask));
    Finish(context, data, StackingPassOf(camera, *data.info));
}

void PipelineBase::ClearingPhase(RenderContext& context, const Camera& camera, ClearMode mode) const {
    if (mode < ClearMode::Skybox || mode > ClearMode::Depth) return;
    Material* skybox = mode == ClearMode::Skybox ? config->environment.skybox.Get() : nullptr;
    const bool isSolid = mode != ClearMode::Depth && !skybox;
    context.commands.Add(CommandBuffer::Clear{isSolid ? std::optional(camera.backgroundColor) : std::nullopt, 1});
    if (skybox) context.commands.Add(CommandBuffer::DrawMesh{&ScreenTriangle(), skybox});
}

} // namespace Kvd::Helion
