#pragma once
#include "Scene/SceneObject.h"

namespace Engine {

// Nobody can have meant to press what has only just appeared. While this is under way, a press that begins on its
// object or below it counts for nothing there. An animation sets it.
class Arrival final : public Component {
public:
    bool isUnderWay = false;

    // Returns whether the object is part of something that is still arriving.
    static bool IsUnderWayAbove(const SceneObject* object);
};
DESCRIBED(Arrival)

} // namespace Engine
