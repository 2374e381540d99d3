/*
 * Computes a bot's attack cooldown from its configuration and the buffs on it; an entity that
 * lacks the bot or character component gets 0.
 */
#include "Match/Bots/AttackCooldown.h"

#include "Match/Bots/PveBotConfiguration.h"
#include "Match/Components/Bots.h"
#include "Match/Components/Characters.h"
#include "Match/Components/Entities.h"
#include "Match/Components/WeaponBuffs.h"
#include "Match/Modifiers/CharacterBuffs.h"

namespace Gameplay {

float GetBotAttackCooldown(Contexts& contexts, GameEntity bot) {
    if (!bot.Has<BotComponent>() || !bot.Has<CharacterComponent>()) return 0;
    float cooldown = bot.Get<BotComponent>().config->attacks.GetValue(AttackParams::attackCooldown);
    // Each coefficient is the part that remains, and they multiply: a cooldown of 2 with two buffs
    // of 0.5 becomes 0.5. Without buffs the configured value stays.
    CharacterBuffs<AttackCooldownReductionBuffComponent>(contexts).ForEach(bot.Get<EntityIdComponent>().id,
        [&](const AttackCooldownReductionBuffComponent& buff) { cooldown *= buff.attackCooldownReductionCoef; });
    return cooldown;
}

} // namespace Gameplay
