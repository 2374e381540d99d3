#include "Screens/HordeEvent/HordeEventPointsRewardViewModel.h"

#include "Types/Describe.h"

namespace Kvd::Features::HordeEvent::Presentation {

DESCRIBE(HordeEventPointsRewardViewModel, PROPERTIES(name, description, pointsRef, points))
DESCRIBE(HordeEventBonusPointsRewardsViewModel, BASE(HordeEventPointsRewardViewModel) PROPERTIES(premiumRef, bonusCoef))

} // namespace Kvd::Features::HordeEvent::Presentation
