#pragma once
#include "Scene/SceneObject.h"

namespace Gameplay {

enum class OutlineKind { None, Danger, Aim };

// Outlines the figures of a view where walls hide them: a danger, or what the player is looking for. None ends it.
void OutlineThroughWalls(SceneObject& view, OutlineKind kind);

} // namespace Gameplay
