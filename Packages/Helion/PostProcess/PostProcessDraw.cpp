#include "Helion/PostProcess/PostProcessDraw.h"

#include "Helion/Frame/ShaderConstants.h"
#include "Render/FinishPass.h"

namespace Kvd::Helion {

static Shader& RequireShader(const Handle<Shader>& shader, const String& name) {
    if (!shader) throw InvalidOperationException("Can't find " + name + " shader");
    return *shader;
}

PostProcessDraw::PostProcessDraw(
    RTCache& rtCache, const Handle<Shader>& postProcessShader, const Handle<Shader>& composerShader)
    : _rtCache(rtCache), _materialPostProcess(RequireShader(postProcessShader, "PostProcess")),
      _materialPostProcessComposer(RequireShader(composerShader, "PostProcessComposer")) {}

const RTData* PostProcessDraw::BackBuffer() const {
    return _lastRenderedRT == RTCache::INVALID_ID ? nullptr : &_rtCache.GetRTData(_lastRenderedRT);
}

void PostProcessDraw::SetBackRenderTarget(RenderContext& context, Vector2Int size, Vector4 zBufferParams) {
    if (!BackBuffer()) {
        _lastRenderedRT = _rtCache.Obtain(size, true, true);
        context.commands.Add(BackBuffer()->AsTarget());
        context.commands.Add(CommandBuffer::Clear{Color(), 1}); // it holds an earlier frame
    } else if (BackBuffer()->Size() != size) {
        const ProfilingScope scope(context, "PostProcessCopyColor");
        ReplaceBackBuffer(context, size, _materialPostProcess, int32_t(PostProcessShaderPass::CopyColorToTexture));
    }
    const ProfilingScope scope(context, "PostProcessSetBackRenderTarget");
    context.commands.Add(BackBuffer()->AsTarget());
    context.SetGlobal(ShaderConstants::Z_BUFFER_PARAMS_SHADER_ID, zBufferParams);
}

void PostProcessDraw::Draw(
    RenderContext& context, Texture* source, CommandBuffer::SetTarget target, Material& material, int32_t pass) {
    if (source) context.SetGlobal("_ppMainTexture", Handle(source));
    context.commands.Add(target);
    context.commands.Add(CommandBuffer::DrawMesh{&ScreenTriangle(), &material, {}, 0, pass});
}

void PostProcessDraw::RenderScreen(
    RenderContext& context, Texture* source, CommandBuffer::SetTarget target, PostProcessShaderPass pass) {
    Draw(context, source, target, _materialPostProcess, int32_t(pass));
}

void PostProcessDraw::ReplaceBackBuffer(RenderContext& context, Vector2Int size, Material& material, int32_t pass) {
    const int32_t next = _rtCache.Obtain(size, true, true);
    Draw(context, BackBuffer()->color.get(), _rtCache.GetRTData(next).AsTarget(), material, pass);
    if (!material.shader->passes[pass].writesDepth) context.commands.Add(CommandBuffer::Clear{.depth = 1});
    _rtCache.Release(std::exchange(_lastRenderedRT, next));
}

void PostProcessDraw::RenderToNextBackBuffer(RenderContext& context, PostProcessShaderPass pass) {
    ReplaceBackBuffer(context, BackBuffer()->Size(), _materialPostProcess, int32_t(pass));
}

void PostProcessDraw::RenderComposerPhase(RenderContext& context) {
    ReplaceBackBuffer(context, BackBuffer()->Size(), _materialPostProcessComposer, 0);
}

void PostProcessDraw::Present(RenderContext& context) {
    if (!BackBuffer()) return;
    const ProfilingScope scope(context, "PostProcessPresent");
    RenderScreen(context, BackBuffer()->color.get(), {}, PostProcessShaderPass::CopyColorToScreen);
    _rtCache.Release(std::exchange(_lastRenderedRT, RTCache::INVALID_ID));
}

} // namespace Kvd::Helion
