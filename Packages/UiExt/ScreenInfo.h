#pragma once
#include "Input/Input.h"

namespace Kvd::ScreenTools {

enum class ScreenOrientation : int32_t {
    Portrait = 1,
    PortraitUpsideDown,
    LandscapeLeft,
    LandscapeRight,
    AutoRotation
};
DESCRIBED(ScreenOrientation)

// The physical properties of the window, which stands for the device's screen.
namespace ScreenInfo {

// Pixels per inch; 300 when the system does not know it.
inline float xdpi() { return Input::Get().screen.density > 0 ? Input::Get().screen.density : 300; }
inline Vector2 resolution() { return {float(Input::Get().screen.width), float(Input::Get().screen.height)}; }
// Size of the screen in inches.
inline Vector2 physicalSize() { return resolution() / xdpi(); }
inline ScreenOrientation orientation() {
    return resolution().x < resolution().y ? ScreenOrientation::Portrait : ScreenOrientation::LandscapeLeft;
}
// The area that no notch covers, in pixels; the whole screen when the system reports none.
inline Rect safeArea() {
    const Rect& reported = Input::Get().screen.safeArea;
    return reported.IsEmpty() ? Rect::FromCorners({}, resolution()) : reported;
}

} // namespace ScreenInfo

} // namespace Kvd::ScreenTools
