#pragma once
#include "Helion/Frame/RTCache.h"

namespace Kvd::Helion {

// The passes of the post-processing shader, by their numbers.
enum class PostProcessShaderPass : int32_t {
    CopyColorToScreen,
    CopyColorToTexture,
    CopyAlphaToTexture,
    CopyDepth,
    BlurColorX,
    BlurColorY,
    BlurAlphaX,
    BlurAlphaY,
    GeometryBlurX,
    GeometryBlurY,
    RadialBlur,
    Brightness,
    SSAOCalcCoef,
    GetNormalFromDepth,
    ApplyOcclusion,
    BlendAir
};

// Holds the back buffer, in which a frame is drawn until it is presented, and draws full-screen passes.
class PostProcessDraw {
public:
    // Throws if a shader is missing.
    PostProcessDraw(RTCache& rtCache, const Handle<Shader>& postProcessShader, const Handle<Shader>& composerShader);

    Material& composerMaterial() { return _materialPostProcessComposer; }
    // Returns nullptr while there is none.
    const RTData* BackBuffer() const;

    // Makes the back buffer the target. One of another size is rescaled first, and loses its depth.
    void SetBackRenderTarget(RenderContext& context, Vector2Int size, Vector4 zBufferParams);
    // The source, if there is one, is bound as "_ppMainTexture".
    void RenderScreen(
        RenderContext& context, Texture* source, CommandBuffer::SetTarget target, PostProcessShaderPass pass);
    // Draws the back buffer into a fresh one, which takes its place. The new depth is the farthest, unless the pass
    // writes its own.
    void RenderToNextBackBuffer(RenderContext& context, PostProcessShaderPass pass);
    void RenderComposerPhase(RenderContext& context);
    // Forgets the back buffer of a frame that was not presented.
    void ForgetBackBuffer() { _lastRenderedRT = RTCache::INVALID_ID; }
    // Copies the back buffer, if there is one, to the screen and releases it.
    void Present(RenderContext& context);

private:
    void Draw(
        RenderContext& context, Texture* source, CommandBuffer::SetTarget target, Material& material, int32_t pass);
    void ReplaceBackBuffer(RenderContext& context, Vector2Int size, Material& material, int32_t pass);

    RTCache& _rtCache;
    Material _materialPostProcess, _materialPostProcessComposer;
    int32_t _lastRenderedRT = RTCache::INVALID_ID;
};

} // namespace Kvd::Helion
