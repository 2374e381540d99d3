#include "Shell/Common/TutorialPointer.h"

#include "Input/Input.h"
#include "Types/Describe.h"
#include "Ui/Button.h"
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
    if (++_frames < layoutFrames) return;
    if (_frames == layoutFrames) ScrollIntoView();
    Point(IsUncovered());
    PlaceHand();
}

void TutorialPointer::PlaceHand() const {
    const auto place = [this](Vector2 anchor, float degrees, float scale) {
        hand->anchorMin(anchor);
        hand->anchorMax(anchor);
        hand->Object().transform.localEulerAngles({0, 0, degrees});
        hand->Object().transform.localScale({scale, scale, 1});
    };
    if (HasRoom(false)) return place({0.5f, 0}, 0, 1);
    const bool isMovedDown = hand->anchoredPosition().y < 0; // below what belongs to the control
    if (!isMovedDown && HasRoom(true)) return place({0.5f, 1}, 180, 1);
    place({0.85f, 0.5f}, 0, 0.65f);
}

// Returns whether the object is another button or tile, and not the ground or the veil that the control lies on.
bool TutorialPointer::IsNeighbour(const SceneObject& object) const {
    const auto* button = object.GetComponentInParents<Button>();
    const SceneObject& other = button ? button->Object() : object;
    if (IsAtOrBelow(&other, Object().Parent())) return false;
    const auto& rect = *other.GetComponent<RectTransform>();
    if (!button) return rect.Size().y < 2 * Object().GetComponent<RectTransform>()->Size().y;
    return !rect.Contains(Center()) || IsAtOrBelow(&Object(), &other);
}

// Returns whether the hand would lie on the screen, and on no neighbour of the control.
bool TutorialPointer::HasRoom(bool isAbove) const {
    const auto& control = *Object().GetComponent<RectTransform>();
    const auto corners = control.WorldCorners();
    const float unit = (corners[2].y - corners[0].y) / control.Size().y;
    const float edge = isAbove ? corners[2].y : corners[0].y;
    const float margin = 16 * unit; // of the screen; it bobs
    return std::ranges::all_of(std::array{20, 50, 80}, [&](float distance) {
        const float y = edge + (hand->anchoredPosition().y + (isAbove ? distance : -distance)) * unit;
        if (y < margin || y > float(Input::Get().screen.height) - margin) return false;
        const Graphic* hit = Ui::Current()->HitTest({Center().x, y});
        return !hit || !IsNeighbour(hit->Object());
    });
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
