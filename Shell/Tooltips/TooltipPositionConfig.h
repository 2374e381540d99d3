#pragma once
#include "Ui/RectTransform.h"

namespace Kvd::Tooltips {

// The side of its target on which a tooltip stands.
enum class TooltipSide : int32_t { None, Left, Right, Top, Bottom };
enum class TooltipPositioningMode : int32_t { Sides, Point };
DESCRIBED(TooltipPositioningMode)
enum class TooltipBoundingContainerSource : int32_t {
    TooltipBoundingContainerOrCanvas,
    TooltipBoundingContainerOnly,
    CanvasOnly
};
DESCRIBED(TooltipBoundingContainerSource)

// Moves each edge of a rectangle inward, in UI units.
struct TooltipIndent {
    float left = 0, right = 0, top = 0, bottom = 0;
};
DESCRIBED(TooltipIndent)

// Marks a rectangle that the tooltips below it must stay in.
class TooltipBoundingContainer final : public Component {};
DESCRIBED(TooltipBoundingContainer)

// The settings of a TooltipPositionService.
class TooltipPositionConfig final : public Component {
public:
    // The settings of one side.
    struct Side {
        TooltipSide side = TooltipSide::None;
        RectTransform* arrow = nullptr; // nullptr when the side can't be used
        float pivot = 0;
        int32_t priority = 0;
    };
    std::array<Side, 4> GetSides() const;

    TooltipBoundingContainerSource boundingContainer = TooltipBoundingContainerSource::TooltipBoundingContainerOrCanvas;
    TooltipIndent boundingContainerPadding;
    TooltipPositioningMode positioningMode = TooltipPositioningMode::Sides;
    Vector2 anchoredPosition; // in the Point mode
    // Direct children of the tooltip. Each is shown while the tooltip stands on that side.
    Handle<RectTransform> leftSideArrow, rightSideArrow, topSideArrow, bottomSideArrow;
    bool leftSideArrowEnabled = true, rightSideArrowEnabled = true, topSideArrowEnabled = true,
         bottomSideArrowEnabled = true;
    // Where the arrow sits along the tooltip's edge, from 0 to 1.
    float leftPivot = 0.5f, rightPivot = 0.5f, topPivot = 0.5f, bottomPivot = 0.5f;
    // The order in which the sides are tried: each of 0 to 3 once.
    int32_t bottomSidePriority = 0, topSidePriority = 1, rightSidePriority = 2, leftSidePriority = 3;
};
DESCRIBED(TooltipPositionConfig)

} // namespace Kvd::Tooltips
