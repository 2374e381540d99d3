#include "Render/RenderPipeline.h"

#include "Render/ForwardRenderer.h"

namespace Engine {

static RenderPipeline* activePipeline = nullptr;

RenderPipeline::~RenderPipeline() {
    if (activePipeline == this) activePipeline = nullptr;
}

RenderPipeline& RenderPipeline::Active() { return activePipeline ? *activePipeline : ForwardRenderer::Standard(); }

void RenderPipeline::Activate() { activePipeline = this; }

} // namespace Engine
