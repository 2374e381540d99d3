#pragma once
#include "Scene/Component.h"

namespace Engine {

// What rays and other bodies meet; the layer of its object says which of them do.
class Collider : public Component {};
DESCRIBED(Collider)

} // namespace Engine
