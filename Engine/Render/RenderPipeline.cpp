#include "Render/RenderPipeline.h"

#include "Render/ForwardRenderer.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(RenderPipelineAsset)

static RenderPipeline* activePipeline = nullptr;
static Handle<RenderPipelineAsset> assetInUse;

RenderPipeline::~RenderPipeline() {
    if (activePipeline == this) activePipeline = nullptr;
}

RenderPipeline& RenderPipeline::Active() { return activePipeline ? *activePipeline : ForwardRenderer::Standard(); }

void RenderPipeline::Activate() { activePipeline = this; }

void RenderPipelineAsset::Use(const String& path) {
    Assets* assets = path.IsNullOrEmpty() ? nullptr : &Application::Get().GetAssets();
    const Handle<RenderPipelineAsset> next = assets ? &assets->Get<RenderPipelineAsset>(path) : nullptr;
    if (next == assetInUse) return;
    if (assetInUse) assetInUse->_pipeline = nullptr;
    assetInUse = next;
    if (!next) return;
    Guard([&] {
        next->_pipeline = next->CreatePipeline();
        next->_pipeline->Activate();
    });
}

} // namespace Engine
