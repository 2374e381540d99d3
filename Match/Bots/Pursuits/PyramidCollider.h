#pragma once
#include "Physics/Collider.h"

namespace Gameplay {

// The volume of a cone attack: a pyramid with its apex at the object, opening along the object's forward axis.
class PyramidCollider final : public Component {
public:
    // The angle between the axis and a side is in degrees, the height in metres.
    void Init(float angle, float height);
    // Returns how deep the collider reaches into the pyramid, in metres, or nothing when the two are apart.
    std::optional<float> Penetration(const Collider& other) const;

private:
    float _halfWidth = 0, _height = 0;
};
DESCRIBED(PyramidCollider)

} // namespace Gameplay
