#pragma once
#include "Core/Contexts.h"
#include "Reference/TextIds.h"

namespace Kvd::DamageLogRecorder {

// What has changed a damage: "Critical", "Decrease", "Increase", "IncreaseCoef" or "DecreaseCoef".
struct DamageEventModifierData {
    String id;
    float value = 0;
};

struct DamageEventData {
    EntityId targetId;
    EntityRefId targetBotId; // its assembly; none for the player or a bot that is gone
    EntityId invokerId;
    EntityRefId invokerBotId;
    float initialDamage = 0; // before it was changed
    float modifiedDamage = 0;
    EntityRefId source;              // or the damage itself when it has none
    int32_t modifiersStartIndex = 0; // in the log
    int32_t modifiersCount = 0;
    float time = 0; // on the clock of the match
};

// Records every damage that was done, for developers.
struct DamageEventLog {
    List<DamageEventData> events;
    List<DamageEventModifierData> modifiers; // of all events, one after the other

    void AddDamageEvent(GameContext& game, EventsEntity event);
};

} // namespace Kvd::DamageLogRecorder
