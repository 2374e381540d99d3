#pragma once
#include "Scene/Component.h"
#include "Types/Vector.h"

namespace Engine {

// What rays and other bodies meet; the layer of its object says which of them do. It is a box whose surface stands out
// by the radius: a ball has no size, and a capsule only a height.
class Collider : public Component {
public:
    Vector3 center, size; // in the object
    float radius = 0;
    bool isTrigger = false; // stops nothing

    // All that are active.
    static const std::vector<Collider*>& All();

    // From a point in the world to the nearest one of the surface: 0 or less inside.
    struct Gap {
        float distance = 0;
        Vector3 normal; // from the surface to the point, of length 1; zero deep inside
    };
    Gap GapTo(Vector3 point) const;

protected:
    void OnEnable() override;
    void OnDisable() override;
};
DESCRIBED(Collider)

} // namespace Engine
