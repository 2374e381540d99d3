#include "Physics/Collider.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Collider, BASE(Component))

} // namespace Engine
