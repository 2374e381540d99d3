#pragma once
#include "Render/Areas.h"
#include "Render/Camera.h"
#include "Render/RenderDevice.h"

namespace Engine {

enum class CameraChoice { All, OnTextures };

// Draws active cameras with the active render pipeline. The screen stays black where none of them draws. Returns the
// areas of the screen, in pixels, that may look different than in the frame before.
Areas DrawCameras(RenderDevice& device, CameraChoice choice = CameraChoice::All);

} // namespace Engine
