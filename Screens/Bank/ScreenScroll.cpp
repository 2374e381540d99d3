#include "Screens/Bank/ScreenScroll.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Features::Bank::Scripts::UI {

DESCRIBE(ScreenScroll::Modes, VALUES(Horizontal, Vertical))
DESCRIBE(ScreenScroll, BASE(Component) FIELDS(_mode, _spacing, _scrollValue, _screenRects))

void ScreenScroll::LateUpdate() {
    int32_t index = 0;
    for (const Handle<RectTransform>& page : _screenRects) {
        if (!page || !page->Object().IsActive()) continue;
        const float start = (_spacing + 1) * (_scrollValue + index++);
        const Vector2 corner = _mode == Modes::Horizontal ? Vector2(start, 0) : Vector2(0, -start);
        page->Object().transform.localScale({1, 1, 1});
        page->Object().transform.localRotation(Quaternion());
        page->anchorMin(corner);
        page->anchorMax(corner + Vector2(1, 1));
        page->pivot({0.5f, 0.5f});
        page->anchoredPosition({0, 0});
        page->sizeDelta({0, 0});
        page->depth(0);
    }
}

} // namespace Features::Bank::Scripts::UI
