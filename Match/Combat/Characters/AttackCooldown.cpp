#include "Combat/Characters/AttackCooldown.h"

#include "Combat/Buffs/CharacterBuffs.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Configurations/PveBotConfiguration.h"

namespace Gameplay {

float GetBotAttackCooldown(Contexts& contexts, GameEntity bot) {
    if (!bot.Has<BotComponent>() || !bot.Has<CharacterComponent>()) return 0;
    float cooldown = bot.Get<BotComponent>().config->attacks.GetValue(AttackParams::attackCooldown);
    CharacterBuffs<AttackCooldownReductionBuffComponent>(contexts).ForEach(bot.Get<EntityIdComponent>().id,
        [&](const AttackCooldownReductionBuffComponent& buff) { cooldown *= buff.attackCooldownReductionCoef; });
    return cooldown;
}

} // namespace Gameplay
