#include "Types/Describe.h"
#include "Ui/ScrollRect.h"

namespace Kvd::UiExt {

// Turns scrolling off, and puts the content back, while it has too few active items. Not used by the game.
class ScrollRectInteractivityControl final : public Component, public IUpdate {
public:
    Handle<ScrollRect> _scrollRect;
    int32_t _enableOnItemsCount = 3; // 0 or less never scrolls

private:
    void Update() override {
        if (!_scrollRect || !_scrollRect->content) return;
        RectTransform& content = *_scrollRect->content;
        if (!_initialPosition) _initialPosition = content.anchoredPosition();
        const bool scrolls = _enableOnItemsCount > 0 &&
                             std::ranges::count_if(content.Object().Children(),
                                 [](const auto& child) { return child->activeSelf(); }) >= _enableOnItemsCount;
        if (scrolls == _scrollRect->enabled()) return;
        if (!scrolls) content.anchoredPosition(*_initialPosition);
        _scrollRect->enabled(scrolls);
    }

    std::optional<Vector2> _initialPosition;
};
DESCRIBE(ScrollRectInteractivityControl, BASE(Component) FIELDS(_scrollRect, _enableOnItemsCount))

} // namespace Kvd::UiExt
