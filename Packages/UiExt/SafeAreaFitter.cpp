#include "UiExt/SafeAreaFitter.h"

#include "Types/Describe.h"
#include "Ui/Canvas.h"
#include "Ui/Label.h"
#include "UiExt/CanvasScalerAdvancedPresetsProvider.h"

namespace Kvd::Packages::CanvasTools {

DESCRIBE(SafeAreaFitter::AlignMode, VALUES(Offsets, Anchors))
DESCRIBE(SafeAreaFitter::AlignTo, VALUES(None, SafeArea, UnsafeArea))
DESCRIBE(SafeAreaFitter, BASE(Component) FIELDS(_mode, _left, _right, _top, _bottom))

static const RectTransform& FindRootRect(const RectTransform& from) {
    const RectTransform* rect = &from;
    const auto isRootCanvas = [&] {
        const auto* canvas = rect->Object().GetComponent<Canvas>();
        return canvas && &canvas->RootCanvas() == canvas;
    };
    while (rect->Parent() && !isRootCanvas()) rect = rect->Parent();
    return *rect;
}

Rect SafeAreaTransformExtension::GetUnsafeAreaRect(const RectTransform& space) {
    return FindRootRect(space).RectIn(space);
}

Rect SafeAreaTransformExtension::GetSafeAreaRect(const RectTransform& space) {
    const Rect all = GetUnsafeAreaRect(space), safe = CanvasScalerAdvancedPresetsProvider::Current().GetSafeAreaRect();
    return Rect::FromCorners(all.Min() + all.Size() * safe.Min(), all.Min() + all.Size() * safe.Max());
}

Rect SafeAreaFitter::Align(const Rect& rect, const RectTransform& space) const {
    const std::array areas{
        rect, SafeAreaTransformExtension::GetSafeAreaRect(space), SafeAreaTransformExtension::GetUnsafeAreaRect(space)};
    const auto area = [&](AlignTo side) { return areas[static_cast<size_t>(side)]; };
    return Rect::FromCorners({area(_left).x, area(_bottom).y}, {area(_right).XMax(), area(_top).YMax()});
}

// A RectTransform ignores values that are not finite, such as those of a parent without a size.
void SafeAreaFitter::LateUpdate() {
    constexpr float tolerance = 0.01f; // in units; rounding must not lay the view out again in every frame
    RectTransform& own = Object().RequireComponent<RectTransform>();
    const auto differ = [](const Rect& a, const Rect& b) {
        return Length(a.Min() - b.Min()) + Length(a.Max() - b.Max()) > tolerance;
    };
    if (_mode == AlignMode::Offsets) {
        const Rect now = own.rect(), wanted = Align(now, own);
        if (!differ(now, wanted)) return;
        own.offsetMin(own.offsetMin() + wanted.Min() - now.Min());
        own.offsetMax(own.offsetMax() + wanted.Max() - now.Max());
    } else if (const RectTransform* parent = own.Parent()) {
        const Rect room = parent->rect();
        const Rect now = Rect::FromCorners(
                       room.Min() + room.Size() * own.anchorMin(), room.Min() + room.Size() * own.anchorMax()),
                   wanted = Align(now, *parent);
        if (!differ(now, wanted)) return;
        const auto pullToZeroOrOne = [](float value) {
            return std::abs(value) <= 1e-7f ? 0 : std::abs(value - 1) <= 1.2e-7f ? 1 : value;
        };
        const auto anchorAt = [&](Vector2 point) {
            return Vector2{
                pullToZeroOrOne((point.x - room.x) / room.width), pullToZeroOrOne((point.y - room.y) / room.height)};
        };
        own.anchorMin(anchorAt(wanted.Min()));
        own.anchorMax(anchorAt(wanted.Max()));
    }
}

// For developers: prints the state of the presets provider, and where two rectangles lie on the screen. Not used by the
// game.
class SafeAreaInfoView final : public Component, public ILateUpdate {
public:
    Handle<Label> _infoLabel;
    Handle<RectTransform> _unsafeAreaTransform, _safeAreaTransform;

private:
    void LateUpdate() override {
        const auto report = [](const char* name, const Handle<RectTransform>& rect) -> String {
            if (!rect) return "";
            const Rect pixels = Rect::Around(rect->WorldCorners());
            const Vector2 screen = ScreenTools::ScreenInfo::resolution();
            return name + FormatRect({pixels.x / screen.x, pixels.y / screen.y, pixels.width / screen.x,
                              pixels.height / screen.y});
        };
        if (_infoLabel)
            _infoLabel->text(CanvasScalerAdvancedPresetsProvider::Current().GetInfoString() +
                             report("\nUnsafe area rect: ", _unsafeAreaTransform) +
                             report("\nSafe area rect: ", _safeAreaTransform));
    }
};
DESCRIBE(SafeAreaInfoView, BASE(Component) FIELDS(_infoLabel, _unsafeAreaTransform, _safeAreaTransform))

} // namespace Kvd::Packages::CanvasTools
