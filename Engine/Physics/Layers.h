#pragma once

// Which layers collide. It applies to character moves, bodies and triggers, never to queries.
namespace Engine::Physics {

// Makes a layer collide with each layer of the mask, in both directions. No layers collide until this is called.
void Meets(int32_t layer, int32_t mask);
// Returns the mask of the layers that a layer collides with.
int32_t MetLayers(int32_t layer);

} // namespace Engine::Physics
