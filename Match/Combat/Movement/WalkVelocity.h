#pragma once
#include "Core/GameContext.h"

namespace Gameplay {

// Turns the direction that a character wants to go into its velocity: with sprint, dash and acceleration. It updates
// the character's CharacterInput, CharacterVelocity and LastCharacterMovement. The result is in world space, in metres
// per second, and horizontal.
Vector3 UpdateWalkVelocity(
    const struct GameConfig& config, GameEntity character, const SceneObject& body, Vector3 direction, float dt);

// Returns the move, shortened as far as the ground below the character slopes along it.
Vector3 CorrectForSlope(const GameConfig& config, GameEntity character, const SceneObject& body, Vector3 move);

} // namespace Gameplay
