#include "Ui/RectTransform.h"

#include "Types/Describe.h"
#include "Ui/Canvas.h"
#include "Ui/Layout.h"

namespace Engine {

DESCRIBE(RectEdge, VALUES(Left, Right, Top, Bottom))
DESCRIBE(RectTransform, BASE(Component) PROPERTIES(anchorMin, anchorMax, pivot, anchoredPosition, sizeDelta, depth))

RectTransform* RectTransform::Parent() const {
    return Object().Parent() ? Object().Parent()->GetComponent<RectTransform>() : nullptr;
}

bool RectTransform::Place::IsFinite() const {
    const Vector2 sum = anchorMin + anchorMax + pivot + anchoredPosition + sizeDelta;
    return std::isfinite(sum.x + sum.y + depth);
}

void RectTransform::SetPlace(const Place& place) {
    if (_place == place || !place.IsFinite()) return;
    const bool hasListeners = Object().IsActive();
    const Rect before = hasListeners ? rect() : Rect();
    _place = place;
    Object().transform.MarkChanged();
    if (hasListeners && rect() != before) TellRectChanged();
}

Vector2 RectTransform::Size() const {
    const RectTransform* parent = _place.anchorMin == _place.anchorMax ? nullptr : Parent();
    return parent ? parent->Size() * (_place.anchorMax - _place.anchorMin) + _place.sizeDelta : _place.sizeDelta;
}

Rect RectTransform::rect() const {
    const Vector2 size = Size(), corner = -(pivot() * size);
    return {corner.x, corner.y, size.x, size.y};
}

void RectTransform::offsetMin(Vector2 value) {
    const Vector2 change = value - offsetMin();
    Place place = _place;
    place.sizeDelta = place.sizeDelta - change;
    place.anchoredPosition += change * (Vector2{1, 1} - place.pivot);
    SetPlace(place);
}

void RectTransform::offsetMax(Vector2 value) {
    const Vector2 change = value - offsetMax();
    Place place = _place;
    place.sizeDelta += change;
    place.anchoredPosition += change * place.pivot;
    SetPlace(place);
}

std::array<Vector3, 4> RectTransform::LocalCorners() const {
    const Rect area = rect();
    return {{{area.x, area.y}, {area.x, area.YMax()}, {area.XMax(), area.YMax()}, {area.XMax(), area.y}}};
}

std::array<Vector3, 4> RectTransform::WorldCorners() const {
    std::array<Vector3, 4> corners = LocalCorners();
    for (Vector3& corner : corners) corner = Object().transform.LocalToWorld().TransformPoint(corner);
    return corners;
}

Rect RectTransform::RectIn(const RectTransform& space) const {
    std::array<Vector3, 4> corners = LocalCorners();
    const auto move = [&](const Matrix& matrix) {
        for (Vector3& corner : corners) corner = matrix.TransformPoint(corner);
    };
    // Only as far up as needed: from a world where both are scaled to nothing there is no way back.
    const SceneObject* object = &Object();
    for (; object && object != &space.Object(); object = object->Parent()) {
        const Transform& transform = object->transform;
        move(Matrix::Place(transform.localPosition(), transform.localRotation(), transform.localScale()));
    }
    if (!object) move(space.Object().transform.WorldToLocal());
    return Rect::Around(corners);
}

void RectTransform::SetInsetAndSizeFromParentEdge(RectEdge edge, float inset, float size) {
    const Axis axis = edge == RectEdge::Left || edge == RectEdge::Right ? Axis::Horizontal : Axis::Vertical;
    const bool isFar = edge == RectEdge::Right || edge == RectEdge::Top;
    const float ownPivot = Along(axis, pivot());
    Place place = _place;
    Along(axis, place.anchorMin) = Along(axis, place.anchorMax) = isFar ? 1 : 0;
    Along(axis, place.sizeDelta) = size;
    Along(axis, place.anchoredPosition) = isFar ? -(inset + size * (1 - ownPivot)) : inset + size * ownPivot;
    SetPlace(place);
}

void RectTransform::SetSizeWithCurrentAnchors(Axis axis, float size) {
    const RectTransform* parent = Parent();
    const float between = parent ? Along(axis, parent->Size() * (anchorMax() - anchorMin())) : 0;
    Vector2 newSize = sizeDelta();
    Along(axis, newSize) = size - between;
    sizeDelta(newSize);
}

bool RectTransform::Contains(Vector2 worldPoint) const {
    const Vector3 point = Object().transform.WorldToLocal().TransformPoint({worldPoint.x, worldPoint.y});
    return rect().Contains({point.x, point.y});
}

Vector2 RectTransform::AnchorPoint() const {
    const RectTransform* parent = Parent();
    if (!parent) return {};
    const Rect outer = parent->rect();
    return outer.Min() + outer.Size() * (anchorMin() + (anchorMax() - anchorMin()) * pivot());
}

Vector3 RectTransform::localPosition() const {
    const Vector2 position = AnchorPoint() + anchoredPosition();
    return {position.x, position.y, depth()};
}

void RectTransform::localPosition(Vector3 value) {
    Place place = _place;
    place.anchoredPosition = Vector2{value.x, value.y} - AnchorPoint();
    place.depth = value.z;
    SetPlace(place);
}

void RectTransform::TellRectChanged() const {
    if (!Object().IsActive()) return;
    // The callbacks may add to both lists.
    for (size_t i = 0; i < Object().Components().size(); i++) {
        const Component& component = *Object().Components()[i];
        if (auto* receiver = component.IsActive() ? component.As<IRectChanged>() : nullptr) receiver->RectChanged();
    }
    for (size_t i = 0; i < Object().Children().size(); i++) {
        const auto* child = Object().Children()[i]->GetComponent<RectTransform>();
        if (child && child->anchorMin() != child->anchorMax()) child->TellRectChanged();
    }
}

void RectTransform::OnEnable() { Layout::MarkForRebuild(*this); }
void RectTransform::OnDisable() {
    if (Canvas* canvas = _graphic ? _graphic->GetCanvas() : nullptr) canvas->MarkTree(); // nothing is shown without it
    Layout::MarkForRebuild(*this);
}

void RectTransform::Moved() {
    if (_graphic) _graphic->MarkCanvas();
}

void RectTransform::ParentChanged() {
    TellRectChanged();
    Layout::MarkForRebuild(*this);
}

void RectTransform::ChildrenChanged() {
    if (auto* canvas = Object().GetComponentInParents<Canvas>()) canvas->MarkTree();
    Layout::MarkForRebuild(*this);
}

} // namespace Engine
