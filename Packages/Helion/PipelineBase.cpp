#include "Helion/PipelineBase.h"

#include "Helion/Frame/ShaderConstants.h"
#include "Helion/Lights/LightsAndShadows.h"
#include "Helion/Lights/UniformLightsAndShadows.h"
#include "Input/Input.h"
#include "Render/FinishPass.h"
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
        .useStencil = info.useStencil,
        .stencilSettings = info.stencilSettings,
        .renderVolumetric = true};
}

} // namespace

PipelineBase::PipelineBase(std::shared_ptr<PipelineConfig> configuration)
    : config(std::move(configuration)), _noise(config->blueNoiseTexture), _lightsAndShadows(MakeLightsStage(*config)),
      _postProcess(_rtCache, _noise, *config, ScreenSize()), _volumetric(_rtCache, _postProcess),
      _discarding(discardStaticShadowMap().Subscribe([this] { _lightsAndShadows->ResetStaticShadowMap(); })) {}

PipelineBase::~PipelineBase() {
    if (config->postProcessAsset) config->postProcessAsset->Clear();
}

const Subject<>& PipelineBase::discardStaticShadowMap() {
    static const Subject<> event;
    return event;
}

void PipelineBase::Render(RenderDevice& device, std::span<Camera* const> cameras) {
    if (cameras.empty()) return;
    RenderContext context(device);
    context.SetKeyword(ShaderConstants::SHADOW_FILTERING_KEYWORD, config->shadowConfig.useShadowFiltering);
    context.SetKeyword(ShaderConstants::KEYWORD_RECEIVE_SHADOWS, config->useShadows);
    CollectCameras(cameras);
    DefineVisibility();
    if (config->useShadows) {
        _lightsAndShadows->CalculateShadows();
        _lightsAndShadows->RenderShadowMap(context);
        context.Submit();
    }
    _noise.SetupNoiseTextures(context, NoiseType::Blue);
    _lightsAndShadows->SetupAmbient(context, config->environment);
    RenderGame(context);
    context.Submit();
    _activeCameras.clear();
}

void PipelineBase::CollectCameras(std::span<Camera* const> cameras) {
    static const CameraInfo defaults;
    _activeCameras.clear();
    for (Camera* camera : cameras) {
        const CameraInfo* info = camera->Object().GetComponent<CameraInfo>();
        if (_knownCameras.Add(camera->InstanceId()) && info && info->renderPassId >= 0)
            _cameraById.Set(info->renderPassId, camera);
        _activeCameras.push_back({camera, info ? info : &defaults});
    }
    std::ranges::stable_sort(_activeCameras, {}, [](const CameraData& data) { return data.camera->depth; });
}

void PipelineBase::DefineVisibility() {
    _lightsAndShadows->Clear();
    for (auto& [camera, info, cullingResults, isRenderPass] : _activeCameras) {
        if (!(camera->farClipPlane > camera->nearClipPlane)) continue; // it has no frustum
        cullingResults = std::make_unique<CullingResults>(*camera);
        if (!info->useShadowFromOtherCamera)
            _lightsAndShadows->CollectShadows(
                *camera, info->cascadeSettings.value_or(config->defaultCascadeSettings), *cullingResults);
    }
}

void PipelineBase::RenderGame(RenderContext& context) {
    const auto finish = [&](const Camera& camera, bool copiesDepth, bool runsSteps) {
        if (copiesDepth) _postProcess.SaveDepth(context, camera);
        if (runsSteps && config->postProcessAsset)
            _postProcess.Process(context, config->postProcessAsset->EnabledSteps(), camera);
        context.Submit();
    };
    for (const Pass& pass : config->renderPassesAsset.passes) {
        const Handle<Camera>* camera = pass.isEnabled ? _cameraById.Find(pass.cameraPassId) : nullptr;
        const auto data = std::ranges::find(_activeCameras, camera ? camera->Get() : nullptr, &CameraData::camera);
        if (data == _activeCameras.end()) continue;
        data->isRenderPass = true;
        RenderPass(context, *data, pass);
        finish(*data->camera, pass.copyDepthAfter, pass.renderPostProcess);
    }
    auto stackingLeft = std::ranges::count(_activeCameras, false, &CameraData::isRenderPass);
    for (const CameraData& data : _activeCameras) {
        if (data.isRenderPass) continue;
        stackingLeft--;
        if (data.info->cameraUI)
            RenderUICamera(context, data, stackingLeft == 0);
        else
            RenderPass(context, data, StackingPassOf(*data.camera, *data.info));
        finish(*data.camera, data.info->copyDepthAfter, data.info->renderPostProcess);
    }
    _postProcess.Present(context);
}

void PipelineBase::RenderPass(RenderContext& context, const CameraData& data, const Pass& pass) {
    const Camera& camera = *data.camera;
    const ProfilingScope scope(context, pass.name);
    const bool isOwn = pass.useDifferentProjection;
    const float near = isOwn ? pass.differentNearClipPlane : camera.nearClipPlane;
    const float far = isOwn ? pass.differentFarClipPlane : camera.farClipPlane;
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
    context.DrawAll(visible, pass.queueType, pass.overrideMaterial.Get(), pass.layerMask);
    if (pass.renderVolumetric && pass.queueType != RenderQueueType::Opaque)
        _volumetric.Render(context, camera, visible,
            pass.useStencil ? std::optional(pass.stencilSettings) : std::nullopt, pass.layerMask);
    visible.Draw(context.commands, {.tag = UnlitTag});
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
}

void PipelineBase::ClearingPhase(RenderContext& context, const Camera& camera, ClearMode mode) const {
    if (mode < ClearMode::Skybox || mode > ClearMode::Depth) return;
    Material* skybox = mode == ClearMode::Skybox ? config->environment.skybox.Get() : nullptr;
    const bool isSolid = mode != ClearMode::Depth && !skybox;
    context.commands.Add(CommandBuffer::Clear{isSolid ? std::optional(camera.backgroundColor) : std::nullopt, 1});
    if (skybox) context.commands.Add(CommandBuffer::DrawMesh{&ScreenTriangle(), skybox});
}

} // namespace Kvd::Helion
