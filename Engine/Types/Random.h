#pragma once
#include "Types/Vector.h"

// Chance for effects, bots and picks, different in every run and on every thread. Rules that must come out the same
// again have generators of their own.
namespace Engine::Random {

// Restarts the sequence of the calling thread, so that a test or a replay draws the same numbers again.
void Seed(uint32_t seed);

// From 0 to 1; it may be either.
float Value();
// Both ends may come.
float Range(float min, float max);
// The upper end never comes, but when both are equal.
int32_t Range(int32_t min, int32_t max);

// Anywhere within the circle or on the sphere around the origin whose radius is 1.
Vector2 InsideUnitCircle();
Vector3 OnUnitSphere();

} // namespace Engine::Random
