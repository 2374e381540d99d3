#pragma once
#include "Render/Areas.h"
#include "Render/CullingResults.h"
#include "Render/RenderDevice.h"

namespace Engine {

// Draws the cameras of a frame.
class RenderPipeline {
public:
    virtual ~RenderPipeline();

    // The cameras are those to draw, in the order of the scenes. Returns the areas of the screen, in pixels, that may
    // look different than in the frame before.
    virtual Areas Render(RenderDevice& device, std::span<Camera* const> cameras) = 0;
    // Returns the tags of the shader passes that it draws.
    virtual std::vector<std::string_view> PassTags() const { return {ForwardTag, UnlitTag}; }
    // Records the keywords and textures by which shaders are compiled for the current quality.
    virtual void SetUpQuality(CommandBuffer&) {}

    // Returns the pipeline that was activated last and still exists, or else the forward renderer.
    static RenderPipeline& Active();
    void Activate();
};

// An asset that describes a pipeline. The one in use owns the pipeline that draws.
class RenderPipelineAsset : public EngineObject {
public:
    virtual std::unique_ptr<RenderPipeline> CreatePipeline() const = 0;

    // Activates a new pipeline of the asset at this path, unless it is in use already, and destroys the one before.
    // Without a path the forward renderer draws, and so it does where the asset is faulty, which is reported.
    static void Use(const String& path);

private:
    std::unique_ptr<RenderPipeline> _pipeline;
};
DESCRIBED(RenderPipelineAsset)

} // namespace Engine
