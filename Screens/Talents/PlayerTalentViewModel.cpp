#include "Screens/Talents/PlayerTalentViewModel.h"

namespace Kvd::Features::PlayerTalents::Presentation {

DESCRIBE(PlayerTalentViewModel,
    BASE(TalentViewModel) PROPERTIES(requiredLevel, isFirstInLevel, isLastInLevel, isNotFirstAndLastInLevel,
        canPurchaseTalent, isLockedByLevel, isLockedByLevelAndNotByPrev, isLockedByPrevAndNotByLevel,
        isFirstLockedByLevel) IMMUTABLE(requiredLevel, isFirstInLevel, isLastInLevel, isNotFirstAndLastInLevel))

} // namespace Kvd::Features::PlayerTalents::Presentation
