#pragma once
#include "Types/Vector.h"

// Random numbers for effects and bots, with a separate generator on each thread. Rules that must be reproducible use
// generators of their own.
namespace Engine::Random {

// Restarts the sequence of the calling thread, so that a test or a replay draws the same numbers again.
void Seed(uint32_t seed);

// Returns a number from 0 to 1, both included.
float Value();
// Returns a number from min to max, both included.
float Range(float min, float max);
// The upper end is excluded, unless both are equal.
int32_t Range(int32_t min, int32_t max);

// Anywhere within the circle or on the sphere around the origin whose radius is 1.
Vector2 InsideUnitCircle();
Vector3 OnUnitSphere();

} // namespace Engine::Random
