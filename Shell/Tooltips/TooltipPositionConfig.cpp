#include "Shell/Tooltips/TooltipPositionConfig.h"

#include "Types/Describe.h"

namespace Kvd::Tooltips {

DESCRIBE(TooltipPositioningMode, VALUES(Sides, Point))
DESCRIBE(
    TooltipBoundingContainerSource, VALUES(TooltipBoundingContainerOrCanvas, TooltipBoundingContainerOnly, CanvasOnly))
DESCRIBE(TooltipIndent, FIELDS(left, right, top, bottom))
DESCRIBE(TooltipBoundingContainer, BASE(Component))
DESCRIBE(TooltipPositionConfig,
    BASE(Component) FIELDS(boundingContainer, boundingContainerPadding, positioningMode, anchoredPosition,
        leftSideArrow, rightSideArrow, topSideArrow, bottomSideArrow) FIELDS(leftSideArrowEnabled,
        rightSideArrowEnabled, topSideArrowEnabled, bottomSideArrowEnabled, leftPivot, rightPivot, topPivot,
        bottomPivot, bottomSidePriority, topSidePriority, rightSidePriority, leftSidePriority))

std::array<TooltipPositionConfig::Side, 4> TooltipPositionConfig::GetSides() const {
    return {{{TooltipSide::Top, topSideArrowEnabled ? topSideArrow.Get() : nullptr, topPivot, topSidePriority},
        {TooltipSide::Right, rightSideArrowEnabled ? rightSideArrow.Get() : nullptr, rightPivot, rightSidePriority},
        {TooltipSide::Bottom, bottomSideArrowEnabled ? bottomSideArrow.Get() : nullptr, bottomPivot,
            bottomSidePriority},
        {TooltipSide::Left, leftSideArrowEnabled ? leftSideArrow.Get() : nullptr, leftPivot, leftSidePriority}}};
}

} // namespace Kvd::Tooltips
