#pragma once
#include "Core/Components/Bots.h"
#include "Core/GameContext.h"

// A bot has a timer component while its countdown runs. Times are in seconds; they pass slower for a slowed bot.
// Adding a timer that is running sets its time.
namespace Gameplay {

// Delays the bot's next shot. A running delay is only ever lengthened.
void AddBotShootDelayTimer(GameContext& game, GameEntity bot, float seconds);
void AddBotAttackTimer(GameContext& game, GameEntity bot, float seconds);
void AddBotCooldownTimer(GameContext& game, GameEntity bot, float seconds);
void AddBotJumpCooldownTimer(GameContext& game, GameEntity bot, float seconds);
void AddBotEnrangedTimer(GameContext& game, GameEntity bot, float seconds);
void AddBotInvulnerabilityTimer(GameContext& game, GameEntity bot, float seconds);

// Marks the entity of a countdown for deletion, if it exists.
void DeleteBotTimerEntity(GameContext& game, EntityId timerId);

// Ends a timer early, if it is running.
template<class Timer> void RemoveBotTimer(GameContext& game, GameEntity bot) {
    if (!bot.Has<Timer>()) return;
    DeleteBotTimerEntity(game, bot.Get<Timer>().timerId);
    bot.Remove<Timer>();
}

} // namespace Gameplay
