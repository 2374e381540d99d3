#pragma once
#include "Core/Contexts.h"

namespace Gameplay {

// Takes the view that the bot's BotComponent names from the pool, puts it at the bot's place, and gives the bot a
// component for each interface that the view implements. Throws when the template is missing or is no bot's view.
void AddBotView(Contexts& contexts, GameEntity bot, float scale, bool skipEmergence);

} // namespace Gameplay
