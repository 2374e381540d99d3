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
    if (_warmedUp < WarmUpCount) WarmUp(_device, _warmedUp++);
    _device.Execute(Commands(ui));
}

void UiPainter::Rehearse(RenderDevice& device) const {
    for (size_t i = 0; i < WarmUpCount; i++) WarmUp(device, i);
}

// The software renderer compiles the shader anew for each kind of texture, which takes longer than a frame. It also
// distinguishes powers of two from other sizes. So each of the first frames draws one kind out of sight: a colour, a
// sheet of sprites, a picture, and what a camera has drawn. Text alone comes last.
void UiPainter::WarmUp(RenderDevice& device, size_t number) const {
    struct Kind {
        int32_t width, height;
        bool hasMipMaps;
    };
    constexpr std::array<Kind, WarmUpCount / 2> kinds = {{{1, 1, false}, {4, 4, true}, {3, 3, true}, {3, 3, false}}};
    const auto& [width, height, hasMipMaps] = kinds[number / 2 % kinds.size()];
    Texture picture("Warm-up", width, height), glyphs("Warm-up", 2, 2, TextureFormat::Alpha);
    picture.hasMipMaps = hasMipMaps;
    Material material(*_pictures.shader); // a rehearsal shares the work by material
    material.keywords = (number == WarmUpCount - 1 ? _text : number % 2 ? _pictures : _both).keywords.Clone();
    const Vertex outside{{2, 2, 0}};
    MeshData data{{outside, outside, outside}, {0, 1, 2}};
    Mesh hidden("Hidden");
    hidden.Swap(data);
    CommandBuffer commands;
    commands.Add(CommandBuffer::SetTarget{});
    commands.Add(CommandBuffer::SetCamera{});
    commands.Add(CommandBuffer::DrawMesh{.mesh = &hidden,
        .material = &material,
        .values = {{"picture", Handle(&picture)}, {"glyphs", Handle(&glyphs)}}});
    device.Execute(commands);
}

void UiPainter::Draw(const Ui& ui, const Rect& area, size_t first, size_t last) {
    Commands(ui);
    CommandBuffer commands;
    Record(commands, ui.Draws(), &area, first, last);
    _device.Execute(commands);
}

const CommandBuffer& UiPainter::Commands(const Ui& ui) {
    const Screen& screen = Input::Get().screen;
    const Vector2 size = {float(screen.width), float(screen.height)};
    const std::vector<CanvasDraw>& draws = ui.Draws();
    if (std::exchange(_screen, size) != size || !std::ranges::equal(_draws, draws, &CanvasDraw::IsSame)) {
        _draws = draws;
        _commands.Reset();
        Record(_commands, draws, nullptr, 0, draws.size());
    }
    return _commands;
}

void UiPainter::Record(
    CommandBuffer& commands, const std::vector<CanvasDraw>& draws, const Rect* area, size_t first, size_t last) {
    Matrix projection; // of pixels from the lower left corner, whatever their depth
    projection.At(0, 0) = 2 / _screen.x;
    projection.At(1, 1) = 2 / _screen.y;
    projection.At(2, 2) = 0;
    projection.At(0, 3) = projection.At(1, 3) = -1;

    commands.Add(CommandBuffer::SetTarget{});
    commands.Add(CommandBuffer::SetCamera{{}, projection});
    std::optional<Rect> clip;
    for (size_t i = first; i < std::min(last, draws.size()); i++) {
        const CanvasDraw& draw = draws[i];
        if (area && !draw.area.Overlaps(*area)) continue;
        std::optional<Rect> drawClip = draw.clip;
        if (area) drawClip = drawClip ? drawClip->Intersect(*area) : *area;
        if (area && drawClip->IsEmpty()) continue;
        if (std::exchange(clip, drawClip) != drawClip) commands.Add(CommandBuffer::SetClip{clip});
        Material* usual = !draw.glyphs ? &_pictures : draw.picture ? &_both : &_text;
        commands.Add(CommandBuffer::DrawMesh{.mesh = draw.mesh,
            .material = draw.material ? draw.material : usual,
            .part = draw.part,
            .values = {{"picture", draw.picture}, {"glyphs", draw.glyphs}}});
    }
}

} // namespace Engine
