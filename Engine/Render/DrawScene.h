#pragma once
#include "Render/Camera.h"
#include "Render/RenderDevice.h"

namespace Engine {

// Which renderers a camera is to draw, and how.
struct DrawSettings {
    std::string_view tag;     // of the shaders' passes
    int32_t cullingMask = -1; // a bit for each layer
    int32_t minQueue = 0, maxQueue = 5000;
    bool isFarFirst = false;      // as transparent ones need it; otherwise near ones hide what is behind them
    Material* material = nullptr; // instead of their own
    int32_t materialPass = 0;     // of that one
};

// Adds the renderers to the commands, in order of their queues and sorting orders, then by distance.
void DrawRenderers(CommandBuffer& commands, const Camera& camera, const DrawSettings& settings);

// What the active base cameras see, each with its stack. The screen stays black where none of them draws.
void DrawCameras(RenderDevice& device);

} // namespace Engine
