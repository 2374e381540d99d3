#include "Shell/Common/TutorialPointer.h"

#include "Input/Input.h"
#include "Shell/DialogViews/RootDialogView.h"
#include "Types/Describe.h"
#include "Ui/Button.h"
#include "Ui/Label.h"
#include "Ui/ScrollRect.h"
#include "Ui/Ui.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(TutorialPointer, BASE(Component) FIELDS(hand))

static constexpr float SmallHand = 0.65f;

static Vector2 CenterOnScreen(const RectTransform& rect) {
    const auto corners = rect.WorldCorners();
    return {(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2};
}

static bool IsAtOrBelow(const SceneObject* object, const SceneObject* ancestor) {
    while (object && object != ancestor) object = object->Parent();
    return object != nullptr;
}

Vector2 TutorialPointer::Center() const { return CenterOnScreen(Object().RequireComponent<RectTransform>()); }

void TutorialPointer::OnEnable() {
    _pointingCount++;
    _frames = 0;
    hand->Object().activeSelf(false);
}

void TutorialPointer::LateUpdate() {
    constexpr int32_t layoutFrames = 2;
    if (++_frames < layoutFrames) return;
    if (_frames == layoutFrames) ScrollIntoView();
    hand->Object().activeSelf(IsUncovered());
    PlaceHand();
}

void TutorialPointer::PlaceHand() const {
    const bool isMovedDown = hand->anchoredPosition().y < 0; // below what belongs to the control
    std::vector<Place> places;
    for (const auto& [along, scale] : {std::pair{0.5f, 1.f}, {0.5f, SmallHand}, {0.85f, SmallHand}}) {
        places.push_back({{along, 0}, 0, scale});
        if (!isMovedDown) places.push_back({{along, 1}, 180, scale});
    }
    if (!isMovedDown) places.insert(places.end(), {{{1, 0.5f}, 90, SmallHand}, {{0, 0.5f}, -90, SmallHand}});
    auto place = std::ranges::find_if(places, [this](const Place& each) { return HasRoom(each); });
    if (place == places.end()) { // it has to cover something
        places = {{{0.85f, 0.5f}, 0, SmallHand}, {{0.85f, 0.5f}, 180, SmallHand}, {{0.15f, 0.5f}, 0, SmallHand},
            {{0.15f, 0.5f}, 180, SmallHand}};
        place = std::ranges::find_if(places, [this](const Place& each) { return IsOnScreen(FindCovered(each)); });
        if (place == places.end()) place = places.begin();
    }
    hand->anchorMin(place->anchor);
    hand->anchorMax(place->anchor);
    hand->Object().transform.localEulerAngles({0, 0, place->degrees});
    hand->Object().transform.localScale({place->scale, place->scale, 1});
}

// Returns whether the object is another button or tile, and not the ground or the veil that the control lies on.
bool TutorialPointer::IsNeighbour(const SceneObject& object) const {
    const auto* button = object.GetComponentInParents<Button>();
    const SceneObject& other = button ? button->Object() : object;
    if (IsAtOrBelow(&other, Object().Parent())) return false;
    const auto& rect = *other.GetComponent<RectTransform>();
    if (rect.Contains(Center())) return button && IsAtOrBelow(&Object(), &other);
    const Vector2 own = Object().RequireComponent<RectTransform>().Size(), size = rect.Size();
    return button || (size.x < 2 * own.x && size.y < 2 * own.y);
}

// Returns the rectangle that a text takes on the screen.
static Rect PlaceOnScreen(Label& label) {
    const Rect box = Rect::Around(label.GetRect().WorldCorners());
    const Vector2 own = label.GetRect().Size(), text = label.GetTextLayout().size;
    if (box.IsEmpty()) return box;
    const Vector2 size = box.Size() * Vector2(std::min(text.x / own.x, 1.f), std::min(text.y / own.y, 1.f));
    const Vector2 corner = box.Min() + (box.Size() - size) * label.alignment();
    return Rect::FromCorners(corner, corner + size);
}

float TutorialPointer::GetUnit() const {
    const auto& control = Object().RequireComponent<RectTransform>();
    return Rect::Around(control.WorldCorners()).height / control.Size().y;
}

std::array<Vector2, 9> TutorialPointer::FindCovered(const Place& place) const {
    const Rect control = Rect::Around(Object().RequireComponent<RectTransform>().WorldCorners());
    const Vector2 tip = control.Min() + control.Size() * place.anchor + hand->anchoredPosition() * GetUnit();
    const float angle = place.degrees * std::numbers::pi_v<float> / 180;
    const Vector2 right = Vector2{std::cos(angle), std::sin(angle)} * (GetUnit() * place.scale), up{-right.y, right.x};
    std::array<Vector2, 9> points;
    size_t next = 0;
    for (const float x : {-26.f, 9.f, 42.f})
        for (const float y : {-14.f, -42.f, -76.f}) points[next++] = tip + right * x + up * y;
    return points;
}

bool TutorialPointer::IsOnScreen(const std::array<Vector2, 9>& points) const {
    const float margin = 16 * GetUnit(); // the hand bobs
    const auto& screen = Input::Get().screen;
    return std::ranges::all_of(points, [&](Vector2 point) {
        return std::min(point.x, point.y) >= margin && point.x <= float(screen.width) - margin &&
               point.y <= float(screen.height) - margin;
    });
}

// Returns whether the hand would lie on the screen, and on no neighbour of the control and no text.
bool TutorialPointer::HasRoom(const Place& place) const {
    const std::array<Vector2, 9> points = FindCovered(place);
    if (!IsOnScreen(points)) return false;
    Vector2 from = points[0], to = points[0];
    for (const Vector2 point : points) {
        const Graphic* hit = Ui::Current()->HitTest(point);
        if (hit && IsNeighbour(hit->Object())) return false;
        from = {std::min(from.x, point.x), std::min(from.y, point.y)};
        to = {std::max(to.x, point.x), std::max(to.y, point.y)};
    }
    const auto* dialog = Object().GetComponentInParents<Root::RootDialogView>();
    if (!dialog) return true;
    const Rect covered = Rect::FromCorners(from, to);
    return std::ranges::none_of(dialog->Object().GetComponentsInChildren<Label>(), [&](Label* label) {
        return !label->text().IsNullOrEmpty() && !IsAtOrBelow(&label->Object(), Object().Parent()) &&
               PlaceOnScreen(*label).Overlaps(covered);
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
    const auto view = viewport.WorldCorners(), own = Object().RequireComponent<RectTransform>().WorldCorners();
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
