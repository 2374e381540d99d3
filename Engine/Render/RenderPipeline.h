#pragma once
#include "Render/Camera.h"
#include "Render/RenderDevice.h"

namespace Engine {

// Draws the cameras of a frame.
class RenderPipeline {
public:
    virtual ~RenderPipeline();

    // The cameras are all that are active, in the order of the scenes.
    virtual void Render(RenderDevice& device, std::span<Camera* const> cameras) = 0;

    // Returns the pipeline that was activated last and still exists, or else the forward renderer.
    static RenderPipeline& Active();
    void Activate();
};

} // namespace Engine
