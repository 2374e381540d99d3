#pragma once
#include "Helion/Frame/PipelineConfig.h"
#include "Helion/PostProcess/PostProcessPass.h"

namespace Kvd::Helion {

// The pipeline's side of post-processing: the back buffer, copies of its depth, and runs of steps.
class PostProcess {
public:
    PostProcess(RTCache& rtCache, Noise& noise, const PipelineConfig& config);

    // Call it before each frame. When the size has changed, the targets of the old one are freed.
    void SetScreenSize(Vector2Int size);
    bool wasRenderTargetSet() const { return _draw.BackBuffer(); }
    Vector2Int bufferSize() const { return _fullBufferSize; }
    void SetZBufferParams(Vector4 value) { _zBufferParams = value; }
    // Makes the back buffer the target, at the screen's size or the scaled one.
    void SetBackRT(RenderContext& context, bool isScreenResolution);
    // Binds the back buffer again after drawing elsewhere, or without one the camera's own target.
    void SetBackRT(RenderContext& context, const Camera& camera);

    void SaveDepth(RenderContext& context, const Camera& depthCamera);
    // Draws one picture into another, blurred from top to bottom over about six times this many pixels.
    void BlurUpright(RenderContext& context, const RTData& source, const RTData& target, float size);
    // Draws light in the air, which has half the size, over the back buffer.
    void BlendAir(RenderContext& context, const RTData& air, const Camera& camera);
    // Does nothing without a back buffer.
    void Process(RenderContext& context, const PostProcessConfiguration::StepsByType& steps, const Camera& camera);
    void Present(RenderContext& context) { _draw.Present(context); }

private:
    RTCache& _rtCache;
    Noise& _noise;
    const PipelineConfig& _config;
    Vector2Int _mainBufferSize, _fullBufferSize; // of the screen, and of the back buffer
    PostProcessDraw _draw;
    PostProcessPass _passes;
    const std::vector<Vector4> _sphereSamples; // the kernel of ambient occlusion
    Vector4 _zBufferParams;
    RTData _depthRT;
    Matrix _worldToClipMat; // of the camera whose depth was saved last
};

} // namespace Kvd::Helion
