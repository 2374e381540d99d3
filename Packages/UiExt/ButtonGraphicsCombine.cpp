#include "UiExt/ButtonGraphicsCombine.h"

#include "Bindings/BindingElement.h"
#include "Types/Describe.h"

namespace Kvd::UiExt {

DESCRIBE(ButtonGraphicsCombine, BASE(Graphic) FIELDS(images))
DESCRIBE(GraphicCollectionRelayView, BASE(Component) FIELDS(graphics))

static void ClearTint(const Handle<Graphic>& graphic) {
    if (graphic) graphic->CrossFadeColor({1, 1, 1}, 0, true, true);
}

void ButtonGraphicsCombine::CrossFadeColor(
    const Color& target, float duration, bool ignoresTimeScale, bool withOpacity) {
    Graphic::CrossFadeColor(target, duration, ignoresTimeScale, withOpacity);
    const auto fade = [&](const Handle<Graphic>& graphic) {
        if (graphic) graphic->CrossFadeColor(target, duration, ignoresTimeScale, withOpacity);
    };
    std::ranges::for_each(images, fade);
    for (const auto& extra : _extras) std::ranges::for_each(extra, fade);
    _data = {target, withOpacity};
}

Disposable ButtonGraphicsCombine::SetExtraGraphics(const List<Handle<Graphic>>& graphics) {
    const auto added = _extras.emplace(_extras.end());
    for (const Handle<Graphic>& graphic : graphics) {
        if (!graphic || images.Contains(graphic)) continue;
        added->push_back(graphic);
        if (_data) graphic->CrossFadeColor(_data->targetColor, 0, true, _data->useAlpha);
    }
    return Disposable([self = Handle(this), added] {
        if (self) self->_extras.erase(added);
    });
}

void GraphicCollectionRelayView::OnEnable() {
    if (auto* const combine = Object().GetComponentInParents<ButtonGraphicsCombine>())
        _registration = combine->SetExtraGraphics(graphics);
}

void GraphicCollectionRelayView::OnDisable() {
    _registration.Dispose();
    std::ranges::for_each(graphics, ClearTint);
}

namespace Bindings {

// True gives the graphic this colour; false leaves its colour as it is. Not used by the game.
struct GraphicColorSelectorBinding final : Mvvm::ControlBinding<Graphic, bool> {
    Color colorToSet{1, 1, 1};

    void Set(const bool& value) override {
        if (value) target->color(colorToSet);
    }
};
DESCRIBE(GraphicColorSelectorBinding, BASE(Mvvm::BindingElement) FIELDS(target, colorToSet))

// Not used by the game.
struct GraphicCrossFadeColorBinding final : Mvvm::ControlBinding<Graphic, Color> {
    float _duration = 0; // in seconds
    bool _ignoreTimeScale = false, _useAlpha = false;

    void Set(const Color& value) override { target->CrossFadeColor(value, _duration, _ignoreTimeScale, _useAlpha); }
    void OnUnbind() override { ClearTint(target); }
};
DESCRIBE(
    GraphicCrossFadeColorBinding, BASE(Mvvm::BindingElement) FIELDS(target, _duration, _ignoreTimeScale, _useAlpha))

} // namespace Bindings

} // namespace Kvd::UiExt
