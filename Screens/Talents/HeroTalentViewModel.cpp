#include "Screens/Talents/HeroTalentViewModel.h"

#include "Screens/Heroes/HeroViewModel.h"

namespace Kvd::Features::HeroTalents::Presentation {

DESCRIBE(HeroTalentViewModel, BASE(TalentViewModel) PROPERTIES(
                                  heroId, haveChildAndParentTalents, canPurchaseTalent, isLockedByHero, isFirstLocked))

} // namespace Kvd::Features::HeroTalents::Presentation
