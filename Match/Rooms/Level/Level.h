#pragma once
#include "Scene/Component.h"
#include "Types/List.h"
#include "Types/Vector.h"

namespace Gameplay {

// Marks the root object of a level.
struct Level final : Component {
    struct Path {
        List<Vector3> points;
    };

    List<Path> paths; // notes of the level's author; the game doesn't read them
};
DESCRIBED(Level::Path)
DESCRIBED(Level)

// Passes the parameters of a room to the animator on its object.
struct SceneAnimator final : Component {
    void SetValue(const String& parameter, float value) const;
};
DESCRIBED(SceneAnimator)

} // namespace Gameplay
