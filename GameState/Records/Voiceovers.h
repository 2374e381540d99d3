#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Forward/Items.h"

namespace Portable::Reference {

// Something that a hero says.
struct VoiceoverRef : EntityRef {
    bool isInstant = false; // even when he has just said something
    float maxDelay = 0;     // in seconds
    float minDelay = 0;
    SoundAssetId sfx;
    float weight = 0;
};

struct DamageReceiveVoiceoverRef : VoiceoverRef {
    float damageReceiveAmountMin = 0; // least damage of one hit at which he speaks
};

// All that a hero says.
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
