#include "Types/Describe.h"
#include "UiExt/RectTransformExtensions.h"

namespace Kvd::UiExt {

// A sticky header: keeps its rectangle at the top of the viewport while its container scrolls past. Not used by the
// game.
class ScrollLockHelper final : public Component {
public:
    Vector2 paddingVertical; // X at the top, Y at the bottom
    Handle<RectTransform> container;

private:
    void Start() override {
        if (const auto* scroll = Object().GetComponentInParents<ScrollRect>())
            _scrolls = scroll->valueChanged.Subscribe([this, scroll] { Follow(EngineUI::GetViewport(*scroll)); });
    }

    void Follow(const RectTransform& viewport) const {
        if (!Object().IsActive()) return;
        RectTransform& own = Object().RequireComponent<RectTransform>();
        const float stuck = viewport.rect().YMax() - container->RectIn(viewport).YMax() - paddingVertical.x;
        const float lowest = own.Size().y - container->Size().y + paddingVertical.y;
        own.anchoredPosition({0, stuck < lowest ? lowest : std::min(stuck, 0.f)});
    }

    Disposable _scrolls;
};
DESCRIBE(ScrollLockHelper, BASE(Component) FIELDS(paddingVertical, container))

} // namespace Kvd::UiExt
