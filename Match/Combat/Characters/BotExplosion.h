#pragma once
#include "Core/Contexts.h"

// Bots with AutoExplodeOnDeath.
namespace Gameplay {

// Starts the countdown, in seconds; from now on nothing stuns the bot. `autoStarted` says that its own attack started
// it, not its death.
void StartBotDeathExploding(Contexts& contexts, GameEntity bot, bool autoStarted, float delayBeforeAttack);

// Blows the bot up now, and deletes it.
void AutoExplode(Contexts& contexts, GameEntity bot);

// Stops the bot's idle sounds, and plays the one of its death.
void PlayDeathSFX(SfxContext& sfx, GameEntity bot, bool hasExploded);

} // namespace Gameplay
