#pragma once
#include "Render/RenderDevice.h"
#include "Ui/Canvas.h"

namespace Engine {

class Ui;

// Draws the canvases on top of the cameras' picture.
class UiPainter {
public:
    explicit UiPainter(RenderDevice& device);

    void Draw(const Ui& ui);
    // Draws only this area of the screen, in pixels, and only the canvases' draws from the first number up to, but not
    // including, the last.
    void Draw(const Ui& ui, const Rect& area, size_t first, size_t last);
    // Returns the commands that draw all of it.
    const CommandBuffer& Commands(const Ui& ui);
    // Draws once with every program, out of sight.
    void Rehearse(RenderDevice& device) const;

private:
    static constexpr size_t WarmUpCount = 9; // materials and kinds of textures

    void WarmUp(RenderDevice& device, size_t number) const;
    void Record(
        CommandBuffer& commands, const std::vector<CanvasDraw>& draws, const Rect* area, size_t first, size_t last);

    RenderDevice& _device;
    Material _pictures, _text, _both; // the default materials, by what a draw shows
    // The inputs of the cached commands, which are rebuilt when these change.
    Vector2 _screen;
    std::vector<CanvasDraw> _draws;
    CommandBuffer _commands;
    size_t _warmedUp = 0;
};

} // namespace Engine
