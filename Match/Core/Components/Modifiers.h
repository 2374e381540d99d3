#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"

// Modifiers and their buffs.

namespace Kvd::Features::Gameplay::Modifiers::Components {

// A modifier: it gives a buff while its trigger holds.
struct ModifierComponent {
    bool isActive = false; // its trigger holds
    EntityId buffId;       // the entity with the buff, while there is one
    Ref<ModifierRef> modifierRef;
    EntityId masterCharacterEntityId; // whose modifier it is
    EntityId masterBuffId;            // the buff that gave it
};

// The effect of a modifier while its trigger holds, on an entity of its own.
struct BuffComponent {
    EntityId sourceEntityCharacterId; // whose buff it is
    bool justAdded = false;           // until its system has seen it
    Ref<ModifierRef> modifierRef;
};

// Requests the deletion of the modifier and its buff.
struct DeleteRequestedComponent {};

// The weapon that the modifier belongs to.
struct MasterEntityDataComponent {
    EntityId masterEntityId;
};

struct TriggerProgressComponent {
    float progress = 0; // 0 to 1, for display
};

// Not used by the game.
struct BuffHUDVFXComponent {
    PassiveHUDVFXType hudVfxType{};
};

// The entities that made the trigger fire.
struct TriggerParticipantsComponent {
    List<ParticipantData> participants;
};

// The chance that the buff takes effect, for each weapon.
struct WeaponDependentBuffDataComponent {
    struct WeaponData {
        int32_t currentFailShotsCount = 0;
        float currentPerkProcChance = 0;
    };

    float chanceCoef = 0, rateOfFireCoef = 0;
    Map<EntityId, WeaponData> weaponData;
};

} // namespace Kvd::Features::Gameplay::Modifiers::Components
