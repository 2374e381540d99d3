/*
 * Describes the tooltip view models by listing their properties, all of them also as immutable;
 * the two models made from records name the interface as their base, so name and description are
 * listed once for both.
 */
#include "Shell/Tooltips/TooltipViewModels.h"

#include "Types/Describe.h"

namespace Kvd::Features::Tooltips {

DESCRIBE(ITooltipWithNameAndDescriptionViewModel, PROPERTIES(name, description) IMMUTABLE(name, description))
DESCRIBE(NameWithDescriptionTooltipRefViewModel,
    BASE(ITooltipWithNameAndDescriptionViewModel) PROPERTIES(nameWithDescriptionTooltipRef)
        IMMUTABLE(nameWithDescriptionTooltipRef))
DESCRIBE(BotAssemblyRefViewModel,
    BASE(ITooltipWithNameAndDescriptionViewModel) PROPERTIES(botAssemblyRef) IMMUTABLE(botAssemblyRef))
DESCRIBE(FeaturedItemViewModel, PROPERTIES(icon, name, tooltipViewModel) IMMUTABLE(icon, name, tooltipViewModel))

} // namespace Kvd::Features::Tooltips
