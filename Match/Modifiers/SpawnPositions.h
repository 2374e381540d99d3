#pragma once
#include "Core/Contexts.h"

namespace Gameplay {

// The characters that the buff is about: its owner, or those who made its trigger fire. Those that are gone are left
// out.
std::vector<GameEntity> GetTargets(GameContext& game, ModifiersEntity buff, SpawnPositionType type);

// Where something of the buff begins. None when the character that is meant is gone.
std::optional<Vector3> TryToGetFirstSpawnPosition(GameContext& game, ModifiersEntity buff, SpawnPositionType type);

} // namespace Gameplay
