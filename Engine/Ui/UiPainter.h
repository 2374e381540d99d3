#pragma once
#include "Render/RenderDevice.h"
#include "Ui/Canvas.h"

namespace Engine {

class Ui;

// Draws the canvases over what the screen shows.
class UiPainter {
public:
    explicit UiPainter(RenderDevice& device);

    void Draw(const Ui& ui);

private:
    void Record();

    RenderDevice& _device;
    Material _pictures, _text; // the usual ways
    // What the commands were made of: as long as it is the same, they are.
    Vector2 _screen;
    std::vector<CanvasDraw> _draws;
    CommandBuffer _commands;
};

} // namespace Engine
