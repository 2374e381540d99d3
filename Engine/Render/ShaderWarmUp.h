#pragma once
#include "Render/RenderDevice.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Engine {

// A driver compiles a shader when it is drawn for the first time, which can take longer than several frames. These
// functions draw materials ahead of time, out of sight.
namespace ShaderWarmUp {

// Draws one of the materials in each frame, except those that were drawn so before in this quality. Completes at once
// in a program that draws nothing.
Async<> Draw(std::vector<Handle<Material>> materials, CancellationToken token = {});

// Draws all those materials at once, for another quality or device.
void DrawAgain(RenderDevice& device);

// Draws the next material. The program calls it in each frame.
void DrawNext(RenderDevice& device);

} // namespace ShaderWarmUp

} // namespace Engine
