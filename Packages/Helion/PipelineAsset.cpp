#include "Helion/PipelineAsset.h"

#include "Helion/PipelineBase.h"
#include "Scene/Assets.h"

namespace Kvd::Helion {

static const AssetKind pipelineAssetKind(Tag<RenderPipelineAsset>(), [](const String* path) -> std::shared_ptr<void> {
    const std::shared_ptr<RenderPipelineAsset> asset =
        path ? std::make_shared<PipelineAsset>(*path) : std::make_shared<PipelineAsset>();
    return asset;
});

std::unique_ptr<RenderPipeline> PipelineAsset::CreatePipeline() const { return std::make_unique<PipelineBase>(config); }

} // namespace Kvd::Helion
