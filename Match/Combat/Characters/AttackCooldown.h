#pragma once
#include "Core/Contexts.h"

namespace Gameplay {

// Seconds from one use of the bot's current attack to the next, as its buffs make them; 0 for others than bots.
float GetBotAttackCooldown(Contexts& contexts, GameEntity bot);

} // namespace Gameplay
