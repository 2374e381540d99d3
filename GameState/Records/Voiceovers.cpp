#include "Records/Voiceovers.h"

#include "Types/Describe.h"

namespace Portable::Reference {

DESCRIBE(VoiceoverRef, BASE(EntityRef) FIELDS(isInstant, maxDelay, minDelay, sfx, weight))
DESCRIBE(DamageReceiveVoiceoverRef, BASE(VoiceoverRef) FIELDS(damageReceiveAmountMin))
DESCRIBE(HeroVoiceoverRef, BASE(EntityRef) FIELDS(heroRef, minPeriodBetweenVOSec, voDamageReceive, voDeath, voLevelUp,
                               voPickupMedkit, voStart))

} // namespace Portable::Reference
