#include "Shell/Common/TutorialPointer.h"

#include "Types/Describe.h"
#include "Ui/ScrollRect.h"
#include "Ui/Ui.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(TutorialPointer, BASE(Component) FIELDS(hand))

static Vector2 CenterOnScreen(const RectTransform& rect) {
    const auto corners = rect.WorldCorners();
    return {(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2};
}

static bool IsAtOrBelow(const SceneObject* object, const SceneObject* ancestor) {
    while (object && object != ancestor) object = object->Parent();
    return object != nullptr;
}

Vector2 TutorialPointer::Center() const { return CenterOnScreen(*Object().GetComponent<RectTransform>()); }

void TutorialPointer::OnEnable() {
    _frames = 0;
    Point(false);
}

void TutorialPointer::Point(bool isPointing) {
    hand->Object().activeSelf(isPointing);
    _pointingCount += isPointing - std::exchange(_isCounted, isPointing);
}

void TutorialPointer::LateUpdate() {
    constexpr int32_t layoutFrames = 2;
    constexpr float handLength = 110; // in the units of the canvas; with less room below, it points from above
    if (++_frames < layoutFrames) return;
    if (_frames == layoutFrames) ScrollIntoView();
    Point(IsUncovered());
    const auto& control = *Object().GetComponent<RectTransform>();
    const auto corners = control.WorldCorners();
    const bool isAbove = corners[0].y * control.Size().y < handLength * (corners[2].y - corners[0].y);
    const Vector2 edge = {0.5f, isAbove ? 1.f : 0.f};
    hand->anchorMin(edge);
    hand->anchorMax(edge);
    hand->Object().transform.localEulerAngles({0, 0, isAbove ? 180.f : 0.f});
}

bool TutorialPointer::IsUncovered() const {
    const Graphic* hit = Ui::Current()->HitTest(Center());
    const SceneObject* control = Object().Parent();
    return hit && (IsAtOrBelow(&hit->Object(), control) || IsAtOrBelow(control, &hit->Object()));
}

void TutorialPointer::ScrollIntoView() const {
    auto* scroll = Object().GetComponentInParents<ScrollRect>();
    if (!scroll || !scroll->content) return;
    const RectTransform& viewport =
        scroll->viewport ? *scroll->viewport : *scroll->Object().GetComponent<RectTransform>();
    const auto view = viewport.WorldCorners(), own = Object().GetComponent<RectTransform>()->WorldCorners();
    const auto missing = [](float low, float high, float viewLow, float viewHigh) {
        return std::max(viewLow - low, 0.f) - std::max(high - viewHigh, 0.f);
    };
    Transform& content = scroll->content->Object().transform;
    content.position(
        content.position() + Vector3{scroll->horizontal ? missing(own[0].x, own[2].x, view[0].x, view[2].x) : 0,
                                 scroll->vertical ? missing(own[0].y, own[2].y, view[0].y, view[2].y) : 0, 0});
    scroll->StopMovement();
}

} // namespace Kvd::Ibo::UI::Meta
