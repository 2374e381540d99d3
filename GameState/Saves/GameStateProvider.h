#pragma once
#include "Current/GameState.h"

namespace Kvd::StateSynchronizationChecker {

// Holds the player's state as the client has it; none outside a session.
struct IGameStateProvider {
    std::shared_ptr<GameState> gameState;
};

} // namespace Kvd::StateSynchronizationChecker

using Kvd::StateSynchronizationChecker::IGameStateProvider;
