#pragma once
#include "Combat/Projectiles/IAirStrikeVolume.h"
#include "Scene/SceneObject.h"

namespace Gameplay {

// A box of a level, between two objects, in which air strikes fall. Buffs find it by the name of its object.
struct AirStrikeVolume final : Component, IAirStrikeVolume {
    Vector3 boxMin() const override { return _boxMinTransform ? _boxMinTransform->transform.position() : Vector3(); }
    Vector3 boxMax() const override { return _boxMaxTransform ? _boxMaxTransform->transform.position() : Vector3(); }

    Handle<SceneObject> _boxMinTransform, _boxMaxTransform;
};
DESCRIBED(AirStrikeVolume)

} // namespace Gameplay
