#pragma once
#include "Records/Forward.h"

namespace Portable::Reference {

struct VoiceoverRef : EntityRef {
    bool isInstant = false;
    float maxDelay = 0;
    float minDelay = 0;
    SoundAssetId sfx;
    float weight = 0;
};

struct DamageReceiveVoiceoverRef : VoiceoverRef {
    float damageReceiveAmountMin = 0;
};

struct HeroVoiceoverRef : EntityRef {
    Ref<HeroRef> heroRef;
    float minPeriodBetweenVOSec = 0;
    Ref<DamageReceiveVoiceoverRef> voDamageReceive;
    Ref<VoiceoverRef> voDeath;
    Ref<VoiceoverRef> voLevelUp;
    Ref<VoiceoverRef> voPickupMedkit;
    Ref<VoiceoverRef> voStart;
};

} // namespace Portable::Reference
