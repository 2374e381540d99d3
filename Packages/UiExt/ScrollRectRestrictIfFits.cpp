#include "Types/Describe.h"
#include "UiExt/RectTransformExtensions.h"

namespace Kvd::UiExt {

// Keeps the scroll view of its object from rubber-banding while its content fits into the viewport.
class ScrollRectRestrictIfFits final : public Component, public IUpdate {
    void OnEnable() override { Update(); }
    void Update() override {
        ScrollRect& scroll = Object().RequireComponent<ScrollRect>();
        const RectTransform& viewport = EngineUI::GetViewport(scroll);
        const RectTransform& content = scroll.content ? *scroll.content : Object().RequireComponent<RectTransform>();
        constexpr float tolerance = 0.01f; // of the conversion between their spaces
        const Vector2 spare = viewport.Size() - content.RectIn(viewport).Size();
        scroll.movementType = std::min(spare.x, spare.y) >= -tolerance ? MovementType::Clamped : MovementType::Elastic;
    }
};
DESCRIBE(ScrollRectRestrictIfFits, BASE(Component))

} // namespace Kvd::UiExt
