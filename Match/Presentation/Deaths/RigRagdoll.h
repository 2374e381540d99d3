#pragma once
#include "Models/Figure.h"
#include "Physics/Rigidbody.h"

namespace Gameplay::Animation {

// Gives the largest bones of a figure a kinematic body with a collider around what hangs on them, and a joint to the
// nearest body above. Returns the bodies, parents first; none for a model without bones.
List<Handle<Rigidbody>> RigRagdoll(const Figure& figure);

} // namespace Gameplay::Animation
