#pragma once
#include "Helion/Frame/PipelineConfig.h"
#include "Render/RenderPipeline.h"

namespace Kvd::Helion {

// The content file of a PipelineConfig, which quality levels can name.
class PipelineAsset final : public RenderPipelineAsset {
public:
    explicit PipelineAsset(const String& path) : config(PipelineConfig::Load(path)) {}
    // Stands in for one that can't be read; it has no shaders, so its pipeline can't be created.
    PipelineAsset() = default;

    const std::shared_ptr<PipelineConfig> config = std::make_shared<PipelineConfig>();

    std::unique_ptr<RenderPipeline> CreatePipeline() const override;
};

} // namespace Kvd::Helion
