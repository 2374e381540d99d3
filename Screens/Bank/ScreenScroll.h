#pragma once
#include "Ui/RectTransform.h"

namespace Features::Bank::Scripts::UI {

// Lays its active pages side by side, each as large as their parent, and shifts them all by one number that an
// animation can drive.
class ScreenScroll final : public Component, public ILateUpdate {
public:
    enum class Modes : int32_t { Horizontal, Vertical };

    Modes _mode = Modes::Horizontal;
    float _spacing = 0, _scrollValue = 0; // in pages
    List<Handle<RectTransform>> _screenRects;

private:
    void LateUpdate() override;
};
DESCRIBED(ScreenScroll::Modes)
DESCRIBED(ScreenScroll)

} // namespace Features::Bank::Scripts::UI
