#pragma once
#include "Core/Forward.h"
#include "Records/BotAttacks.h"

namespace Gameplay::AI {

// The attacks of a bot, of which it uses one at a time.
struct BotAttacks {
    Ref<BotAttackRef> currentAttackRef;
    float damageMultiplier = 1;

    // A setting of the current attack; 0 when it has no such setting.
    float GetValue(AttackParams setting) const;
    // The first of this kind among the records beside the current attack, or none.
    template<class T> Ref<T> GetAdditionalRef() const {
        for (const Ref<EntityRef> record : currentAttackRef->additional)
            if (const Ref<T> found = record.As<T>()) return found;
        return nullptr;
    }
};

// A bot as its records describe it.
struct PveBotConfiguration {
    // The first attack is the current one.
    explicit PveBotConfiguration(Ref<BotAssemblyRef> botAssembly);

    const Ref<BotAssemblyRef> botAssemblyRef;
    const Ref<BotPrototypeRef> botPrototypeRef;
    BotAttacks attacks;
};

} // namespace Gameplay::AI
