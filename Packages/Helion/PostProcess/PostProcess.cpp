#include "Helion/PostProcess/PostProcess.h"

#include "Diagnostics/Log.h"
#include "Helion/Frame/ShaderConstants.h"
#include "Render/RenderQuality.h"
#include "Scene/SceneObject.h"
#include "Types/Random.h"

namespace Kvd::Helion {

// A hemisphere of random points that is denser near its centre.
static std::vector<Vector4> MakeSphereSamples() {
    constexpr int32_t count = 8;
    std::vector<Vector4> samples;
    for (int32_t i = 1; i <= count; i++) {
        const Vector3 direction =
            Normalize(Vector3{Random::Range(-1.0f, 1.0f), Random::Range(-1.0f, 1.0f), Random::Value()});
        const Vector3 sample = direction * (0.1f + 0.9f * i * i / (count * count));
        samples.push_back({sample.x, sample.y, sample.z});
    }
    return samples;
}

PostProcess::PostProcess(RTCache& rtCache, Noise& noise, const PipelineConfig& config)
    : _rtCache(rtCache), _noise(noise), _config(config),
      _draw(rtCache, config.postProcessShader, config.postProcessComposerShader), _passes(rtCache, _draw, noise),
      _sphereSamples(MakeSphereSamples()) {}

void PostProcess::SetScreenSize(Vector2Int size) {
    const float factor = std::clamp(QualityLevels::resolutionScalingFixedDPIFactor, 0.25f, 1.0f);
    const Vector2Int scaled = {std::max<int32_t>(size.x * _config.backBufferScaleX * factor, 1),
        std::max<int32_t>(size.y * _config.backBufferScaleY * factor, 1)};
    if (size == _mainBufferSize && scaled == _fullBufferSize) return;
    _mainBufferSize = size;
    _fullBufferSize = scaled;
    _draw.ForgetBackBuffer();
    _rtCache.Clear();
    _depthRT = {};
}

void PostProcess::SetBackRT(RenderContext& context, bool isScreenResolution) {
    _draw.SetBackRenderTarget(context, isScreenResolution ? _mainBufferSize : _fullBufferSize, _zBufferParams);
}

void PostProcess::SetBackRT(RenderContext& context, const Camera& camera) {
    if (const RTData* back = _draw.BackBuffer())
        _draw.SetBackRenderTarget(context, back->Size(), _zBufferParams);
    else
        context.commands.Add(CommandBuffer::SetTarget{camera.targetTexture, camera.targetDepth});
}

void PostProcess::SaveDepth(RenderContext& context, const Camera& depthCamera) {
    using namespace ShaderConstants;
    _worldToClipMat = depthCamera.Projection() * depthCamera.View();
    const ProfilingScope scope(context, "PostProcessCopyDepth");
    const RTData* back = _draw.BackBuffer();
    if (!back) return LOG(Error, "Saving depth without a back buffer is not implemented.");
    if (!_depthRT.depth) _depthRT = RTData::Create("SavedDepth", back->Size(), false, true);
    context.SetGlobal(CAMERA_DEPTH_ATTACHMENT, Handle(back->depth.get()));
    _draw.RenderScreen(context, nullptr, _depthRT.AsTarget(), PostProcessShaderPass::CopyDepth);
    context.SetGlobal(SAVED_DEPTH_MAP_SHADER_ID, Handle(_depthRT.depth.get()));
    context.SetGlobal(SAVED_DEPTH_INV_PROJ_MATRIX_SHADER_ID, _worldToClipMat.Inverse());
    context.SetGlobal(SAVED_DEPTH_Z_BUFFER_PARAMS_SHADER_ID, CalcZBufferParams(depthCamera));
}

void PostProcess::BlurUpright(RenderContext& context, const RTData& source, const RTData& target, float size) {
    context.SetGlobal("_blurBrightParams", Vector4{size});
    _draw.RenderScreen(context, source.color.get(), target.AsTarget(), PostProcessShaderPass::BlurColorY);
}

void PostProcess::BlendAir(RenderContext& context, const RTData& air, const Camera& camera) {
    SetBackRT(context, camera);
    _draw.RenderScreen(context, air.color.get(), _draw.BackBuffer()->AsTarget(), PostProcessShaderPass::BlendAir);
}

void PostProcess::Process(
    RenderContext& context, const PostProcessConfiguration::StepsByType& steps, const Camera& camera) {
    if (!wasRenderTargetSet()) return;
    const ProfilingScope scope(context, "PostProcessSteps");
    const Vector3 eye = camera.Object().transform.position();
    _noise.SetupNoiseTextures(context, NoiseType::Blue);
    context.SetGlobal("_clipToWorldMatrix", _worldToClipMat.Inverse());
    context.SetGlobal("_worldToClipMatrix", _worldToClipMat);
    context.SetGlobal("_sphereSamples", _sphereSamples);
    context.SetGlobal("_cameraWorldPos", Vector4{eye.x, eye.y, eye.z});
    _passes.Process(context, steps, camera, _depthRT.depth.get(), _zBufferParams);
}

} // namespace Kvd::Helion
