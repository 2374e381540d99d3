#include "Screens/HordeEvent/HordeEventRecordViewModels.h"

namespace Kvd::Features::HordeEvent::Presentation {

DESCRIBE(HordeEventDifficultyRefViewModel, PROPERTIES(hordeEventDifficultyRef) IMMUTABLE(hordeEventDifficultyRef))
DESCRIBE(HordeEventPointsViewModel,
    BASE(ITooltipWithNameAndDescriptionViewModel) PROPERTIES(hordeEventPointsRef) IMMUTABLE(hordeEventPointsRef))
DESCRIBE(HordeEventPremiumViewModel,
    BASE(IInventoryItemViewModel) PROPERTIES(hordeEventPremiumRef) IMMUTABLE(hordeEventPremiumRef))

static const Inventory::Presentation::ShowsItems<HordeEventPremiumRef, HordeEventPremiumViewModel> hordePremiumItems;

} // namespace Kvd::Features::HordeEvent::Presentation
