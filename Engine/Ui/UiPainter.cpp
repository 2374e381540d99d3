#include "Ui/UiPainter.h"

#include "Input/Input.h"
#include "Scene/Application.h"
#include "Ui/Ui.h"

namespace Engine {

UiPainter::UiPainter(RenderDevice& device)
    : _device(device), _pictures(Application::Get().GetAssets().Get<Shader>("Shaders/Ui")), _text(*_pictures.shader),
      _both(*_pictures.shader) {
    _text.keywords.Add("GLYPHS");
    _both.keywords.Add("GLYPHS");
    _both.keywords.Add("PICTURES");
}

void UiPainter::Draw(const Ui& ui) {
    const Screen& screen = Input::Get().screen;
    const Vector2 size = {float(screen.width), float(screen.height)};
    if (std::exchange(_screen, size) != size || _draws != ui.Draws()) {
        _draws = ui.Draws();
        Record();
    }
    _device.Execute(_commands);
}

void UiPainter::Record() {
    Matrix projection; // of pixels from the lower left corner, whatever their depth
    projection.At(0, 0) = 2 / _screen.x;
    projection.At(1, 1) = 2 / _screen.y;
    projection.At(2, 2) = 0;
    projection.At(0, 3) = projection.At(1, 3) = -1;

    _commands.Reset();
    _commands.Add(CommandBuffer::SetTarget{});
    _commands.Add(CommandBuffer::SetCamera{{}, projection});
    std::optional<Rect> clip;
    for (const CanvasDraw& draw : _draws) {
        if (std::exchange(clip, draw.clip) != draw.clip) _commands.Add(CommandBuffer::SetClip{clip});
        Material* usual = !draw.glyphs ? &_pictures : draw.picture ? &_both : &_text;
        _commands.Add(CommandBuffer::DrawMesh{.mesh = draw.mesh,
            .material = draw.material ? draw.material : usual,
            .part = draw.part,
            .values = {{"picture", draw.picture}, {"glyphs", draw.glyphs}}});
    }
}

} // namespace Engine
