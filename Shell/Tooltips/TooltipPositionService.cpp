/*
 * Keeps a tooltip's rectangle inside a bounding container, either at a configured point or on one
 * side of its parent. Awake must have fetched the rectangle before OnEnable finds the container,
 * rebuilds the layout and runs the first LateUpdate. Each LateUpdate moves the real rectangles,
 * measures them in the container's coordinates and corrects them. The chosen priority stays in
 * _lastPriority between frames, until OnDisable clears it.
 */
#include "Shell/Tooltips/TooltipPositionService.h"

#include "Types/Describe.h"
#include "Ui/Canvas.h"
#include "Ui/Layout.h"

namespace Kvd::Tooltips {

DESCRIBE(TooltipPositionService, BASE(Component) FIELDS(config))

namespace {

// The extent of a rectangle on one axis.
struct Span {
    float low, high;

    Span(const Rect& rect, Axis axis)
        : low(axis == Axis::Horizontal ? rect.x : rect.y), high(low + Along(axis, rect.Size())) {}

    // Returns the shift that brings it into the bounds. If it is too large, its low end wins.
    float ShiftInto(const Span& bounds) const {
        // In bounds from 0 to 100, a span from 90 to 120 gets -20, one from -15 to 5 gets 15, and
        // one that fits gets 0.
        return low < bounds.low ? bounds.low - low : std::min(0.f, bounds.high - high);
    }
};

Vector2 OnAxes(Axis first, float a, float b) { return first == Axis::Horizontal ? Vector2{a, b} : Vector2{b, a}; }

void Attach(RectTransform& rect, Vector2 anchor, Vector2 pivot, Vector2 position) {
    rect.anchorMin(anchor);
    rect.anchorMax(anchor);
    rect.pivot(pivot);
    rect.anchoredPosition(position);
}

} // namespace

// Disables the component before throwing, so that a broken setup does not fail again every frame.
void TooltipPositionService::Require(bool condition, const char* error) {
    if (condition) return;
    enabled(false);
    throw InvalidOperationException(error);
}

void TooltipPositionService::Awake() {
    Require(bool(config), "Field 'config' not set");
    _tooltip = Object().GetComponent<RectTransform>();
    const auto sides = config->GetSides();
    // GetSide returns the first match, so a second side with the same priority could never be
    // chosen.
    for (int32_t priority = 0; priority < 4; priority++)
        Require(std::ranges::count(sides, priority, &TooltipPositionConfig::Side::priority) <= 1,
            "invalid arrow priorities config");
}

void TooltipPositionService::OnEnable() {
    Require(bool(config), "Field 'config' not set");
    _container = FindBoundingContainer();
    Layout::ForceRebuildImmediate(*_tooltip); // or its size, and so its side, would be those of the last time
    LateUpdate();
}

void TooltipPositionService::LateUpdate() {
    Require(bool(config), "Field 'config' not set");
    Require(bool(_container), "Tooltip bounding container not found");
    config->positioningMode == TooltipPositioningMode::Point ? UpdatePoint() : ChooseSide();
}

RectTransform* TooltipPositionService::FindBoundingContainer() const {
    using enum TooltipBoundingContainerSource;
    const Component* found =
        config->boundingContainer == CanvasOnly ? nullptr : Object().GetComponentInParents<TooltipBoundingContainer>();
    // The loop doesn't stop at the first canvas, so the outermost one wins.
    if (!found && config->boundingContainer != TooltipBoundingContainerOnly)
        for (const SceneObject* object = &Object(); object; object = object->Parent())
            if (const auto* canvas = object->GetComponent<Canvas>()) found = canvas;
    return found ? found->Object().GetComponent<RectTransform>() : nullptr;
}

Rect TooltipPositionService::GetBounds() const {
    const Rect all = _container->rect();
    const auto [left, right, top, bottom] = config->boundingContainerPadding;
    return {all.x + left, all.y + bottom, all.width - left - right, all.height - top - bottom};
}

TooltipPositionConfig::Side TooltipPositionService::GetSide(int32_t priority) const {
    for (const auto& side : config->GetSides())
        if (side.priority == priority) return side;
    return {};
}

void TooltipPositionService::UpdatePoint() {
    // Starts from the configured position each time, so that the shifts of earlier frames don't
    // add up.
    _tooltip->anchoredPosition(config->anchoredPosition);
    const Rect box = _tooltip->RectIn(*_container), bounds = GetBounds();
    const auto shift = [&](Axis axis) { return Span(box, axis).ShiftInto({bounds, axis}); };
    _tooltip->anchoredPosition(config->anchoredPosition + Vector2{shift(Axis::Horizontal), shift(Axis::Vertical)});
}

void TooltipPositionService::ChooseSide() {
    const int32_t last = _lastPriority;
    // While the last side stays Perfect the loop doesn't run, so the tooltip doesn't jump to
    // another side that fits too.
    UpdateResult best = last < 0 ? UpdateResult::Failed : TrySide(last);
    for (int32_t priority = 0; priority < 4 && best != UpdateResult::Perfect; priority++) {
        if (priority == last) continue;
        const UpdateResult result = TrySide(priority);
        // Lower results are better, and a tie keeps the earlier find. With no side chosen yet the
        // first one is taken even if it Failed, so _lastPriority is valid after the loop.
        if (_lastPriority >= 0 && result >= best) continue;
        best = result;
        _lastPriority = priority;
    }
    if (best != UpdateResult::Perfect) TrySide(_lastPriority); // later tries have changed the layout
}

TooltipPositionService::UpdateResult TooltipPositionService::TrySide(int32_t priority) {
    const auto [side, arrow, pivot, _] = GetSide(priority);
    if (!arrow) return UpdateResult::Failed;
    for (const auto& other :
        {config->leftSideArrow, config->rightSideArrow, config->topSideArrow, config->bottomSideArrow})
        if (other) other->Object().activeSelf(other.Get() == arrow);

    // "Across" leads from the target to the tooltip, and "along" follows the edge with the arrow.
    const bool isBeside = side == TooltipSide::Left || side == TooltipSide::Right;
    const Axis across = isBeside ? Axis::Horizontal : Axis::Vertical,
               along = isBeside ? Axis::Vertical : Axis::Horizontal;
    const float far = side == TooltipSide::Right || side == TooltipSide::Top ? 1 : 0, away = 2 * far - 1;
    const float gap = Along(across, arrow->Size());
    // On the right side, with an arrow 8 wide, far and away are 1, and the tooltip's left edge
    // goes 8 past the target's right edge. On the left side they are 0 and -1.
    Attach(*_tooltip, OnAxes(across, far, 0.5f), OnAxes(across, 1 - far, pivot), OnAxes(across, away * gap, 0));
    Attach(*arrow, OnAxes(across, 1 - far, pivot), OnAxes(across, far, 0.5f), {});

    const Rect box = _tooltip->RectIn(*_container), bounds = GetBounds();
    // Widens the box by the gap, so that the arrow has to fit into the bounds too.
    Span depth(box, across);
    (away > 0 ? depth.low : depth.high) -= away * gap;
    const Span edge(box, along), tip(arrow->RectIn(*_container), along);
    // If the edge must slide by 20 but the arrow is 12 from the corner, the arrow follows by 12
    // and the side is Bad.
    const float push = depth.ShiftInto({bounds, across}), slide = edge.ShiftInto({bounds, along});
    // The arrow slides back to keep pointing at the target, but stops at the corner.
    const float followed = slide > 0   ? std::min(slide, tip.low - edge.low)
                           : slide < 0 ? std::max(slide, tip.high - edge.high)
                                       : 0;
    _tooltip->anchoredPosition(_tooltip->anchoredPosition() + OnAxes(across, push, slide));
    arrow->anchoredPosition(OnAxes(across, 0, -followed));
    // On the right side away is 1, so a push of -5 goes over the target and is Bad, while a push
    // of 5 widens the gap and is Acceptable.
    if (followed != slide || push * away < 0) return UpdateResult::Bad;
    return push == 0 ? UpdateResult::Perfect : UpdateResult::Acceptable;
}

} // namespace Kvd::Tooltips
