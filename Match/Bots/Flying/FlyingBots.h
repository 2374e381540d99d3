#pragma once
#include "Bots/Mind/Executor.h"

// What the spawner and the mind need to know of flying bots.
namespace Gameplay::AI {

bool IsFlyingBotType(BotType type);
// Gives a new bot its path agent and controller. The first flyer of a room has the grid of the air built.
void AddFlying(Contexts& contexts, GameEntity bot);
// Returns nullptr for a type that doesn't fly.
std::unique_ptr<IExecutor> CreateFlyingStrategy(Mind& mind);

} // namespace Gameplay::AI
