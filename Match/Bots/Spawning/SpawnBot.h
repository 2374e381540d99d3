#pragma once
#include "Core/Components/ActionEvents.h"
#include "Core/Contexts.h"

namespace Gameplay {

// Creates a bot with its character object, its view and its mind. Without a rotation it faces the player.
// A bot whose data are faulty is logged as an error that names it; then nothing is left, and none is returned.
GameEntity SpawnBot(Contexts& contexts, const SpawnBotEventComponent& request);

// Creates a bot that has no mind and never moves: a target. Faulty data are handled as by SpawnBot.
GameEntity SpawnStaticBot(Contexts& contexts, Ref<BotAssemblyRef> assembly, Vector3 position, Quaternion rotation,
    bool playFX, Ref<ElementalShieldRef> shield = nullptr);

} // namespace Gameplay
