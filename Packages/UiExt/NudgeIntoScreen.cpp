#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Ui/Canvas.h"

namespace Kvd::UiExt {

// Moves a popup into its canvas, a frame after it appears or its size changes. Not used by the game.
class NudgeIntoScreen final : public Component, public IRectChanged {
public:
    Handle<RectTransform> target;
    Vector2 stickyMargins; // the least distance from the edges

private:
    void OnEnable() override { RectChanged(); }
    void OnDisable() override { _finisher.Dispose(); }
    void RectChanged() override {
        _finisher = Application::Get().Frames().Take(1).Subscribe([this] { Nudge(); });
    }

    void Nudge() const {
        const auto& canvas =
            *target->Object().Parent()->GetComponentInParents<Canvas>()->Object().GetComponent<RectTransform>();
        const Rect box = target->RectIn(canvas), room = canvas.rect();
        const Vector2 shift = Min(room.Max() - box.Max() - stickyMargins, Vector2()) +
                              Max(room.Min() - box.Min() + stickyMargins, Vector2());
        target->anchoredPosition(target->anchoredPosition() + shift);
    }

    Disposable _finisher;
};
DESCRIBE(NudgeIntoScreen, BASE(Component) FIELDS(target, stickyMargins))

} // namespace Kvd::UiExt
