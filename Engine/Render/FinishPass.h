#pragma once
#include "Render/Areas.h"
#include "Render/RenderDevice.h"

namespace Engine {

// Returns a triangle that covers the whole target in clip space, with texture coordinates from 0 to 1 across it.
Mesh& ScreenTriangle();

// The forward renderer's post-processing: cameras draw off screen, and one pass brings the picture to the screen with
// smoothed edges, a vignette and, if the quality asks for it, bloom and graded colours. It also scales up a
// picture that was drawn at a lower resolution.
class FinishPass {
public:
    // Returns false when the cameras can draw straight to the screen.
    static bool IsNeeded();
    // Returns the target for cameras that draw to a screen of this size.
    CommandBuffer::SetTarget Begin(Vector2 size);
    // Brings the areas of that target that look different to the screen. Returns those of the screen that do then.
    Areas Present(RenderDevice& device, const Areas& changed);

private:
    int32_t _screen = 0; // the id of the texture that shows what was brought there last
    Vector4 _grading;
    std::unique_ptr<Texture> _color, _depth, _bloom, _blurred;
    std::unique_ptr<Material> _material;
};

} // namespace Engine
