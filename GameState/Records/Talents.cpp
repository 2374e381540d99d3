#include "Records/Talents.h"

#include "Types/Describe.h"

namespace Kvd::Features::TalentsCommon::Reference {

DESCRIBE(TalentBaseRef, BASE(EntityRef) FIELDS(lidDescription, lidName, modifiers, purchaseCost, sortingOrder, sprite))

} // namespace Kvd::Features::TalentsCommon::Reference

namespace Kvd::Features::HeroTalents::Reference {

DESCRIBE(HeroTalentRef, BASE(TalentBaseRef) FIELDS(childTalentRef, heroRef, parentTalentRef))

} // namespace Kvd::Features::HeroTalents::Reference

namespace Kvd::Features::PlayerTalents::Reference {

DESCRIBE(PlayerTalentRef, BASE(TalentBaseRef) FIELDS(childTalentRef, parentTalentRef, requiredLevelIndex))

} // namespace Kvd::Features::PlayerTalents::Reference

namespace Portable::Reference {

DESCRIBE(CheckTalentsRef, BASE(EntityRef) FIELDS(activityCondition, fight, maxCheckCount, talents, window))

} // namespace Portable::Reference
