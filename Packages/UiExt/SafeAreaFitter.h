#pragma once
#include "Ui/Layout.h"
#include "Ui/RectTransform.h"

namespace Kvd::Packages::CanvasTools {

// Areas of the root canvas in the space of a rectangle below it: all of it, or what no notch covers.
namespace SafeAreaTransformExtension {
Rect GetUnsafeAreaRect(const RectTransform& space);
Rect GetSafeAreaRect(const RectTransform& space);
} // namespace SafeAreaTransformExtension

// Moves each edge of its rectangle to the safe area or to the edge of the screen.
class SafeAreaFitter final : public Component, public ILateUpdate, public ILayoutIgnorer {
public:
    enum class AlignMode : int32_t { Offsets, Anchors };
    enum class AlignTo : int32_t { None, SafeArea, UnsafeArea };

    AlignMode _mode = AlignMode::Offsets; // what it changes of the rectangle
    AlignTo _left = AlignTo::UnsafeArea, _right = AlignTo::UnsafeArea, _top = AlignTo::UnsafeArea,
            _bottom = AlignTo::UnsafeArea;

    bool ignoreLayout() const override { return true; }

private:
    void LateUpdate() override;
    // Returns the rectangle with each aligned edge moved to its area.
    Rect Align(const Rect& rect, const RectTransform& space) const;
};
DESCRIBED(SafeAreaFitter::AlignMode)
DESCRIBED(SafeAreaFitter::AlignTo)
DESCRIBED(SafeAreaFitter)

} // namespace Kvd::Packages::CanvasTools
