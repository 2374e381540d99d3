#pragma once
#include "Render/RenderDevice.h"

namespace Engine {

class Ui;

// Draws the canvases over what the screen shows.
class UiPainter {
public:
    explicit UiPainter(RenderDevice& device);

    void Draw(const Ui& ui);

private:
    RenderDevice& _device;
    Material _pictures, _text; // the usual ways
    CommandBuffer _commands;
};

} // namespace Engine
