#pragma once
#include "Core/Configurations/BotAttacks.h"
#include "Core/Forward.h"

namespace Utils {
class IRandomHelper;
}

namespace Gameplay::AI {

// The stats of one bot. Values common to its kind are read from the two records.
struct PveBotConfiguration {
    explicit PveBotConfiguration(Ref<BotAssemblyRef> botAssembly);
    // Returns a configuration whose move speed deviates at random, within the prototype's limit.
    PveBotConfiguration(Ref<BotAssemblyRef> botAssembly, ::Utils::IRandomHelper& random);

    const Ref<BotAssemblyRef> botAssemblyRef;
    const Ref<BotPrototypeRef> botPrototypeRef;
    BotAttacks attacks;
    float moveSpeed; // metres per second

    float baseHp() const;
    float height() const;
    float turnSpeed() const; // degrees per second
    // How long the bot keeps aiming at the start of a dash, and the interval of its target updates, in seconds.
    float dashReactionDelay() const;
    float moveDelayMin() const;
    float moveDelayMax() const;
    bool isBoss() const;
    bool projectileAutoTarget() const;
    LocalizedStringId displayName() const;
    const List<String>& affixNames() const;
    EntityRefId botPrototypeId() const;

    bool canStartIgnore() const { return bool(botIgnoreRef()); }
    Ref<BotWanderRef> botWanderRef() const;
    Ref<BotWanderRef> botIgnoreRef() const;
    Ref<BotWanderRef> botPreWanderRef() const;
};

} // namespace Gameplay::AI

namespace Gameplay {

// A bot's starting numbers, for the debug page of enemy statistics.
struct InitialBotStats {
    EntityRefId botPrototypeId;
    float healthMax = 0, shieldHealthMax = 0, moveSpeed = 0;
    List<String> attacksParams, modifiers;
};

} // namespace Gameplay
