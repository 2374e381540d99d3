#include "Core/Configurations/PveBotConfiguration.h"

#include "Records/Bots.h"

namespace Gameplay::AI {

float BotAttacks::GetValue(AttackParams setting) const {
    const float* value = currentAttackRef->attacks.Find(setting);
    return value ? *value : 0;
}

PveBotConfiguration::PveBotConfiguration(Ref<BotAssemblyRef> botAssembly)
    : botAssemblyRef(botAssembly), botPrototypeRef(botAssembly->prototype),
      attacks{.currentAttackRef = botPrototypeRef->attacks[0]} {}

} // namespace Gameplay::AI
