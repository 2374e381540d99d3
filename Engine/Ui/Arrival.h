#pragma once
#include "Scene/SceneObject.h"

namespace Engine {

// Guards what has only just appeared against presses that were meant for something else. While this is under way, a
// press that begins on its object or below it has no effect there. An animation sets it.
class Arrival final : public Component {
public:
    bool isUnderWay = false;

    // Returns whether the object is part of something that is still arriving.
    static bool IsUnderWayAbove(const SceneObject* object);
};
DESCRIBED(Arrival)

} // namespace Engine
