#include "Current/Talents.h"

#include "Types/Describe.h"

namespace Kvd::Features::HeroTalents::Rules {

DESCRIBE(HeroTalentState, FIELDS(talentRef, heroId, isPurchased) UNIQUE(talentRef))
DESCRIBE(HeroTalentsState, FIELDS(totalPurchaseCount))

} // namespace Kvd::Features::HeroTalents::Rules

namespace Kvd::Features::PlayerTalents::State {

DESCRIBE(PlayerTalentState, FIELDS(talentRef, isPurchased) UNIQUE(talentRef))

} // namespace Kvd::Features::PlayerTalents::State

namespace Kvd::Features::PlayerTalents::Scripts::Rules {

DESCRIBE(PlayerTalentsState, FIELDS(totalPurchaseCount))

} // namespace Kvd::Features::PlayerTalents::Scripts::Rules

namespace Kvd::Features::TalentsReminder::State {

DESCRIBE(TalentsReminderState, FIELDS(reminderCounter))

} // namespace Kvd::Features::TalentsReminder::State
