#pragma once
#include "Combat/Projectiles/IAirStrikeVolume.h"
#include "Scene/SceneObject.h"

namespace Gameplay {

// A box of a level, between two objects, in which air strikes fall. Buffs find it by the name of its object.
struct AirStrikeVolume final : Component, IAirStrikeVolume {
    Vector3 boxMin() const override { return boxMinTransform ? boxMinTransform->transform.position() : Vector3(); }
    Vector3 boxMax() const override { return boxMaxTransform ? boxMaxTransform->transform.position() : Vector3(); }

    Handle<SceneObject> boxMinTransform, boxMaxTransform;
};
DESCRIBED(AirStrikeVolume)

} // namespace Gameplay
