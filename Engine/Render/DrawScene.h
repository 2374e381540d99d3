#pragma once
#include "Render/Camera.h"
#include "Render/RenderDevice.h"

namespace Engine {

// Draws all active cameras with the active render pipeline. The screen stays black where none of them draws.
void DrawCameras(RenderDevice& device);

} // namespace Engine
