#pragma once
#include "Render/Areas.h"
#include "Render/Camera.h"
#include "Render/RenderDevice.h"
#include "Render/RenderQuality.h"
#include "Tasks/Async.h"

namespace Engine {

enum class CameraChoice { All, OnTextures };

// Draws active cameras with the active render pipeline. The screen stays black where none of them draws. Returns the
// areas of the screen, in pixels, that may look different than in the frame before.
Areas DrawCameras(RenderDevice& device, CameraChoice choice = CameraChoice::All);

// Compiles beside the game what the cameras would draw in this quality, where it would otherwise take longer than a
// frame. Completes at once with a graphics card.
Async<> CompileScene(RenderQuality quality);
// Does that for a scene that was just loaded, on a first start. The cameras draw nothing meanwhile: something else must
// cover the screen.
Async<> CompileFirstScene();

} // namespace Engine
