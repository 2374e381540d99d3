#pragma once
#include "Helion/Frame/Noise.h"
#include "Helion/PostProcess/PostProcessConfiguration.h"
#include "Helion/PostProcess/PostProcessDraw.h"

namespace Kvd::Helion {

// Runs post-processing steps on the back buffer. The two blurs rewrite it and occlusion darkens it; all others prepare
// textures and parameters for one composer pass at the end.
class PostProcessPass {
public:
    PostProcessPass(RTCache& rtCache, PostProcessDraw& draw, Noise& noise)
        : _rtCache(rtCache), _draw(draw), _noise(noise) {}

    // Submit the context before the next run, which changes the composer's keywords.
    void Process(RenderContext& context, const PostProcessConfiguration::StepsByType& steps, const Camera& camera,
        Texture* depthTexture, Vector4 zBufferParams);

private:
    using Step = PostProcessConfiguration::Step;
    using Pass = PostProcessShaderPass;

    void ProcessStep(Step& step);
    void ProcessSSAO(const Step& step);
    void RenderBloom(const Step& step);
    void ProcessGaussianBlur(const Step& step);
    void RenderDepthOfField(const Step& step);
    void SetupColorGrading(const Step& step);
    void SetupColorCorrection(Step& step);
    void SetupEdgeDetection(const Step& step);

    // Asks for the composer pass, with a keyword that follows "KVD_POSTPROCESS_".
    void Compose(const String& keyword);
    void SetBlurSize(float size);
    // Draws into a new intermediate target, whose id it returns. An intermediate source is released.
    int32_t Filter(int32_t source, Vector2Int size, Pass pass);
    int32_t FilterBackBuffer(Vector2Int size, Pass pass);
    // Binds an intermediate target for the composer, and keeps it until the run ends.
    void Publish(const String& name, int32_t id);

    RTCache& _rtCache;
    PostProcessDraw& _draw;
    Noise& _noise;
    Vector4 _blurBrightParams; // the size of the blur, and the threshold of bloom

    // Context and camera of the current run.
    RenderContext* _context = nullptr;
    const Camera* _camera = nullptr;
    Vector2Int _halfSize, _quarSize; // of the back buffer
    Vector4 _zBufferParams;
    std::vector<int32_t> _clearListRT;
};

} // namespace Kvd::Helion
